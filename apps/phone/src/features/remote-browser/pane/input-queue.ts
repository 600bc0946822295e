import type { BrowserInput } from '@ruvo/protocol/computers/remote-browser';
import { createStore } from 'zustand/vanilla';

export type InputQueue = ReturnType<typeof createInputQueue>;

/**
 * Brings what the user does into a tab, one input after the other. After a failure whatever waits is dropped: an Enter must not
 * follow half a password.
 */
export function createInputQueue(
  send: (input: BrowserInput) => Promise<unknown>,
  onFailure: (error: unknown) => void,
) {
  let waiting: BrowserInput[] = [];
  let isSending = false;
  /** What was typed before the last one no longer says what stands in the page. */
  const failures = createStore(() => 0);
  const drop = () => {
    waiting = [];
  };

  async function flush() {
    if (isSending) return;
    isSending = true;
    try {
      for (let next = waiting.shift(); next; next = waiting.shift()) await send(next);
    } catch (error) {
      drop();
      failures.setState((count) => count + 1, true);
      onFailure(error);
    } finally {
      isSending = false;
    }
  }

  return {
    failures,
    drop,
    add(...inputs: BrowserInput[]) {
      for (const input of inputs) {
        const last = waiting.at(-1);
        const both = last && joined(last, input);
        if (both) waiting.splice(-1, 1, both);
        else waiting.push(input);
      }
      void flush();
    },
  };
}

/** On a slow connection, texts and parts of one drag go together. */
function joined(before: BrowserInput, after: BrowserInput): BrowserInput | null {
  if (before.type === 'text' && after.type === 'text') return { ...before, text: before.text + after.text };
  if (before.type !== 'scroll' || after.type !== 'scroll') return null;
  const isOneDrag = before.x === after.x && before.y === after.y;
  return isOneDrag ? { ...before, dx: before.dx + after.dx, dy: before.dy + after.dy } : null;
}
