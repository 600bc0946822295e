// What the assistant typed into web pages, and nobody else may read.

import { isText } from '@ruvo/protocol/values/json-record';
import { previewText } from './arg-text';
import { browserAction, snapshotOf, snapshotRefs } from './browser-steps';
import { keepable, withoutSecrets } from './keepable';
import { maskIfSecret } from './mask-secret';
import { baseToolName } from './tool-descriptions';
import type { ToolStep } from './turns';

/** What fields for secrets are called besides, in the languages of the app. */
const SECRET_LABEL = new RegExp(
  [
    '(?:security|verification|access) code',
    'kennwort|geheimzahl|sicherheitscode|prüfziffer',
    'contraseña|clave de acceso|código de (?:seguridad|verificación)',
    'code de (?:sécurité|vérification)',
    'كلمة (?:المرور|السر)|الرقم السري|رمز (?:التحقق|الأمان)',
    'رمز عبور|گذرواژه|کلمه عبور|کد تأیید',
    'סיסמ[אה]|קוד (?:אימות|אבטחה)',
  ].join('|'),
  'i',
);

/** The secrets that the steps typed, each with what may be shown of it. */
export function secretsIn(steps: ToolStep[]): Map<string, string> {
  const secrets = new Map<string, string>();
  const note = (typed: string | undefined, field: string) => {
    const secret = typed?.trim();
    const masked = typed && maskIfSecret(typed, SECRET_LABEL.test(field) ? 'password' : field);
    if (secret && masked && masked !== typed) secrets.set(secret, masked);
  };
  let page = '';
  for (const step of steps) {
    const action = browserAction(baseToolName(step.name), step.args);
    if (!action) continue;
    const before = page;
    page = snapshotOf(step, action) ?? page;
    const typed = [action.text, action.value].filter(isText);
    // What was typed may have led to another page, which came back with the step.
    const field = typed.length > 0 && `${action.selector ?? ''} ${labelOf(action.ref, step, before, page)}`;
    if (field) for (const text of typed) note(text, field);
    // If the script mentions a password, whatever it types may be one.
    const code = isText(step.args?.code) ? step.args.code : '';
    for (const text of typedIn(code)) note(text, code);
  }
  return secrets;
}

function labelOf(ref: string | undefined, { preview }: ToolStep, ...pages: string[]): string {
  if (!ref) return '';
  const labels = pages.map((page) => snapshotRefs(page).get(ref)).filter(isText);
  return labels.join(' ') || (previewText(preview) ?? '');
}

const QUOTED = `"(?:[^"\\\\]|\\\\.)*"|'(?:[^'\\\\]|\\\\.)*'`;
const TYPING = new RegExp(
  `\\b(?:type|fill|insert_text|send_keys|press_sequentially)\\w*\\(((?:${QUOTED}|[^()"'])*)\\)|\\bvalue\\s*=([^;\\n]*)`,
  'g',
);

/** The texts that a script types, or puts into a field: the last one of each call. */
const typedIn = (code: string): string[] =>
  Array.from(code.matchAll(TYPING), ([, args, value]) => {
    const texts = (args ?? value ?? '').match(new RegExp(QUOTED, 'g'));
    return texts?.at(-1)?.slice(1, -1) ?? '';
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
