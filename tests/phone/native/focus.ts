// The one field that has the focus.
import { emit, viewWith, watchCommits } from './views';

let focused: number | undefined;
const watchers = new Set<(tag?: number) => void>();

export const watchFocus = (watch: (tag?: number) => void) => watchers.add(watch);

export function focus(tag?: number) {
  if (tag === focused) return;
  const before = focused;
  focused = tag;
  if (before !== undefined) emit(before, 'topBlur');
  if (tag !== undefined) emit(tag, 'topFocus');
  for (const watch of watchers) watch(tag);
}

export const blur = (tag: number) => {
  if (tag === focused) focus(undefined);
};

// A field that has left the screen has no focus.
watchCommits(() => {
  if (!viewWith(focused)) focus(undefined);
});
