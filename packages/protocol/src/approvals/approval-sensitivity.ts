// Tells which approvals are about something sensitive, such as money or a deletion, from the words of the request.

export type SensitiveKind =
  'payment' | 'money' | 'destructive' | 'merge' | 'release' | 'signing' | 'deletion';

/**
 * One pattern to find anywhere in the text, or two to find one after the other on the same line. Then `first`
 * captures the rest of its line, and `later` is looked for in that. A single pattern such as /git push.*--force/
 * would read the line again for every "git push" in it.
 */
type TextPattern = RegExp | { first: RegExp; later: RegExp };

/** Tried in this order: the first kind with a match is the kind of the request. */
export const APPROVAL_RULES: readonly { kind: SensitiveKind; patterns: readonly TextPattern[] }[] = [
  {
    kind: 'payment',
    patterns: [
      /\b(?:pay|pays|paying|payments?|checkout|purchases?|buy|buying|subscribe|stripe)\b/i,
      /\bplace (?:an |the |your )?order\b/i,
    ],
  },
  {
    kind: 'money',
    patterns: [
      /\b(?:wire|bank transfer|transfer funds|payout|send money|refund)\b/i,
      /\bsend \$?\d[\d,.]*(?: ?(?:usd|eur|cad|gbp|dollars))?\b/i,
    ],
  },
  {
    kind: 'destructive',
    patterns: [
      /git reset --hard|git clean -[a-z]*f/i,
      { first: /\bgit push\b(.*)/gi, later: /--force|-f\b/i },
      /\bdrop (?:table|database|schema)\b/i,
      /\btruncate (?:table )?\w/i,
      /\b(?:mkfs|shred)\b/i,
      { first: /\bdd\b(.*)/gi, later: /\bof=/i },
      { first: /chmod -r\b(.*)/gi, later: /\b777\b/ },
      />\s*\/dev\/(?:sd|nvme|disk)/i,
      /\b(?:format|erase|wipe) (?:the )?(?:disk|drive|volume|partition)\b/i,
    ],
  },
  {
    kind: 'merge',
    patterns: [/git merge|gh pr merge|merge (?:the |this |a )?(?:pull request|pr|branch)\b|\bmerge\b/i],
  },
  {
    kind: 'release',
    patterns: [
      /\b(?:release|deploy|deployment|publish|rollout)\b/i,
      /git tag|kubectl (?:apply|rollout)|terraform apply/i,
    ],
  },
  {
    kind: 'signing',
    patterns: [
      /\bsign(?:ing)?\b(?! (?:in|up|out|on)\b)/i,
      /\b(?:signed|codesign|e-?sign|docusign)\b|\bnotariz/i,
      { first: /\bgpg\b(.*)/gi, later: /--(?:detach-)?sign/i },
    ],
  },
  {
    kind: 'deletion',
    patterns: [
      /\brm\s|\b(?:deletes?|deleting|unlink|cancel|deactivate)\b/i,
      /remove permanently|permanently remove|recursive delete|close (?:the |your )?account/i,
    ],
  },
];

interface SensitivityInput {
  command?: string;
  description?: string;
  patternKey?: string;
  tool?: string | null;
}

export function approvalSensitivity({
  command = '',
  description = '',
  patternKey = '',
  tool,
}: SensitivityInput): {
  sensitive: boolean;
  kind?: SensitiveKind;
} {
  if (tool?.startsWith('pay') || tool?.startsWith('request_payment')) {
    return { sensitive: true, kind: 'payment' };
  }
  const [kind] = kindsIn(`${patternKey} ${description} ${command}`);
  return kind ? { sensitive: true, kind } : { sensitive: false };
}

/** All that the text speaks of. */
export function* kindsIn(text: string): Generator<SensitiveKind> {
  for (const { kind, patterns } of APPROVAL_RULES) {
    if (patterns.some((pattern) => isIn(text, pattern))) yield kind;
  }
}

function isIn(text: string, pattern: TextPattern): boolean {
  if (pattern instanceof RegExp) return pattern.test(text);
  for (const [, restOfLine = ''] of text.matchAll(pattern.first)) {
    if (pattern.later.test(restOfLine)) return true;
  }
  return false;
}
