// What stands above the text of an answer comes and goes while that grows: its plan, its reasoning. Who reads further down in
// the same answer isn't moved by it.

import { createContext, useCallback } from 'react';
import type { ListHandle } from './list-props';

interface HeadChange {
  turnId: string;
  /** The heights in points, before and now. */
  from: number;
  to: number;
}

/** Answers tell it before the change is drawn. */
export const OnHeadChange = createContext((_change: HeadChange) => {});

/** Moves the list along with a change that happens above what is read. */
export const useHeadChanges = (list: ListHandle | null) =>
  useCallback(
    ({ turnId, from, to }: HeadChange) => {
      const state = list?.getState();
      const top = state?.positionByKey(turnId);
      const height = state?.sizes.get(turnId);
      if (!state || top === undefined || height === undefined || state.isFollowingEnd) return;
      const isReadBelow = state.scroll >= top + from && state.scroll < top + height;
      if (isReadBelow) list?.setVisibleContentAnchorOffset((offset) => offset + to - from);
    },
    [list],
  );
