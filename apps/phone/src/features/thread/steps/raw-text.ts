import { maskIfSecret } from '@ruvo/client/transcript/mask-secret';
import { describeTool } from '@ruvo/client/transcript/tool-descriptions';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { isText, type JsonRecord, textOf } from '@ruvo/protocol/values/json-record';

/** The call as it went out and what came back, for those who want to know exactly. Empty when nothing is known. */
export function rawText(step: ToolStep): string {
  const { result, error } = step;
  const args = shownArgs(step);
  const returned = result?.json === undefined ? result?.text : jsonText(result.json, shorten);
  return [
    Object.keys(args).length > 0 && `// input\n${jsonText(args)}`,
    returned && `// result\n${returned}`,
    error && `// error\n${error}`,
  ]
    .filter(Boolean)
    .join('\n\n');
}

/** What was typed into a page may be a password. */
function shownArgs({ name, args, preview }: ToolStep): JsonRecord {
  const { text, selector } = args ?? {};
  const isTyped = isText(text) && describeTool(name, args, preview).category === 'browser';
  return isTyped ? { ...args, text: maskIfSecret(text, textOf(selector)) } : (args ?? {});
}

const LONG = 300;

const shorten = (_key: string, value: unknown) =>
  typeof value === 'string' ? clipText(value, LONG, LONG) : value;

function jsonText(value: unknown, replace?: (key: string, value: unknown) => unknown): string {
  try {
    return JSON.stringify(value, replace, 2);
  } catch {
    // It is nested more deeply than can be written.
    return '…';
  }
}
