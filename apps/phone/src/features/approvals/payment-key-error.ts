/** Shown by equality too: whoever reads it may be offered to sign out. */
export const REAUTH_TEXT =
  'For your security, payment approval can only be turned on within 10 minutes of signing in. Sign out and sign in again on this phone, then try again.';

export const TURN_ON_TEXT =
  "Turn on fingerprint or Face ID in your phone's settings to approve payments here.";

type KeyErrorCode = 'cancelled' | 'unavailable' | 'failed' | 'reauth';

/** The phone signed nothing. The message is for the user. */
export class PaymentKeyError extends Error {
  constructor(
    readonly code: KeyErrorCode,
    message: string,
  ) {
    super(message);
  }
}

/** How phones say what went wrong, in the order in which it counts. */
const FAILURES: [said: RegExp, code: KeyErrorCode, message: string][] = [
  [/cancel/i, 'cancelled', 'Cancelled — nothing was paid.'],
  [
    /no biometrics|not enrolled|none_enrolled|no hardware|unsupported|passcode not set/i,
    'unavailable',
    TURN_ON_TEXT,
  ],
  [/lockout/i, 'failed', 'Too many attempts. Unlock your phone and try again.'],
];

const saidBy = (failure: unknown) => (failure instanceof Error ? failure.message : String(failure));

export function toKeyError(failure: unknown): PaymentKeyError {
  if (failure instanceof PaymentKeyError) return failure;
  const [, code, message] = FAILURES.find(([said]) => said.test(saidBy(failure))) ?? [];
  return new PaymentKeyError(code ?? 'failed', message ?? "Couldn't confirm it's you.");
}

const GONE = /invalidated|permanently|decrypt|could not be read|item not found/i;

/** Whether the phone can never give the key back, as when its owner's fingers were recorded anew. */
export const isKeyGone = (failure: unknown): boolean =>
  GONE.test(saidBy(failure)) && !FAILURES.some(([said]) => said.test(saidBy(failure)));
