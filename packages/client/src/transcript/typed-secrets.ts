// What the assistant typed into web pages, and nobody else may read.

import { isText } from '@ruvo/protocol/values/json-record';
import { browserFrames } from './browser-steps';
import { maskIfSecret } from './mask-secret';
import { baseToolName } from './tool-descriptions';
import type { ToolStep } from './turns';

/** The secrets that the steps typed, each with what may be shown of it. */
export function secretsIn(steps: ToolStep[]): Map<string, string> {
  const secrets = new Map<string, string>();
  const note = (typed: string | undefined, field: string) => {
    const masked = typed && maskIfSecret(typed, field);
    if (typed && masked && masked !== typed) secrets.set(typed.trim(), masked);
  };
  const codes = new Map(steps.map(({ id, args }) => [id, isText(args?.code) ? args.code : '']));
  const known = steps.map((step) => ({ ...step, name: baseToolName(step.name) }));
  for (const { callId, action, target = '' } of browserFrames(known)) {
    const field = `${action.selector ?? ''} ${target}`;
    note(action.text, field);
    note(action.value, field);
    // If the script mentions a password, whatever it types may be one.
    const code = codes.get(callId) ?? '';
    for (const typed of typedIn(code)) note(typed, code);
  }
  return secrets;
}

/** The texts that a script types, or puts into a field: the last one of each call. */
function typedIn(code: string): string[] {
  const typing = code.matchAll(/\b(?:type|fill|insert_text|send_keys)\w*\(([^()]*)\)|\bvalue\s*=([^;\n]*)/g);
  return Array.from(typing, ([, args, value]) => {
    const texts = [...(args ?? value ?? '').matchAll(/"([^"]*)"|'([^']*)'/g)];
    const [, double, single] = texts.at(-1) ?? [];
    return double ?? single ?? '';
  });
}

export function withoutSecrets(text: string, secrets: Map<string, string>): string {
  let shown = text;
  for (const [secret, masked] of secrets) {
    // A short code such as "12" would be found everywhere, so it is hidden only where it stands alone.
    if (text.trim() === secret) return masked;
    if (secret.length >= 4) shown = shown.replaceAll(secret, masked);
  }
  return shown;
}

/**
 * The steps as they may be shown. Each is described by itself, but only an earlier look at the page tells that a field is for a
 * password. The same list when nothing is secret.
 */
export function withoutTypedSecrets(steps: ToolStep[]): ToolStep[] {
  const secrets = secretsIn(steps);
  if (secrets.size === 0) return steps;
  const hide = (text: string) => withoutSecrets(text, secrets);
  return steps.map((step) => {
    const { args, preview } = step;
    const isTyping =
      args !== null && Object.values(args).some((value) => isText(value) && hide(value) !== value);
    if (!isTyping) return step;
    const entries = Object.entries(args).map(([key, value]) => [key, isText(value) ? hide(value) : value]);
    return { ...step, args: Object.fromEntries(entries), preview: preview && hide(preview) };
  });
}
