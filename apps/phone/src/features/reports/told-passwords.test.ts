/*
 * Checks that hideToldPasswords replaces the secret alone and keeps the words around it, in
 * several languages and with several kinds of quotes and separators. Each row pairs a note with
 * what must come out, and null stands for a note that must come back unchanged.
 */
import { expect, test } from 'vitest';
import { hideToldPasswords } from './told-passwords';

// After a colon or inside quotes plain words are hidden too, as in "two old dogs". Elsewhere a
// secret needs a digit, a sign or linked words, so "is not accepted" stays.
test.each([
  ['My password is hunter2! Then it crashed.', 'My password is [hidden] Then it crashed.'],
  ['With password ruvo-at-home it fails', 'With password [hidden] it fails'],
  ['PIN 4711 not accepted', 'PIN [hidden] not accepted'],
  ['Mein Passwort ist geheim123, und nun?', 'Mein Passwort ist [hidden], und nun?'],
  ['contraseña: clave99', 'contraseña: [hidden]'],
  ['كلمة المرور: abc12345', 'كلمة المرور: [hidden]'],
  ['הסיסמה שלי היא abc12345', 'הסיסמה שלי היא [hidden]'],
  ['My pin code is 4711, I pin 2 chats', 'My pin code is [hidden], I pin 2 chats'],
  ['Neither pass hunter2 nor my pass is hunter3', 'Neither pass [hidden] nor my pass is [hidden]'],
  ['The password for Ruvo is "two old dogs" here', 'The password for Ruvo is [hidden] here'],
  ['Password: two old dogs. Then it crashed.', 'Password: [hidden]. Then it crashed.'],
  ['Mon mdp c’est soleil99', 'Mon mdp c’est [hidden]'],
  ['Mon mot de passe est « le chat noir ».', 'Mon mot de passe est [hidden].'],
  ['وكلمة المرور الخاصة بي هي abc12345', 'وكلمة المرور الخاصة بي هي [hidden]'],
  ['رمز عبورم abc12345 است', 'رمز عبورم [hidden] است'],
  ['رمز من ۱۲۳۴۵۶ است', 'رمز من [hidden] است'],
  [
    'My password, hunter2, fails, password - hunter3 too',
    'My password, [hidden], fails, password - [hidden] too',
  ],
  ['My password was wrong twice. Shopping 2027 fails, too.', null],
  ['My password is not accepted', null],
  ['The password reset e-mail never came', null],
])('%s', (note, hidden) => expect(hideToldPasswords(note)).toBe(hidden ?? note));
