import { onForegroundChange } from './foreground';

/** Runs what leads out of the app, and waits until its user is back. `leave` tells whether they are already. */
export async function untilBack(leave: () => Promise<boolean>): Promise<void> {
  let unwatch = () => {};
  // They may be gone before `leave` is done.
  const back = new Promise<void>((resolve) => {
    let isAway = false;
    unwatch = onForegroundChange((inFront) => {
      if (inFront && isAway) resolve();
      isAway = !inFront;
    });
  });
  try {
    if (!(await leave())) await back;
  } finally {
    unwatch();
  }
}
