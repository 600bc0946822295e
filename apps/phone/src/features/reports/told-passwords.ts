// People write passwords as they speak: "my password is hunter2". What programs write, every report hides anyway.

const NAMES =
  'password|passcode|passwort|kennwort|contraseña|mot de passe|pin(?:[ -]?code)?|كلمة (?:المرور|السر|مروري)|(?:گذرواژه|رمز عبور)(?: من)?|ה?סיסמה(?: שלי)?';
const IS = 'is|was|ist|war|lautet|es|era|est|était|هي|است|היא';
/** Plain words only tell what is wrong with it. */
const NO_PLAIN_WORD = String.raw`(?=\S*[\d@#$%^&*_~+=-])\S{3,}[^\s.,;:]`;

const TOLD = new RegExp(
  String.raw`(?<!\p{L})((?:${NAMES})(?:\s*[:=]\s*|(?:\s+(?:${IS}))?\s+))${NO_PLAIN_WORD}`,
  'giu',
);

export const hideToldPasswords = (note: string) => note.replace(TOLD, '$1[hidden]');
