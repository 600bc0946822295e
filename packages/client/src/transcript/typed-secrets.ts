// What the assistant typed into web pages, and nobody else may read.

import { isText } from '@ruvo/protocol/values/json-record';
import { previewText } from './arg-text';
import { type BrowserAction, browserAction, snapshotOf, snapshotRefs } from './browser-steps';
import { keepable, withoutSecrets } from './keepable';
import { maskIfSecret } from './mask-secret';
import { baseToolName } from './tool-descriptions';
import type { ToolStep } from './turns';

/** What fields for secrets are called besides, in the languages of the app, or how that begins. */
const SECRET_LABELS = {
  en: '(?:access|backup|confirmation|login|recovery|security|verification) code',
  de: 'kennwort|geheimzahl|prüf(?:ziffer|nummer)|(?:bestätigungs|einmal|fizierungs|sicherheits|zugangs)code',
  es: 'contraseña|(?<!palabras? )\\bclave\\b(?! de prod)',
  fr: 'cryptogramme|code (?:confid|sms|à usage|d.(?:acc|auth)|de (?:conf|sécu|valid|vérif))',
  ar: 'كلم[ةه] (?:ال)?(?:سر|مرور)|(?:رقم|رمز) (?:ال)?(?:أمان|تأكيد|تحقق|دخول|سري|مرور)',
  fa: 'رمز(?:(?![ ا-ی])| (?:جدید|دوم|عبور|ورود|پویا|کارت|یک))|گذرواژه|کلمه عبور|پسورد|کد ت[أا]یید',
  he: 'סיסמ[אהת]|קוד (?:אבטחה|אימות|אישור|גישה|חד.פעמי|כניסה|סודי)',
  // A "PIN code" is a postcode in India.
  hi: 'पासवर्ड|पासकोड|ओटीपी|सीवीवी|पिन(?![ -]?कोड|[ऀ-ॿ])|(?:सुरक्षा|सत्यापन|पुष्टि|वेरिफ.?िकेशन|वन-टाइम) कोड',
  id: 'kata.?sandi|sandi(?:[km]u|nya)?(?![a-z])|kode (?:akses|keamanan|konfirm|rahasia|sekali|sms|verif)',
  it: 'codice (?:di (?:access|autent|conferm|sicur|verif)|monouso|segreto|sms)',
  ja: 'パス(?:ワード|コード)|暗証番号|認証番号|(?:アクセス|セキュリティー?|ワンタイム|確認|認証)コード',
  ko: '비밀 ?번호|비번|암호(?!화)|패스(?:워드|코드)|핀 ?(?:번호|코드)|(?:보안|인증) ?(?:번호|코드)|확인 ?코드',
  nl: '(?:wacht|pas)woord|eenmalige code|(?:beveiligings|bevestigings|inlog|pin|sms-|toegangs|verificatie)code',
  pl: 'hasł|jednorazowy kod|kod (?:autor|bezp|dost|jednor|potw|uwierz|weryf|zabezp|(?:z )?sms)',
  // Spanish says it in nearly the same way.
  pt: '(?<!\\b(?:de|re|rede))senha|código (?:de (?:acc?es|auten|confirm|segur|uso|valid|verif)|sms)',
  // In Ukrainian, too.
  ru: 'парол|п[иі]н-?код|(?<![а-яёі])п[иі]н(?![а-яёі])|одноразов.. код|(?:кодов|секретн)..? слово|(?:sms|смс)-код|код (?:авт[ое]|безо?п|дост|перев|п[оі]дтв|пров|[иі]?з (?:sms|смс))',
  sv: 'lösenord|(?:autentiserings|bekräftelse|engångs|inloggnings|pin|sms-|säkerhets|verifierings|åtkomst)kod',
  th: 'รหัส ?(?:ผ่าน|ลับ|เข้า|ปลดล็อ|(?:การ)?ยืนยัน|ตรวจสอบ|กู้คืน|สำรอง|(?:รักษา)?ความปลอดภัย|(?:แบบ)?ใช้ครั้งเดียว|หลังบัตร|จาก sms|atm|\\d)|พาส(?:เวิร์ด|โค้ด)|พิน(?!ัย|าศ|ิจ|เท)',
  // In Italian, a "parola" is any word.
  tr: '[şs]ifre|(?<!cerca |la |per |una )parola(?!.?chiave)|tek kullanimlik kod|(?:doğrulama|erişim|giriş|güvenlik|onay|sms) kodu',
  vi: 'mật (?:khẩu|mã)|mã (?:bảo mật|bí mật|dùng một lần|truy cập|xác (?:minh|nhận|thực)|đăng nhập)',
  zh: '密[码碼]|口令|(?:安全|通行|[动動][态態]|校[验驗]|[验驗][证證]|[认認][证證]|[确確][认認])代?[码碼]',
};
const SECRET_LABEL = new RegExp(Object.values(SECRET_LABELS).join('|'), 'i');

