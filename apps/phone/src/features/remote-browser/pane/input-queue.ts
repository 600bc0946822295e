import type { BrowserInput } from '@ruvo/protocol/computers/remote-browser';
import { createStore } from 'zustand/vanilla';

export type InputQueue = ReturnType<typeof createInputQueue>;

type Click = Extract<BrowserInput, { type: 'click' }>;

const isClick = (input: BrowserInput | null): input is Click => input?.type === 'click';
/** It may lead to another page. */
const isPress = (input: BrowserInput) => isClick(input) || (input.type === 'key' && input.key === 'Enter');

/**
 * Follows a press until somebody can see what it did: `onShown` hears whether they are still on the same page. Resolves once they
 * may press again.
 */
type Follow = (answer: Promise<unknown>, onShown: (isSamePage: boolean) => void) => Promise<boolean>;

/**
 * Brings what the user does into a tab, one input after the other. After a failure whatever waits is dropped: an Enter must not
 * follow half a password. And a press waits until they have seen what the last one did.
 */
export function createInputQueue(
  send: (input: BrowserInput) => Promise<unknown>,
  onFailure: (error: unknown) => void,
  follow: Follow,
) {
  let waiting: BrowserInput[] = [];
  let isSending = false;
  let delivery = Promise.resolve(true);
  let isWhole = true;
  /** How often something got lost. What was typed before it no longer says what stands in the page. */
  const losses = createStore(() => 0);
  /** The last press, until it can be seen what it did. */
  let unseen: BrowserInput | null = null;
  let sight: Promise<void> | null = null;
  /** Those that are on their way, or wait. */
  const clicks = createStore<readonly Click[]>(() => []);
  const tellClicks = () => clicks.setState([unseen, ...waiting].filter(isClick), true);

  function keep(inputs: BrowserInput[]) {
    waiting = inputs;
    losses.setState((count) => count + 1, true);
    tellClicks();
  }

  function drop() {
    isWhole = false;
    keep([]);
  }

  /** Those that wait were meant for another page, and so was all that follows them. */
  function dropPresses() {
    const press = waiting.findIndex(isPress);
    if (press >= 0) keep(waiting.slice(0, press));
  }

  /** Presses wait for that. It resolves with whether they still count. */
  function hold(until: Promise<boolean>) {
    const held = until.then((counts) => {
      if (sight === held) sight = null;
      if (!counts) dropPresses();
    });
    sight = held;
  }

  async function deliver() {
    isSending = true;
    isWhole = true;
    try {
      for (let next = waiting[0]; next; next = waiting[0]) {
        if (sight && isPress(next)) {
          await sight;
          continue;
        }
        waiting.shift();
        const answer = send(next);
        if (isPress(next)) {
          unseen = next;
          hold(
            follow(answer, (isSamePage) => {
              unseen = null;
              tellClicks();
              if (!isSamePage) dropPresses();
            }),
          );
        }
        await answer;
      }
    } catch (error) {
      drop();
      onFailure(error);
    } finally {
      isSending = false;
    }
    return isWhole;
  }

  return {
    losses,
    clicks,
    drop,
    dropPresses,
    hold,
    add(...inputs: BrowserInput[]) {
      for (const input of inputs) {
        const last = waiting.at(-1);
        const both = last && joined(last, input);
        if (both) waiting.splice(-1, 1, ...both);
        else waiting.push(input);
      }
      if (!isSending) delivery = deliver();
      tellClicks();
    },
    /** Presses wait for that. Null when nothing is new. */
    inSight: () => sight,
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
