// What somebody opened in the groups of steps. It is kept apart from them: a group goes as soon as it is scrolled away.

import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

export interface GroupView {
  /** The step whose detail is shown. */
  opened: string | null;
  /** The earlier steps of a run in progress are shown. */
  expanded: boolean;
  /** The steps of a finished run are shown; null until somebody has chosen. */
  unfolded: boolean | null;
}

const UNTOUCHED: GroupView = { opened: null, expanded: false, unfolded: null };

/** Those that were changed last; whoever opened more has long forgotten the first. */
const KEPT = 100;

const views = createStore<ReadonlyMap<string, GroupView>>(() => new Map());

/** `group` is the id of its first step. */
export const useGroupView = (group: string) => useStore(views, (all) => all.get(group) ?? UNTOUCHED);

export function changeGroupView(group: string, change: (view: GroupView) => Partial<GroupView>) {
  const all = views.getState();
  const view = all.get(group) ?? UNTOUCHED;
  const others = [...all].filter(([id]) => id !== group).slice(1 - KEPT);
  views.setState(new Map([...others, [group, { ...view, ...change(view) }]]), true);
}
