import type { Turn } from '@ruvo/client/transcript/turns';
import { type PropsWithChildren, use, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import { OnHeadChange } from '#/features/thread/list/head-changes';

interface TurnHeadProps extends PropsWithChildren {
  t: Turn;
  /** It may still change while somebody reads below it. */
  live: boolean;
}

/** What stands above the text of an answer. */
export function TurnHead({ t, live, children }: TurnHeadProps) {
  const view = useRef<View>(null);
  const height = useRef<number | null>(null);
  const onChange = use(OnHeadChange);
  // Before anybody sees it: a layout event would come a frame late.
  useLayoutEffect(() => {
    if (!live && height.current === null) return;
    const from = height.current;
    const to = view.current?.getBoundingClientRect().height ?? 0;
    height.current = to;
    if (from !== null && from !== to) onChange({ turnId: t.id, from, to });
  }, [t, live, onChange]);
  return (
    <View ref={view} style={styles.head}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ head: { gap: space(2) } });
