// People write passwords as they speak: "my password is hunter2". What programs write, every report hides anyway.

const NAMES = [
  'pass(?:[ -]?(?:words?|code|phrase)|wd)?|pwd?|pin(?:[ -]?(?:code|kod(?:en)?))?',
  'passwort|kennwort|geheimzahl',
  'contrase[ñn]a|clave',
  'mot de passe|mdp',
  '[وفبل]?(?:كلم[ةه] (?:المرور|السر|مروري|سري)|الرقم السري|رمز المرور|(?:ال)?باسورد)(?: الخاصة? بي)?',
  String.raw`(?:گذرواژه|پسورد|کلمه عبور|رمز(?: عبور)?)(?:\u200c?ا?م)?(?: من)?`,
  '[והבל]*(?:סיסמ[הא]|סיסמתי)(?: שלי)?',
  "wachtwoord|toegangscode|l[öo]senord(?:et)?|senha|parola d[’']ordine",
  '(?:kata )?sandi(?:ku|nya)?|(?:[şs]ifre|parola)(?:m|miz|si)?|m[aậ]t (?:kh[aẩ]u|m[aã])|mk',
  'has[łl](?:o|a|em)|kod(?:u|em)? (?:pin|dost[eę]pu)',
  'парол(?:ь|я|ю|ем|е|і)|п[иі]н(?:[ -]?код(?:а|у|ом)?)?|код(?:а|у|ом)? доступ[ау]|(?:кодов|секретн)(?:ое|е) слово',
  'पासवर्ड|पास ?कोड|पिन(?: नंबर)?|कूटशब्द',
].join('|');
const IS = [
  "is|was|ist|war|lautet|es|era|est|était|c['’]est|هو|هي|كان|كانت|است|بود|היא|הוא|הייתה|היה",
  'är|var|é|è|adalah|itu|là|to|jest|był[oa]?|это|был|це|був|було',
].join('|');
const QUOTED = String.raw`["“”„«][^"“”«»\n]+["“”»]|['‘‚‹][^'‘’›\n]+['‘’›]`;
/** To the end of its sentence. */
const PHRASE = String.raw`[^\s.;؛][^\n]*?(?:[!?؟](?=\s)|(?=[.;؛]\s)|(?=\.?$))`;
/** Plain words only tell what is wrong with it. */
const NO_PLAIN_WORD = String.raw`(?=\S*[\p{Nd}@#$%^&*_~+=-])\S{3,}[^\s.,;:]`;

const TOLD = new RegExp(
  String.raw`(?<!\p{L})((?:${NAMES})(?:(?:\s+\p{L}+){0,3}?(?:['’]s|\s+(?:${IS})))?)(?:(\s*[:=]\s*)(?:${QUOTED}|${PHRASE})|(\s*[,–—→-]?\s+)(?:${QUOTED}|${NO_PLAIN_WORD}))`,
  'gimu',
);

/** Languages that put no blanks between these words: a secret in Latin letters begins where their own end. */
const UNSPACED = {
  names:
    '密[码碼]|口令|パス(?:ワード|コード|フレーズ)|暗証番号|合言葉|비밀 ?번호|비번|암호|패스워드|핀 ?번호|รหัส(?:ผ่าน|ลับ)?|พาสเวิร์ด',
  is: '是|[为為]|改成|は|が|を|って|、|은|는|이|가|을|를|ของ(?:ฉัน|ผม)|คือ|เป็น',
  quoted: '[「『“"][^「」『』“”"\\n]+[」』”"]',
};
const TOLD_UNSPACED = new RegExp(
  String.raw`((?:${UNSPACED.names})(?:\s*(?:${UNSPACED.is})){0,2})(?:(\s*[:=：]\s*)(?:${UNSPACED.quoted}|[!-~]{3,})|(\s*)(?:${UNSPACED.quoted}|(?=[!-~]*[\d@#$%^&*_~+=-])[!-~]{4,}))`,
  'gi',
);

export const hideToldPasswords = (note: string) =>
  [TOLD, TOLD_UNSPACED].reduce((hidden, told) => hidden.replace(told, '$1$2$3[hidden]'), note);
