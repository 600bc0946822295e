// What a tool call is about, read from its arguments: the words after its phrase.

import { OSTREL_FILE_SCHEME, ostrelFileId } from '@ruvo/protocol/files/stored-file-link';
import type { fill } from '@ruvo/protocol/values/fill';
import { type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { argText, clip, firstText, quoted } from './arg-text';
import type { ToolDescription } from './tool-descriptions';
import { fetchedHost, hostOf } from './web-host';

export interface ToolUse {
  name: string;
  args: JsonRecord;
  preview?: string;
  /** Puts our own words for a target into the reader's language. */
  say: typeof fill;
}

type Target = Pick<ToolDescription, 'target' | 'fileId'>;
/**
 * Returns only the part of a description that depends on the call; `toolWords` spreads it over the
 * fixed words of the row.
 */
export type TargetOf = (use: ToolUse) => Target;

export const noTarget: TargetOf = () => ({});

/** The first of these arguments that the call has. "patch.title" is the `title` inside the argument `patch`. */
export const arg =
  (max: number, ...names: string[]): TargetOf =>
  ({ args }) => {
    // At most one dot is followed. `recordOf` stands between the two levels so that a missing
    // outer argument gives no text rather than an error.
    const texts = names.map((name) => {
      const [outer = '', inner] = name.split('.');
      return argText(inner ? recordOf(args[outer])[inner] : args[outer]);
    });
    // The order of `names` is the priority; empty texts are passed over.
    const text = texts.find(Boolean);
    return { target: text && clip(text, max) };
  };
/**
 * For texts that must not be cut, such as a merchant's name.
 */
export const fullArg = (...names: string[]) => arg(Number.POSITIVE_INFINITY, ...names);

export const quotedArg =
  (...names: string[]): TargetOf =>
  ({ args, say }) => {
    const text = firstText(args, ...names);
    return { target: text && quoted(clip(text, 40), say) };
  };

/** Takes off the word "MEDIA:" with which tools mark a file that should be shown. */
const plainPath = (path?: string) => path?.replace(/^MEDIA:\s*/, '') || undefined;
/**
 * The mark is removed before anything looks at the path, so a marked stored file is still
 * recognised by its scheme.
 */
const pathIn = (args: JsonRecord) => plainPath(firstText(args, 'path', 'file_path', 'file'));
/**
 * Splits at both kinds of slash and skips empty ends: "/a/b/" gives "b". A path of slashes alone
 * is returned whole.
 */
const lastSegment = (path: string) => path.split(/[\\/]/).findLast(Boolean) ?? path;

/** A stored file has a name of its own; any other goes by the end of its path. */
function fileTarget(path: string | undefined, fallback?: string): Target {
  if (!path) return { target: fallback };
  if (!path.startsWith(OSTREL_FILE_SCHEME)) return { target: lastSegment(path) };
  // The raw address is never the target here; the fallback words stand in and the id goes along.
  return { target: fallback, fileId: ostrelFileId(path) ?? undefined };
}
export const file =
  (fallback?: string): TargetOf =>
  ({ args, say }) =>
    fileTarget(pathIn(args), fallback && say(fallback, {}));

export const searched: TargetOf = ({ args }) => {
  const pattern = argText(args.pattern);
  const path = pathIn(args);
  // Without a pattern, a stored file yields just its id, not a clipped internal address.
  if (!pattern && path?.startsWith(OSTREL_FILE_SCHEME)) return fileTarget(path);
  const text = pattern ?? path;
  return { target: text && clip(text, 48) };
};

export const lookedAt: TargetOf = ({ args, say }) => {
  const image = plainPath(argText(args.image_url));
  // A path argument wins. `image_url` counts as a path only when it has none of these schemes.
  const path = pathIn(args) ?? (image && !/^(?:https?|data|blob):/i.test(image) ? image : undefined);
  if (path) {
    const target = fileTarget(path, say('an image', {}));
    // An id means a stored file, so the wording changes from "an image" to "a file".
    return target.fileId ? { ...target, target: say('a file', {}) } : target;
  }
  return { target: (image && /^https?:/i.test(image) && hostOf(image)) || say('an image', {}) };
};

/**
 * The preview of a `process` call is not taken for a command, so it cannot make the call look like
 * a web read; `command` still shows it as a last resort.
 */
const commandOf = ({ name, args, preview }: ToolUse) =>
  firstText(args, 'command', 'cmd') ?? (name === 'process' ? undefined : preview);
/**
 * Shares its lookup with `fetched`, so a call accepted here has a host to show.
 */
export const isFetch = (use: ToolUse) => fetchedHost(commandOf(use)) !== undefined;
export const fetched: TargetOf = (use) => ({ target: fetchedHost(commandOf(use)) });
export const command: TargetOf = (use) => {
  const text = commandOf(use) ?? use.preview;
  return { target: text && clip(text, 60) };
};

export const page: TargetOf = ({ args, say }) => ({
  target: hostOf(argText(args.url) ?? argText(listOf(args.urls)[0])) || say('a page', {}),
});
export const site: TargetOf = ({ args }) => ({
  target: hostOf(firstText(args, 'site', 'url')) || argText(args.service),
});
export const skill: TargetOf = ({ args }) => {
  // Without a name, the last non-empty path segment is used: "x/y/" gives "y".
  const text = argText(args.name) ?? argText(args.path)?.split('/').findLast(Boolean);
  return { target: text && clip(text, 48) };
};

export const recipientIn = (args: JsonRecord) =>
  firstText(args, 'to', 'chat', 'contact', 'recipient', 'channel');
export const chat: TargetOf = ({ args }) => ({ target: recipientIn(args) });
export const recipient =
  (fallback: string): TargetOf =>
  ({ args, say }) => {
    const to = recipientIn(args);
    // The fallback is translated by itself before it is put into the translated phrase.
    return { target: say('to {name}', { name: to ? clip(to, 32) : say(fallback, {}) }) };
  };
