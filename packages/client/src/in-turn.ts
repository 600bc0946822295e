/** Runs what it is given one after the other, in the order in which it came. A failure is only its own caller's. */
export function createTurns() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(run: () => Promise<T>): Promise<T> => {
    const turn = last.then(run);
    last = turn.catch(() => {});
    return turn;
  };
}
