// People write passwords as they speak: "my password is hunter2". What programs write, every report hides anyway.

/** What secrets are called in a language, and what may stand right before one, such as "is". */
type Words = Record<string, [names: string, before: string]>;

const SPACED: Words = {
  // These names are usual everywhere, with the endings of each language: "PIN-код", "PIN kodum", "passwordnya".
  en: [
    String.raw`(?:pass(?:[ -]?(?:words?|code|phrase)|wd)?|pwd?|(?:p[iİ]n|п[иі]н)(?:[ -]?(?:code|kod|код)\p{L}*)?)(?:['’-]?(?:[km]?u|em|nya|im))?`,
    'is|was|to',
  ],
  de: ['passw(?:ort|örter)|kennwort|geheimzahl|zugangscode', 'ist|war|wäre|lautet|heißt'],
  es: ['contrase[ñn]a|clave', 'es|era|sería'],
  fr: ['mot de passe|mdp|code secret', "est|était|c['’]est"],
  ar: [
    '[وفبل]?(?:كلم[ةه] (?:ال)?(?:مرور|سر)ي?|(?:الرقم|رقمي) السري|رمز (?:المرور|التعريف الشخصي)|(?:ال)?باسوو?ردي?)(?: الخاصة? بي)?',
    'هو|هي|كان|كانت|حقتي|بتاعتي',
  ],
  fa: [
    String.raw`(?:گذرواژه|پسورد|کلمه عبور|رمز(?: (?:عبور|ورود|کارت))?|پین(?: ?کد)?)(?:\u200c?ا?م)?(?: من)?`,
    'است|بود|گذاشتم|(?:را|رو) به',
  ],
  he: ['[והבל]*(?:סיסמ[הא]|סיסמתי|קוד ה?סודי)(?: שלי)?', 'היא|הוא|זה|הייתה|היה'],
  hi: ['पासवर्ड|पास ?कोड|पिन(?: नंबर)?|कूट ?शब्द|गुप्त कोड', 'है|था|hai'],
  id: ['(?:kata ?)?sandi(?:[km]u|nya)?', 'adalah|itu|(?:men)?jadi|pakai|saya'],
  it: ["parola d[’']ordine|codice (?:di accesso|segreto)", "è|é|e['’]|era|sarebbe"],
  nl: ['(?:wacht|pas)woord|ww|toegangscode', 'is|was|luidt|(?:veranderd|gewijzigd) in'],
  pl: ['has[łl](?:o|a|em)|kod(?:u|em)? (?:pin|dost[eę]pu)', 'to|jest|był[oa]?|brzmi'],
  pt: ['senhas?|palavra-passe', 'é|eh|era|são'],
  ru: ['парол(?:ь|я|ю|ем|е|и)|код(?:а|у|ом)? доступа|(?:кодов|секретн)ое слово', 'это|был|теперь|такой'],
  sv: ['l[öo]sen(?:ord(?:et)?)?|min kod', '[äa]r|var'],
  // In Italian, a "parola" is any word.
  tr: [String.raw`(?:[şs][iİ]fre|(?<!(?:la|una|questa|prima|ogni) )parola)(?:[mnsy]\p{L}*)?`, 'şu|artık'],
  uk: ['парол(?:ь|я|ю|ем|і)|код(?:у|ом)? доступу|(?:кодов|секретн)е слово', 'це|був|було|тепер|такий'],
  vi: ['(?:m[aậ]t (?:kh[aẩ]u|m[aã])|mk)(?: (?:cua toi )?la)?', 'là|tôi|em|mình'],
};

/** Languages that put no blanks between these words: a secret in Latin letters begins where their own end. */
const UNSPACED: Words = {
  ja: ['パス(?:ワード|コード|フレーズ)|暗証番号|合言葉|pin ?(?:コード|番号)', 'は|が|を|って|、'],
  ko: ['비밀 ?번호|비번|암호|패스워드|(?:핀|pin) ?(?:번호|코드)', '은|는|이|가|을|를'],
  th: ['รหัส(?:ผ่าน|ลับ)?|พาสเวิร์ด|พิน', 'ใหม่|(?:ของ)?(?:(?:ดิ)?ฉัน|ผม|เรา|หนู)|คือ|เป็น'],
  zh: [
    '(?:密|通行)[码碼]|口令|pin ?[码碼]',
    '(?:就|一直|[应應][该該]|[现現]在|[改换換]|[设設][置定]?)?(?:是|[为為]|成|叫)了?',
  ],
};

/** "I changed it to …": only right after the name, as they mean "in" and "on", too. */
const INTO = 'as|auf|in|a|por|en|إلى|ל|naar|na|para|pra|на|till|thành';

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
  String.raw`(?<!\p{L})(${either(SPACED, 0)}(?:\s+(?:${INTO})|(?:\s+\p{L}+){0,3}?(?:['’]s|,?\s+${either(SPACED, 1)}))?)(?:(\s*[:=]\s*)(?:${QUOTED}|${PHRASE})|((?:\s*[,–—→-])?\s+)(?:${QUOTED}|(?=\S*${SIGN}|${LINKED})\S{3,}[^\s.,;:]))`,
  'gimu',
);

const LATIN = String.raw`[!-~\p{Nd}Ａ-Ｚａ-ｚ]`;
const QUOTED_UNSPACED = String.raw`[「『“"][^「」『』“”"\n]+[」』”"]`;
const TOLD_UNSPACED = new RegExp(
  String.raw`((?:${either(UNSPACED, 0)}|(?<![a-z])(?:password|pass|pw|pin)(?=\s*${either(UNSPACED, 1)}))(?:\s*${either(UNSPACED, 1)}){0,3})(?:(\s*[:=：＝]\s*)(?:${QUOTED_UNSPACED}|${LATIN}{3,})|(\s*（?)(?:${QUOTED_UNSPACED}|(?=${LATIN}*${SIGN})${LATIN}{4,}))`,
  'giu',
);

export const hideToldPasswords = (note: string) =>
  [TOLD, TOLD_UNSPACED].reduce((hidden, told) => hidden.replace(told, '$1$2$3[hidden]'), note);
