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
  let delivery = Promise.resolve(true);
  /** How often something got lost. What was typed before it no longer says what stands in the page. */
  const losses = createStore(() => 0);

  function drop() {
    waiting = [];
    losses.setState((count) => count + 1, true);
  }

  async function deliver() {
    isSending = true;
    const before = losses.getState();
    try {
      for (let next = waiting.shift(); next; next = waiting.shift()) await send(next);
    } catch (error) {
      drop();
      onFailure(error);
    } finally {
      isSending = false;
    }
    return losses.getState() === before;
  }

  return {
    losses,
    drop,
    add(...inputs: BrowserInput[]) {
      for (const input of inputs) {
        const last = waiting.at(-1);
        const both = last && joined(last, input);
        if (both) waiting.splice(-1, 1, ...both);
        else waiting.push(input);
      }
      if (!isSending) delivery = deliver();
    },
    /** Once the page has all that was done. False when something of it got lost. */
    settled: async () => !isSending || delivery,
  };
}

/** On a slow connection, texts and parts of one drag go together. A drag that came back to where it began is none. */
function joined(before: BrowserInput, after: BrowserInput): BrowserInput[] | null {
  if (before.type === 'text' && after.type === 'text') return [{ ...before, text: before.text + after.text }];
  if (before.type !== 'scroll' || after.type !== 'scroll') return null;
  if (before.x !== after.x || before.y !== after.y) return null;
  const [dx, dy] = [before.dx + after.dx, before.dy + after.dy];
  return dx || dy ? [{ ...before, dx, dy }] : [];
}
