import { clock } from '#/platform/clock';

/** News comes in bursts: runs once, this long after the last call. */
export function debounced(ms: number, run: () => unknown) {
  let cancel = () => {};
  const call = () => {
    cancel();
    cancel = clock.after(ms, run);
  };
  return Object.assign(call, { cancel: () => cancel() });
}