/** The secrets that the steps typed, each with what may be shown of it. */
export function secretsIn(steps: ToolStep[]): Map<string, string> {
  const secrets = new Map<string, string>();
  const note = (typed: string | undefined, name: string) => {
    // Turkish has an i with and one without a dot, in both sizes: the "i" flag doesn't match them.
    const field = name.replace(/[İı]/g, 'i');
    const secret = typed?.trim();
    const masked = typed && maskIfSecret(typed, SECRET_LABEL.test(field) ? 'password' : field);
    if (secret && masked && masked !== typed) secrets.set(secret, masked);
  };
  let page = '';
  let focused: Field = { name: () => '' };
  for (const step of steps) {
    const action = browserAction(baseToolName(step.name), step.args);
    if (!action) continue;
    // What was typed may have led to another page, which came back with the step.
    const pages = [page, snapshotOf(step, action) ?? page];
    page = pages[1] ?? page;
    const own: Field = { ref: action.ref, name: () => nameIn(action, step, pages) };
    const field = () => own.name() || (action.script ? '' : focused.name());
    for (const text of [action.text, action.value].filter(isText)) note(text, field());
    // If the script mentions a password, whatever it types may be one.
    const code = isText(step.args?.code) ? step.args.code : '';
    for (const [text, namesField] of typedIn(code)) note(text, namesField ? code : code + focused.name());
    focused = focusAfter(action, own, focused, page);
  }
  return secrets;
}

/** A field of a page. To name it takes a look at the page, so that is done only where something was typed. */
interface Field {
  ref?: string;
  name: () => string;
}

function nameIn({ ref, selector = '', kind }: BrowserAction, { preview }: ToolStep, pages: string[]): string {
  const labels = ref ? pages.map((page) => snapshotRefs(page).get(ref)).filter(isText) : [];
  const previewed = (ref && labels.length === 0) || kind === 'click' ? (previewText(preview) ?? '') : '';
  return [selector, ...labels, previewed].join(' ').trim();
}

/** Where the page's cursor is after an action: what is typed without naming a field goes there. */
function focusAfter({ key, ...action }: BrowserAction, own: Field, before: Field, page: string): Field {
  const { ref, selector, script, url, x } = action;
  if (ref || selector || script || url || x !== undefined) return own;
  if (key !== 'Tab') return before;
  const refs = [...snapshotRefs(page)];
  const [next, label = ''] = refs[refs.findIndex(([id]) => id === before.ref) + 1] ?? [];
  return { ref: next, name: () => label };
}

const QUOTED = `"(?:[^"\\\\]|\\\\.)*"|'(?:[^'\\\\]|\\\\.)*'`;
const TYPING = new RegExp(
  `\\b(?:type|fill|insert_text|send_keys|press_sequentially)\\w*\\(((?:${QUOTED}|[^()"'])*)\\)|\\bvalue\\s*=([^;\\n]*)`,
  'g',
);

/** The texts that a script types, or puts into a field: the last one of each call, and whether the call names the field. */
const typedIn = (code: string): [text: string, namesField: boolean][] =>
  Array.from(code.matchAll(TYPING), ([, args, value]) => {
    const texts = (args ?? value ?? '').match(new RegExp(QUOTED, 'g')) ?? [];
    return [texts.at(-1)?.slice(1, -1) ?? '', args === undefined || texts.length > 1];
  });

/**
 * The steps as they may be shown. Each is described by itself, but only an earlier look at the page tells that a field is for a
 * password: `look` is the last one of the turns before. The same list when nothing is secret.
 */
export function withoutTypedSecrets(steps: ToolStep[], look?: ToolStep): ToolStep[] {
  const secrets = secretsIn(look ? [look, ...steps] : steps);
  if (secrets.size === 0) return steps;
  const hide = (text: string) => withoutSecrets(text, secrets);
  return steps.map((step) => {
    const { args, preview, result, error } = step;
    const isTyping =
      args !== null && Object.values(args).some((value) => isText(value) && hide(value) !== value);
    if (!isTyping) return step;
    const entries = Object.entries(args).map(([key, value]) => [key, isText(value) ? hide(value) : value]);
    return {
      ...step,
      args: Object.fromEntries(entries),
      preview: preview && hide(preview),
      // A page tells what stands in its fields.
      ...(result && {
        result: { ...result, ...keepable({ json: result.json, text: result.text }, secrets) },
      }),
      ...(error && { error: hide(error) }),
    };
  });
}
