// Data-loss prevention: what sensitive data a value holds, what an organization wants done about it, and the value
// without it.

import { z } from 'zod';
import { isRecord } from '../values/json-record';
import {
  DEFAULT_DLP_ACTIONS,
  DLP_ACTIONS,
  DLP_KINDS,
  DLP_SENSITIVITY,
  type DlpAction,
  type DlpKind,
  type DlpSensitivity,
} from './dlp-kinds';
import { type DlpFinding, scanText } from './dlp-scan';

export const DlpSettings = z.strictObject({
  enabled: z.boolean().default(true),
  /** What to do about a kind, in place of its default action. */
  actions: z.partialRecord(z.enum(DLP_KINDS), z.enum(DLP_ACTIONS)).default({}),
  modelProxy: z.boolean().default(true),
});
export type DlpSettings = z.infer<typeof DlpSettings>;

export interface DlpVerdictResult {
  action: DlpAction;
  findings: DlpKindSummary[];
  /** The highest sensitivity among the kinds found. */
  classification: DlpSensitivity | null;
  redactKinds: DlpKind[];
  reason: string;
}

export interface DlpKindSummary {
  kind: DlpKind;
  count: number;
  action: DlpAction;
  paths: string[];
}

/** The values under these keys look random without being secret. */
const ID_KEYS = new Set(['fileId', 'blobKey', 'evidenceRef', 'id', 'runId', 'taskId', 'approvalId']);

const DEEPEST = 8;
const MOST_FINDINGS = 200;
const MOST_ELEMENTS = 500;
const LONGEST_TEXT = 200_000;
const MOST_PATHS = 10;

const SENSITIVITIES: readonly DlpSensitivity[] = ['internal', 'confidential', 'restricted'];

const PHRASES: Readonly<Record<DlpKind, string>> = {
  secret: 'a secret or API key',
  card: 'a payment card number',
  iban: 'a bank account number (IBAN)',
  ssn: 'a US Social Security number',
  sin: 'a Canadian Social Insurance Number',
  email: 'email addresses',
  phone: 'phone numbers',
  health: 'health information',
};

/**
 * Adds the findings of every text in the value to `findings` and returns them. The limits above keep a huge value
 * from blocking the server. `path` says where in the whole the value lies.
 */
export function scanValue(
  value: unknown,
  path = '',
  depth = 0,
  findings: DlpFinding[] = [],
  withEntropy = true,
): DlpFinding[] {
  if (findings.length >= MOST_FINDINGS || depth > DEEPEST) return findings;
  if (typeof value === 'string') {
    for (const finding of scanText(value.slice(0, LONGEST_TEXT), withEntropy)) {
      findings.push({ ...finding, path });
    }
  } else if (Array.isArray(value)) {
    for (const [index, element] of value.slice(0, MOST_ELEMENTS).entries()) {
      scanValue(element, `${path}[${index}]`, depth + 1, findings, withEntropy);
    }
  } else if (isRecord(value)) {
    for (const [key, member] of Object.entries(value)) {
      const memberPath = path === '' ? key : `${path}.${key}`;
      const isId = ID_KEYS.has(key);
      if (!isId) scanValue(key, memberPath, depth + 1, findings, false);
      scanValue(member, memberPath, depth + 1, findings, withEntropy && !isId);
    }
  }
  return findings;
}

export const redactionLabel = (kind: DlpKind) => `[REDACTED:${kind}]`;

/** Replaces what the text holds of the given kinds, or of all. */
export function redactText(text: string, kinds?: readonly DlpKind[], withEntropy = true): string {
  let redacted = '';
  let end = 0;
  for (const finding of scanText(text, withEntropy)) {
    if (kinds && !kinds.includes(finding.kind)) continue;
    redacted += text.slice(end, finding.start) + redactionLabel(finding.kind);
    end = finding.end;
  }
  return redacted + text.slice(end);
}

export function redactValue(
  value: unknown,
  kinds?: readonly DlpKind[],
  depth = 0,
  withEntropy = true,
): unknown {
  if (depth > DEEPEST) return value;
  if (typeof value === 'string') return redactText(value, kinds, withEntropy);
  if (Array.isArray(value))
    return value.map((element) => redactValue(element, kinds, depth + 1, withEntropy));
  if (!isRecord(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, member]) => {
      const isId = ID_KEYS.has(key);
      return [
        isId ? key : redactText(key, kinds, false),
        redactValue(member, kinds, depth + 1, withEntropy && !isId),
      ];
    }),
  );
}

/** The strictest action that the settings want for anything found in the value. */
export function dlpVerdict(value: unknown, settings: DlpSettings = DlpSettings.parse({})): DlpVerdictResult {
  const findings = settings.enabled ? summarize(scanValue(value), settings) : [];
  const action = findings[0]?.action ?? 'allow';
  const deciding = findings.filter((summary) => summary.action === action);
  return {
    action,
    findings,
    classification:
      SENSITIVITIES.findLast((level) => findings.some(({ kind }) => DLP_SENSITIVITY[kind] === level)) ?? null,
    redactKinds: findings.filter((summary) => summary.action === 'redact').map(({ kind }) => kind),
    reason:
      action === 'allow'
        ? ''
        : `The content includes ${deciding.map(({ kind }) => PHRASES[kind]).join(' and ')}.`,
  };
}

/** One summary for each kind, the strictest action first. */
function summarize(findings: DlpFinding[], { actions }: DlpSettings): DlpKindSummary[] {
  const kinds = [...new Set(findings.map(({ kind }) => kind))];
  return kinds
    .map((kind) => {
      const found = findings.filter((finding) => finding.kind === kind);
      return {
        kind,
        count: found.length,
        action: actions[kind] ?? DEFAULT_DLP_ACTIONS[kind],
        paths: [...new Set(found.map(({ path = '' }) => path))].slice(0, MOST_PATHS),
      };
    })
    .sort((a, b) => DLP_ACTIONS.indexOf(b.action) - DLP_ACTIONS.indexOf(a.action));
}
