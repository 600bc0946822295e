// People write passwords as they speak: "my password is hunter2". What programs write, every report hides anyway.

const NAMES = [
  'pass(?:[ -]?(?:words?|code|phrase)|wd)?|pwd?|pin(?:[ -]?code)?',
  'passwort|kennwort|geheimzahl',
  'contrase[ñn]a|clave',
  'mot de passe|mdp',
  '[وفبل]?(?:كلم[ةه] (?:المرور|السر|مروري|سري)|الرقم السري|رمز المرور|(?:ال)?باسورد)(?: الخاصة? بي)?',
  String.raw`(?:گذرواژه|پسورد|کلمه عبور|رمز(?: عبور)?)(?:\u200c?ا?م)?(?: من)?`,
  '[והבל]*(?:סיסמ[הא]|סיסמתי)(?: שלי)?',
].join('|');
const IS = "is|was|ist|war|lautet|es|era|est|était|c['’]est|هو|هي|كان|كانت|است|بود|היא|הוא|הייתה|היה";
const QUOTED = String.raw`["“”„«][^"“”«»\n]+["“”»]|['‘‚‹][^'‘’›\n]+['‘’›]`;
/** To the end of its sentence. */
const PHRASE = String.raw`[^\s.;؛][^\n]*?(?:[!?؟](?=\s)|(?=[.;؛]\s)|(?=\.?$))`;
/** Plain words only tell what is wrong with it. */
const NO_PLAIN_WORD = String.raw`(?=\S*[\p{Nd}@#$%^&*_~+=-])\S{3,}[^\s.,;:]`;

const TOLD = new RegExp(
  String.raw`(?<!\p{L})((?:${NAMES})(?:(?:\s+\p{L}+){0,3}?(?:['’]s|\s+(?:${IS})))?)(?:(\s*[:=]\s*)(?:${QUOTED}|${PHRASE})|(\s*[,–—→-]?\s+)(?:${QUOTED}|${NO_PLAIN_WORD}))`,
  'gimu',
);

export const hideToldPasswords = (note: string) => note.replace(TOLD, '$1$2$3[hidden]');
