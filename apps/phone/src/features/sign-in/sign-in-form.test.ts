/*
 * Tests the pure functions behind the sign-in form: what it lacks, which step comes next, and what
 * a change of mode keeps. The forms are built from EMPTY_FORM with an address that is valid but
 * untidy, so the cases also depend on it being trimmed and lowercased.
 */
import { describe, expect, test } from 'vitest';
import {
  codeOf,
  codeSent,
  EMPTY_FORM,
  forgetCode,
  hasToWait,
  lackOf,
  nameFor,
  type SignInForm,
  stepOf,
  switchMode,
} from './sign-in-form';

const form = (change: Partial<SignInForm>): SignInForm => ({
  ...EMPTY_FORM,
  email: ' Ann@Example.com ',
  ...change,
});
/**
 * The code went to the tidy form of the address. stepOf compares it with emailOf, so the two match
 * and the form is past sending.
 */
const sentIn = (mode: SignInForm['mode'], change: Partial<SignInForm> = {}) =>
  form({ mode, codeSentTo: 'ann@example.com', ...change });

const CODE = 'Enter the 6-digit code from the email.';
const PASSWORD = 'Use at least 8 characters for your password.';

// Signing in refuses only an empty password; a new one needs 8 characters. Codes are counted after
// everything but digits is removed: "12 3 " has 3 and falls short of the 4 that a sign-in code
// needs, while "123 456 " has exactly the 6 that a reset demands. A reset checks its code before
// its password.
test.each<[string, SignInForm, string | null]>([
  ['any password signs in', form({ password: 'x' }), null],
  ['no password', form({}), 'Enter your password.'],
  [
    'an address that is still being typed',
    form({ email: 'ann@example', password: 'x' }),
    'Enter a full email address, like name@example.com.',
  ],
  ['a new password of 7', form({ mode: 'signup', password: '1234567' }), PASSWORD],
  ['a new password of 8', form({ mode: 'signup', password: '12345678' }), null],
  ['an address is enough for a code', form({ mode: 'code' }), null],
  ['a code of 3', sentIn('code', { code: '12 3 ' }), CODE],
  ['a code of 4', sentIn('code', { code: ' 1234' }), null],
  ['a reset with a code of 5', sentIn('reset', { code: '12345', newPassword: '12345678' }), CODE],
  ['a reset with a code of 7', sentIn('reset', { code: '1234567', newPassword: '12345678' }), CODE],
  ['a reset with a short password', sentIn('reset', { code: '123456', newPassword: '1234567' }), PASSWORD],
  ['a whole reset', sentIn('reset', { code: '123 456 ', newPassword: '12345678' }), null],
])('%s', (_case, given, lack) => {
  expect(lackOf(given)).toBe(lack);
});

// Digits of other scripts have to become plain ones before the rest is stripped, because \D in
// JavaScript matches them too and would leave nothing.
test.each(['123 456', '123-456\u200F', '١٢٣٤٥٦', '१२३४५६', '১২৩৪৫৬', '１２３４５６'])(
  'the code %j is read',
  (typed) => {
    expect(codeOf(form({ code: typed }))).toBe('123456');
  },
);

describe('a sent code', () => {
  // The old code has to vanish when a new one is sent, and devCode comes back as stagingCode.
  const sent = codeSent(form({ mode: 'code', code: 'old' }), 'ann@example.com', { devCode: '123456' });

  test('asks for itself, as long as the address stays', () => {
    expect(sent).toMatchObject({ code: '', stagingCode: '123456', resent: false });
    expect(stepOf(sent)).toBe('verifyCode');
    // Nothing is cleared here: the step changes because the address no longer equals codeSentTo.
    expect(stepOf({ ...sent, email: 'bob@example.com' })).toBe('sendCode');
    expect(stepOf(forgetCode(sent))).toBe('sendCode');
  });

  test('outlives a look at another form, but not a change to or from a forgotten password', () => {
    // Signup ignores the sent code but keeps it, so coming back needs no new one.
    expect(stepOf(switchMode(switchMode(sent, 'signup'), 'code'))).toBe('verifyCode');
    expect(stepOf(switchMode(sent, 'reset'))).toBe('sendCode');
    const reset = sentIn('reset', { newPassword: '12345678' });
    expect(switchMode(reset, 'signin')).toMatchObject({ codeSentTo: null, newPassword: '' });
  });
});

test('who gives no name is called by their address', () => {
  expect(nameFor(form({ name: ' Ann ' }))).toBe('Ann');
  expect(nameFor(form({ name: ' ' }))).toBe('ann');
});

// A new account waits even if its instance runs, whereas an existing one with no known instance
// doesn't.
test.each([
  [true, 'running', true],
  [false, 'running', false],
  [false, 'asleep', true],
  [false, undefined, false],
] as const)('new: %s, instance: %s, has to wait: %s', (isNew, status, waits) => {
  // Without a status this passes undefined itself, not an instance whose status is undefined,
  // which would have to wait.
  expect(hasToWait(isNew, status && { status })).toBe(waits);
});
