const MASK = '••••••••';

const SECRET_FIELD = /pass|pwd|otp|cvv|cvc|secret|token|2fa|one-?time|pin(?!\w)/i;

/** The text, or bullets when it looks like a password, a code or a card number. */
export function maskIfSecret(text: string, field?: string | null): string {
  const typed = text.trim();
  if (/^\p{Nd}[\p{Nd} -]{11,22}\p{Nd}$/u.test(typed)) return `•••• ${typed.replace(/[ -]/g, '').slice(-4)}`;
  return SECRET_FIELD.test(field ?? '') || looksRandom(typed) ? MASK : text;
}

function looksRandom(word: string): boolean {
  if (word.length < 8 || /\s/.test(word)) return false;
  return [/[a-z]/, /[A-Z]/, /\d/, /[^a-zA-Z\d]/].filter((kind) => kind.test(word)).length >= 3;
}
