import { StyleSheet } from 'react-native';
import { ScrollView } from '#/design/surfaces/scrolling';
import { space } from '#/design/theme';
import type { Attachments } from '#/features/chat/attachments/useAttachments';
import { AttachmentChip } from './AttachmentChip';

type AttachmentRowProps = Pick<Attachments, 'items' | 'retry' | 'remove'>;

/** The files that go with the message. */
export const AttachmentRow = ({ items, retry, remove }: AttachmentRowProps) => (
  <ScrollView
    horizontal
    role="list"
    showsHorizontalScrollIndicator={false}
    style={styles.row}
    contentContainerStyle={styles.chips}
  >
    {items.map((item) => (
      <AttachmentChip key={item.key} item={item} onRetry={retry} onRemove={remove} />
    ))}
  </ScrollView>
);

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: space(2), padding: space(2) },
});
