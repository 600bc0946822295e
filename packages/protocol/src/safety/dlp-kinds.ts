// The kinds of sensitive data, how sensitive each is, and what happens to it unless an organization decides
// otherwise.

export const DLP_KINDS = ['secret', 'card', 'iban', 'ssn', 'sin', 'email', 'phone', 'health'] as const;
export type DlpKind = (typeof DLP_KINDS)[number];

/** From the mildest to the strictest. */
export const DLP_ACTIONS = ['allow', 'redact', 'approve', 'block'] as const;
export type DlpAction = (typeof DLP_ACTIONS)[number];

export type DlpCategory = 'secret' | 'financial' | 'gov_id' | 'pii' | 'health';

export const DLP_CATEGORY: Readonly<Record<DlpKind, DlpCategory>> = {
  secret: 'secret',
  card: 'financial',
  iban: 'financial',
  ssn: 'gov_id',
  sin: 'gov_id',
  email: 'pii',
  phone: 'pii',
  health: 'health',
};

export type DlpSensitivity = 'internal' | 'confidential' | 'restricted';

export const DLP_SENSITIVITY: Readonly<Record<DlpKind, DlpSensitivity>> = {
  secret: 'restricted',
  card: 'restricted',
  iban: 'confidential',
  ssn: 'restricted',
  sin: 'restricted',
  email: 'internal',
  phone: 'internal',
  health: 'confidential',
};

export const DEFAULT_DLP_ACTIONS: Readonly<Record<DlpKind, DlpAction>> = {
  secret: 'block',
  card: 'block',
  iban: 'approve',
  ssn: 'approve',
  sin: 'approve',
  email: 'allow',
  phone: 'allow',
  health: 'approve',
};
