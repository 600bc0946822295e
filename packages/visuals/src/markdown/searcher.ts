/**
 * Finds where a wanted text comes next. Asked from ever later places, it searches each part of the text once, so that a
 * thousand opened brackets without an end cost no more than one.
 */
export function searcher(text: string) {
  const found = new Map<string, number>();
  return (wanted: string, from: number): number => {
    let at = found.get(wanted) ?? -1;
    if (at < from) {
      at = text.indexOf(wanted, from);
      if (at < 0) at = Number.POSITIVE_INFINITY;
      found.set(wanted, at);
    }
    return at;
  };
}
