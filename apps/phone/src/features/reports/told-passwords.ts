// People write passwords as they speak: "my password is hunter2". What programs write, every report hides anyway.

/** What secrets are called in a language, and what may stand right before one, such as "is". */
type Words = Record<string, [names: string, before: string]>;

const SPACED: Words = {
  // These names are usual everywhere, with the endings of each language: "PIN-код", "PIN kodum", "passwordnya".
  en: [
    String.raw`(?:pass(?:[ -]?(?:words?|code|phrase)|wd)?|pwd?|(?:p[iİ]n|п[иі]н)(?:[ -]?(?:code|kod|код)\p{L}*)?)(?:['’-]?(?:[km]u|nya|im))?`,
    'is|was|to',
  ],
  de: ['passwort|kennwort|geheimzahl', 'ist|war|lautet'],
  es: ['contrase[ñn]a|clave', 'es|era'],
  fr: ['mot de passe|mdp', "est|était|c['’]est"],
  ar: [
    '[وفبل]?(?:كلم[ةه] (?:المرور|السر|مروري|سري)|الرقم السري|رمز المرور|(?:ال)?باسورد)(?: الخاصة? بي)?',
    'هو|هي|كان|كانت',
  ],
  fa: [String.raw`(?:گذرواژه|پسورد|کلمه عبور|رمز(?: عبور)?)(?:\u200c?ا?م)?(?: من)?`, 'است|بود'],
  he: ['[והבל]*(?:סיסמ[הא]|סיסמתי)(?: שלי)?', 'היא|הוא|הייתה|היה'],
  hi: ['पासवर्ड|पास ?कोड|पिन(?: नंबर)?|कूटशब्द', 'है|था|hai'],
  id: ['(?:kata ?)?sandi(?:[km]u|nya)?', 'adalah|itu|jadi|saya'],
  it: ["parola d[’']ordine|codice (?:di accesso|segreto)", "è|é|e['’]|era"],
  nl: ['(?:wacht|pas)woord|ww|toegangscode', 'is|was'],
  pl: ['has[łl](?:o|a|em)|kod(?:u|em)? (?:pin|dost[eę]pu)', 'to|jest|był[oa]?|brzmi'],
  pt: ['senha', 'é|eh|era'],
  ru: ['парол(?:ь|я|ю|ем|е)|код(?:а|у|ом)? доступа|(?:кодов|секретн)ое слово', 'это|был|теперь|такой'],
  sv: ['l[öo]senord(?:et)?', 'är|var'],
  // In Italian, a "parola" is any word.
  tr: [String.raw`(?:[şs][iİ]fre|(?<!(?:la|una|questa|prima|ogni) )parola)(?:[mnsy]\p{L}*)?`, 'şu|artık'],
  uk: ['парол(?:ь|я|ю|ем|і)|код(?:у|ом)? доступу|(?:кодов|секретн)е слово', 'це|був|було|тепер|такий'],
  vi: ['(?:m[aậ]t (?:kh[aẩ]u|m[aã])|mk)(?: (?:cua toi )?la)?', 'là|tôi'],
};

/** Languages that put no blanks between these words: a secret in Latin letters begins where their own end. */
const UNSPACED: Words = {
  ja: ['パス(?:ワード|コード|フレーズ)|暗証番号|合言葉|pin ?(?:コード|番号)', 'は|が|を|って|、'],
  ko: ['비밀 ?번호|비번|암호|패스워드|(?:핀|pin) ?(?:번호|코드)', '은|는|이|가|을|를'],
  th: ['รหัส(?:ผ่าน|ลับ)?|พาสเวิร์ด|พิน', 'ใหม่|(?:ของ)?(?:ฉัน|ผม)|คือ|เป็น'],
  zh: ['密[码碼]|口令|pin ?[码碼]', '(?:就|[现現]在|[改换換]|[设設][置定]?)?(?:是|[为為]|成)了?'],
};

const either = (words: Words, part: 0 | 1) =>
  `(?:${Object.values(words)
    .map((row) => row[part])
    .join('|')})`;

/** Plain words only tell what is wrong with it. A secret has a character that they lack, … */
const SIGN = String.raw`[\p{Nd}@#$%^&*_~+=]`;
/** … or links several: "blue-sky", but not "e-mail", "sign-in", nor one that is said twice, as in "tiba-tiba". */
const LINKED = String.raw`(?<word>\w{3,})-(?!\k<word>)(?:\w+-)?\w{3,}`;

const QUOTED = String.raw`["“”„«][^"“”„«»\n]+["“”»]|['‘‚‹][^'‘’‚‹›\n]+['‘’›]`;
/** To the end of its sentence. */
const PHRASE = String.raw`[^\s.;؛][^\n]*?(?:[!?؟](?=\s)|(?=[.;؛]\s)|(?=\.?$))`;
const TOLD = new RegExp(
  String.raw`(?<!\p{L})(${either(SPACED, 0)}(?:(?:\s+\p{L}+){0,3}?(?:['’]s|\s+${either(SPACED, 1)}))?)(?:(\s*[:=]\s*)(?:${QUOTED}|${PHRASE})|((?:\s*[,–—→-])?\s+)(?:${QUOTED}|(?=\S*${SIGN}|${LINKED})\S{3,}[^\s.,;:]))`,
  'gimu',
);

const LATIN = String.raw`[!-~\p{Nd}Ａ-Ｚａ-ｚ]`;
const QUOTED_UNSPACED = String.raw`[「『“"][^「」『』“”"\n]+[」』”"]`;
const TOLD_UNSPACED = new RegExp(
  String.raw`((?:${either(UNSPACED, 0)}|(?<![a-z])(?:password|pass|pw|pin)(?=\s*${either(UNSPACED, 1)}))(?:\s*${either(UNSPACED, 1)}){0,3})(?:(\s*[:=：＝]\s*)(?:${QUOTED_UNSPACED}|${LATIN}{3,})|(\s*)(?:${QUOTED_UNSPACED}|(?=${LATIN}*${SIGN})${LATIN}{4,}))`,
  'giu',
);

export const hideToldPasswords = (note: string) =>
  [TOLD, TOLD_UNSPACED].reduce((hidden, told) => hidden.replace(told, '$1$2$3[hidden]'), note);
