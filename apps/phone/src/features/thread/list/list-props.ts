import type { LegendListProps, LegendListRef } from '@legendapp/list/react-native';
import type { Turn } from '@ruvo/client/transcript/turns';
import type { ReactElement } from 'react';
import { space } from '#/design/theme';

export type ListHandle = Pick<
  LegendListRef,
  | 'anchorVisibleContent'
  | 'cancelScroll'
  | 'getState'
  | 'scrollToEnd'
  | 'scrollToOffset'
  | 'setVisibleContentAnchorOffset'
>;

export interface TurnListProps
  extends Required<
    Pick<LegendListProps<Turn>, 'renderItem' | 'alwaysRender' | 'onItemSizeChanged' | 'onScroll' | 'onLayout'>
  > {
  data: Turn[];
  footer?: ReactElement;
  /** Where it opens, if not at its end. */
  place: ReturnType<typeof placeIn>;
  testID?: string;
  ref: (list: ListHandle | null) => void;
}

/** What makes a list open at its end, follow it from there, and hold still for anybody who has left it. */
const SETTINGS = {
  keyExtractor: ({ id }: Turn) => id,
  recycleItems: false,
  estimatedItemSize: 200,
  drawDistance: 800,
  initialScrollAtEnd: true,
  maintainScrollAtEnd: true,
  // Any more would pull back who scrolls slowly.
  maintainScrollAtEndThreshold: 0,
  maintainVisibleContentPosition: { data: true, size: true },
  // Who is nearer to the end than this share of what they see needs no way back.
  onEndReachedThreshold: 0.08,
  style: { flex: 1 },
  contentContainerStyle: { paddingTop: space(3) },
};

export const listProps = ({ footer, place, ...props }: TurnListProps) => ({
  ...SETTINGS,
  ...place,
  ...props,
  // Rows that are there are drawn again only for news in here.
  extraData: props.renderItem,
  ListFooterComponent: footer,
});

/** Lets another list of the same turns open where this one is; null at the end, and while this one opens. */
export function placeIn(list: ListHandle) {
  const { isFollowingEnd, indexByKey, sizes } = list.getState();
  const top = list.anchorVisibleContent({ hold: false });
  if (isFollowingEnd || !top) return null;
  const heights = new Map(sizes);
  return {
    initialScrollAtEnd: false,
    initialScrollIndex: { index: indexByKey(top.key) ?? 0, viewOffset: -top.offset },
    // Who scrolls up from there meets the same heights. Each is told once: a turn that is drawn is measured anew.
    getFixedItemSize({ id }: Turn) {
      const height = heights.get(id);
      heights.delete(id);
      return height;
    },
  };
}
