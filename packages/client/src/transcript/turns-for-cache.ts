// What the device may keep of a conversation: the words, but no secret that was typed into a page, and no
// pictures, which would fill the little room that a cache has.

import { isRecord, isText } from '@ruvo/protocol/values/json-record';
import { browserFrames } from './browser-steps';
import { maskIfSecret } from './mask-secret';
import { baseToolName } from './tool-descriptions';
import type { ToolStep, Turn } from './turns';

/** All turns that are written to the device must pass through here. */
export function turnsForCache(turns: Turn[]): Turn[] {
  // A page stays open from one turn to the next, so a secret may show up in any of them.
  const secrets = secretsIn(turns.flatMap(({ steps }) => steps));
  return turns.map((turn) => {
    const { steps, approvals } = turn;
    if (steps.length === 0 && !approvals) return turn;
    // What was to be typed may have needed an approval first, which names it.
    return { ...turn, ...(keepable({ steps, approvals }, secrets) as Pick<Turn, 'steps' | 'approvals'>) };
  });
}

/** The secrets that the steps typed, each with what may be shown of it. */
function secretsIn(steps: ToolStep[]): Map<string, string> {
  const secrets = new Map<string, string>();
  const note = (typed: string | undefined, field: string) => {
    const masked = typed && maskIfSecret(typed, field);
    if (typed && masked && masked !== typed) secrets.set(typed.trim(), masked);
  };
  const codes = new Map(steps.map(({ id, args }) => [id, isText(args?.code) ? args.code : '']));
  const known = steps.map((step) => ({ ...step, name: baseToolName(step.name) }));
  for (const { callId, action, target = '' } of browserFrames(known)) {
    const field = `${action.selector ?? ''} ${target}`;
    note(action.text, field);
    note(action.value, field);
    // If the script mentions a password, whatever it types may be one.
    const code = codes.get(callId) ?? '';
    for (const typed of typedIn(code)) note(typed, code);
  }
  return secrets;
}

/** The texts that a script types, or puts into a field: the last one of each call. */
function typedIn(code: string): string[] {
  const typing = code.matchAll(/\b(?:type|fill|insert_text|send_keys)\w*\(([^()]*)\)|\bvalue\s*=([^;\n]*)/g);
  return Array.from(typing, ([, args, value]) => {
    const texts = [...(args ?? value ?? '').matchAll(/"([^"]*)"|'([^']*)'/g)];
    const [, double, single] = texts.at(-1) ?? [];
    return double ?? single ?? '';
  });
}

/** Deeper values are left out: `JSON.stringify` would fail on endless nesting. */
const MAX_DEPTH = 60;

const isPicture = (text: string) =>
  text.startsWith('data:image/') || (text.length > 1000 && /^[A-Za-z0-9+/]+={0,2}$/.test(text));

function keepable(value: unknown, secrets: Map<string, string>, depth = 0): unknown {
  if (typeof value === 'string') return isPicture(value) ? undefined : withoutSecrets(value, secrets);
  if (!isRecord(value)) return value;
  if (depth > MAX_DEPTH) return undefined;
  const keep = (entry: unknown) => keepable(entry, secrets, depth + 1);
  if (Array.isArray(value)) return value.map(keep).filter((entry) => entry !== undefined);
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, keep(entry)]));
}

function withoutSecrets(text: string, secrets: Map<string, string>): string {
  let shown = text;
  for (const [secret, masked] of secrets) {
    // A short code such as "12" would be found everywhere, so it is hidden only where it stands alone.
    if (text.trim() === secret) return masked;
    if (secret.length >= 4) shown = shown.replaceAll(secret, masked);
  }
  return shown;
}
