import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { DURATION, REDUCED_MOTION } from '#/design/motion/motion';
import { ScrollView } from '#/design/surfaces/scrolling';
import { space } from '#/design/theme';
import { useSeen } from '#/features/approvals/useSeen';
import type { Attachments } from '#/features/chat/attachments/useAttachments';
import { clock } from '#/platform/clock';
import { AttachmentChip } from './AttachmentChip';

type AttachmentRowProps = Pick<Attachments, 'items' | 'retry' | 'remove'>;

/**
 * The files that go with the message. It shows what was just added, and then what the message waits for. It is there before the
 * first file: what it begins with isn't new.
 */
export function AttachmentRow({ items, retry, remove }: AttachmentRowProps) {
  const frame = useRef<View>(null);
  const scroller = useRef<ScrollView>(null);
  const offset = useRef(0);
  const chips = useRef(new Map<string, View>());
  const count = useRef(items.length);
  const press = useSeen(items.map(({ key }) => key).join());
  const awaited = items.findLast(({ status }) => status !== 'done');

  const show = useEffectEvent(() => {
    const isNew = items.length > count.current;
    count.current = items.length;
    const item = awaited ?? (isNew ? items.at(-1) : undefined);
    const chip = item && chips.current.get(item.key);
    frame.current?.measureInWindow((start, _y, room) =>
      chip?.measureInWindow((x, _y, width) => {
        const before = Math.min(0, x - MARGIN - start);
        const after = Math.max(0, x + width + MARGIN - start - room);
        if (before + after === 0) return;
        scroller.current?.scrollTo({ x: offset.current + before + after, animated: !REDUCED_MOTION });
      }),
    );
  });
  // Once the files have found their places. Whoever scrolls is left alone until there is something new to show.
  // biome-ignore lint/correctness/useExhaustiveDependencies: that is what these tell.
  useEffect(() => clock.after(DURATION.slow, show), [items.length, awaited?.key]);

  if (items.length === 0) return null;
  return (
    <View ref={frame}>
      <ScrollView
        ref={scroller}
        horizontal
        role="list"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          offset.current = nativeEvent.contentOffset.x;
        }}
        contentContainerStyle={styles.chips}
      >
        {items.map((item) => (
          <AttachmentChip
            key={item.key}
            ref={(chip: View) => {
              chips.current.set(item.key, chip);
              return () => void chips.current.delete(item.key);
            }}
            item={item}
            onRetry={retry}
            onRemove={(key) => press(() => remove(key))}
          />
        ))}
      </ScrollView>
    </View>
  );
}

const MARGIN = space(2);

const styles = StyleSheet.create({
  // Enlarged texts make a file higher than a picture.
  chips: { alignItems: 'center', gap: MARGIN, padding: MARGIN },
});
