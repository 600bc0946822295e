import { cutText } from '@ruvo/protocol/values/cut-text';
import { NOTE_MAX } from '#/features/reports/report';

const MESSAGE_MAX = 400;
const STACK_LINES = 14;
/** Engines begin a stack with the message; this much of it tells that line. */
const REPEATED = 60;

/** A crash in plain text. Addresses lose their queries, which may hold anything. */
export function crashNote(name: string, error: Error, componentStack: string, limit = NOTE_MAX): string {
  const message = cutText(error.message.replace(QUERY_IN_ADDRESS, '$1'), MESSAGE_MAX);
  const stack = linesOf(error.stack ?? '');
  if (stack[0]?.includes(message.slice(0, REPEATED))) stack.shift();
  const lines = [
    `Screen crashed (${name}): ${message}`,
    ...section('Stack:', stack),
    ...section('Component stack:', linesOf(componentStack)),
  ];
  while (lines.length > 1 && lines.join('\n').length > limit) lines.pop();
  return cutText(lines.join('\n'), limit);
}

const QUERY_IN_ADDRESS = /((?<![a-z\d+.-])[a-z\d+.-]+:\/\/[^\s?#]*)(?:[?#]\S*)?/gi;

const linesOf = (stack: string) =>
  stack
    .replace(/(\S)[?#][^\s):]*/g, '$1')
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
    .slice(0, STACK_LINES);

const section = (title: string, lines: string[]) => (lines.length > 0 ? ['', title, ...lines] : []);
