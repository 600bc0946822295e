// Links to study items, as the assistant writes them into its answers.

export const EDU_LINK_KINDS = [
  'quiz',
  'deck',
  'notes',
  'test',
  'plan',
  'set',
  'assignment',
  'batch',
] as const;
export type EduLinkKind = (typeof EDU_LINK_KINDS)[number];

export interface EduLink {
  kind: EduLinkKind;
  id: string;
}

/**
 * Both anchors matter: without the last one, an id with a 37th character would still match.
 */
export const EDU_LINK_RE = new RegExp(`^morvane-(${EDU_LINK_KINDS.join('|')}):([0-9a-f-]{36})$`);

export const eduLink = (kind: EduLinkKind, id: string) => `morvane-${kind}:${id}`;

/**
 * Surrounding blanks are allowed. A text that doesn't match leaves kind and id undefined, which
 * gives null.
 */
export function parseEduLink(text: string): EduLink | null {
  const [, kind, id] = EDU_LINK_RE.exec(text.trim()) ?? [];
  return kind && id ? { kind: kind as EduLinkKind, id } : null;
}
