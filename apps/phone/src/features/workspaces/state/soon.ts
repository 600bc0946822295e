import { clock } from '#/platform/clock';

/** Nobody stands before a form for longer. */
const PATIENCE_MS = 2000;

/**
 * Whether a change is done soon. Fails as it does; what takes longer goes on by itself, and `onLate` hears when nothing comes
 * of it.
 */
export function soon(change: Promise<unknown>, onLate: (error: unknown) => void): Promise<boolean> {
  return new Promise((resolve, reject) => {
    let fail = reject;
    const cancel = clock.after(PATIENCE_MS, () => {
      fail = onLate;
      resolve(false);
    });
    change.then(
      () => resolve(true),
      (error) => fail(error),
    );
    change.then(cancel, cancel);
  });
}
