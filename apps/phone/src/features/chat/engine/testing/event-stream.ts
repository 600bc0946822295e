/*
 * Turns a chat's shared list of events into a response body of server-sent events. A read waits
 * among the chat's watchers until there is news or the given run is over, then for the way, and
 * may break off, end early or fall silent. Cancelling ends whichever wait goes on.
 */
import type { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { SimulatedChat, SimulatedRun } from './simulated-chats';

/** A response that brings a chat's events as they come, until the run is over or something goes wrong. */
export function eventStream(
  network: UnluckyNetwork,
  chat: SimulatedChat,
  after: number,
  until?: SimulatedRun,
): Response {
  let seen = after;
  let isCancelled = false;
  let wake = () => {};

  const wait = (arrange: (wake: () => void) => void) =>
    new Promise<void>((resolve) => {
      // Kept for `cancel`, the one thing that ends the silence below.
      wake = resolve;
      arrange(resolve);
    });
  const read = async (): Promise<{ done: boolean; value?: Uint8Array }> => {
    while (!isCancelled && seen >= chat.events.length && !until?.over) {
      await wait((news) => chat.watchers.push(news));
    }
    if (!isCancelled && network.strikes(0.01)) await wait(() => {});
    await wait((arrived) => network.clock.after(network.between(5, 200), arrived));
    if (isCancelled) return { done: true };
    if (network.strikes(0.04)) throw new TypeError('network connection lost');
    const events = chat.events.slice(seen);
    // Empty once the run is over and its last event was read, or when it got lost without one.
    if (events.length === 0 || network.strikes(0.02)) return { done: true };
    const text = events.map(({ type, body }, index) => {
      const id = seen + index + 1;
      return `event: ${type}\nid: ${id}\ndata: ${JSON.stringify(body)}\n\n`;
    });
    seen += events.length;
    return { done: false, value: new TextEncoder().encode(text.join('')) };
  };
  const cancel = async () => {
    isCancelled = true;
    wake();
  };
  const body = { getReader: () => ({ read, cancel, releaseLock() {} }) };
  return { ok: true, status: 200, headers: new Headers(), body } as unknown as Response;
}
