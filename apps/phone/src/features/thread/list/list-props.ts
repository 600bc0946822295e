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
    Pick<LegendListProps<Turn>, 'renderItem' | 'alwaysRender' | 'onItemSizeChanged' | 'onScroll'>
  > {
  data: Turn[];
  footer?: ReactElement;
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

export const listProps = ({ footer, ...props }: TurnListProps) => ({
  ...SETTINGS,
  ...props,
  // Rows that are there are drawn again only for news in here.
  extraData: props.renderItem,
  ListFooterComponent: footer,
});
