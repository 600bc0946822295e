// Reads command lines as far as approvals need it: what a command deletes, and whether that can be told at all.

const DELETE_COMMANDS = new Set([
  'rm',
  'unlink',
  'shred',
  'trash',
  'srm',
  'remove-item',
  'ri',
  'del',
  'rmdir',
  'rd',
]);
const HARMLESS_COMMANDS = new Set([
  'mkdir',
  'touch',
  'echo',
  'printf',
  'ls',
  'pwd',
  'cat',
  'head',
  'tail',
  'wc',
  'true',
]);
const WRAPPERS = new Set(['sudo', 'env', 'exec', 'nohup', 'time', 'command']);
const RUN_OTHER_COMMANDS = new Set([
  'sudo',
  'su',
  'env',
  'exec',
  'xargs',
  'find',
  'eval',
  'sh',
  'bash',
  'zsh',
]);

/** Pipes, redirections, substitutions, a lone "&" and braces: with them a command does more than its words say. */
const BEYOND_WORDS = /[|<>`&{}]|\$\(/;
const QUOTED_WORD = /(?<!\S)(?:"[^"]*"|'[^']*')(?!\S)/g;

/**
 * What the command seems to delete. This is a guess to show to people, not to base a decision on: it ignores wrappers
 * such as "sudo" and skips whatever it doesn't understand. `deleteOperands` is the strict reading.
 */
export function deleteTargets(command: string): string[] {
  return segmentsOf(command).flatMap((segment) => {
    const [firstOfPipe = ''] = segment.split('|', 1);
    const words = wordsOf(firstOfPipe).filter((word) => !WRAPPERS.has(word) && !/^\w+=/.test(word));
    return DELETE_COMMANDS.has(commandName(words)) ? words.slice(1).filter(isOperand) : [];
  });
}

/** Everything that the command deletes, or null when it does anything else or can't be understood for certain. */
export function deleteOperands(command: string): string[] | null {
  const operands: string[][] = [];
  for (const segment of segmentsOf(command)) {
    if (segment.trim() === '') continue;
    if (BEYOND_WORDS.test(segment) || hasQuoteInsideWord(segment)) return null;
    const words = wordsOf(segment);
    if (words.some((word) => RUN_OTHER_COMMANDS.has(word) || isPathBehindDash(word))) return null;
    const name = commandName(words);
    if (HARMLESS_COMMANDS.has(name)) continue;
    if (!DELETE_COMMANDS.has(name)) return null;
    operands.push(words.slice(1).filter(isOperand));
  }
  const all = operands.flat();
  return all.length > 0 ? all : null;
}

const segmentsOf = (command: string) => command.split(/&&|\|\||[;\n]/);

const wordsOf = (text: string) =>
  (text.match(/"[^"]*"|'[^']*'|\S+/g) ?? []).map((word) => word.replace(/^["']|["']$/g, ''));

const commandName = ([first = '']: string[]) => first.slice(first.lastIndexOf('/') + 1).toLowerCase();

const isOperand = (word: string) => !word.startsWith('-') && !/^\/[sqf]$/i.test(word);

/** After "--" a shell reads "-x/../../etc" as a path, and PowerShell takes "-Path:/etc" as one. */
const isPathBehindDash = (word: string) => word.startsWith('-') && word.includes('/');

/** The shell reads "."./etc as the single word ../etc, but `wordsOf` would see two words. */
const hasQuoteInsideWord = (segment: string) => /["']/.test(segment.replace(QUOTED_WORD, ''));
