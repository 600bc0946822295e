// What a step shows when somebody looks closer: the first view that has something to show.

import { isBrowserTool } from '@ruvo/client/chats/browser-tools';
import type { BrowserStepFrame } from '@ruvo/client/transcript/browser-steps';
import { describeTool } from '@ruvo/client/transcript/tool-descriptions';
import {
  type SearchHit,
  searchResults,
  type TerminalOutput,
  terminalOutput,
} from '@ruvo/client/transcript/tool-results';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { hostOf } from '@ruvo/client/transcript/web-host';
import { isText, listOf, printed, recordOf } from '@ruvo/protocol/values/json-record';

/**
 * The raw view carries no data of its own, so its text has to come from the step.
 */
type StepDetail =
  | { view: 'browser'; frame: BrowserStepFrame }
  /** A screenshot of somebody's computer, which may have no name. */
  | { view: 'computer'; file: string; name: string | null }
  | { view: 'terminal'; cmd: string; out: TerminalOutput | null; ms: number | null }
  | { view: 'hits'; hits: SearchHit[] }
  | { view: 'page'; title: string; host: string; text: string }
  | { view: 'memory'; entries: string[] }
  | { view: 'message'; to: string; text: string }
  | { view: 'raw' };

/**
 * Returns the first view that has content; a category without any falls through to raw. Frames and
 * screenshots come before the check for a partial result, because a frame or a file is enough to
 * show them, while the views below read the output itself.
 */
export function stepDetail(step: ToolStep, frame?: BrowserStepFrame): StepDetail {
  const { name, preview, result } = step;
  const args = step.args ?? {};
  const json = recordOf(result?.json);

  if (frame && isBrowserTool(name)) return { view: 'browser', frame };
  if (name === 'computer_use' && result?.screenshotFile) {
    // A name of nothing but spaces counts as none; any other is kept untrimmed.
    const computer = isText(json.node) && json.node.trim() !== '' ? json.node : null;
    return { view: 'computer', file: result.screenshotFile, name: computer };
  }

  // Half a result would look like another one.
  if (result?.partial) return { view: 'raw' };

  const { category } = describeTool(name, args, preview);
  // Returns even when nothing was printed yet, with out as null. The duration in the result wins
  // over the step's own times; a running step without output has neither, so ms is null.
  if (category === 'terminal') {
    const out = outputOf(step);
    const cmd = printed(args.command ?? args.cmd ?? preview);
    return { view: 'terminal', cmd, out, ms: out?.durationMs ?? stepMs(step) };
  }
  if (category === 'search') {
    const hits = searchResults(result);
    if (hits.length > 0) return { view: 'hits', hits };
  }
  if (category === 'web') {
    // Just the first result is shown. An empty list yields no url, and the step ends as raw.
    const { url, title, content } = recordOf(listOf(json.results)[0]);
    const host = isText(url) && hostOf(url);
    if (host) return { view: 'page', title: printed(title) || host, host, text: printed(content) };
  }
  if (category === 'memory') {
    // A list in the result wins even when it is empty. The content argument counts only when there
    // is no list, so a call that returned no entries shows raw.
    const entries = Array.isArray(json.entries) ? json.entries : isText(args.content) ? [args.content] : [];
    if (entries.length > 0) return { view: 'memory', entries: entries.map(printed) };
  }
  if (category === 'message') {
    // The first field that is neither null nor undefined wins. An empty text therefore hides a
    // filled body, and no message is shown. A missing recipient is fine.
    const to = printed(args.to ?? args.chat ?? args.contact ?? args.recipient);
    const text = printed(args.text ?? args.message ?? args.body);
    if (text) return { view: 'message', to, text };
  }
  return { view: 'raw' };
}

/** What a command printed. One that never ran, or was cut off, says why in place of its own errors. */
function outputOf({ result, error }: ToolStep): TerminalOutput | null {
  // The command's own stderr wins. Otherwise the step's error, or else the one in its result,
  // takes that place, while a known stdout and exit code are kept.
  const out = terminalOutput(result);
  const reason = error ?? recordOf(result?.json).error;
  if (out?.stderr || !isText(reason)) return out;
  return { stdout: '', exitCode: null, ...out, stderr: reason };
}

/** How long the step took. */
export const stepMs = ({ startedAt, endedAt }: ToolStep) =>
  startedAt !== undefined && endedAt !== null ? endedAt - startedAt : null;

/** What the assistant has learned about somebody in this step. */
export function rememberedText({ name, args, preview, status }: ToolStep): string | null {
  if (status !== 'done' || describeTool(name, args, preview).category !== 'memory') return null;
  const { action, content } = args ?? {};
  if (action !== 'add' && action !== 'replace') return null;
  return (isText(content) && content.trim()) || null;
}
