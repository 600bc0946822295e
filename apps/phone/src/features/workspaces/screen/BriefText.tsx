/*
 * Lays out a brief for reading: the summary first, then what is done, then the key facts. Parts
 * that are empty leave no trace, not even a heading, so the caller has to deal with a brief that
 * is empty altogether.
 */
import type { WorkspaceBrief } from '@ruvo/client/account/workspace-types';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { Dot } from '#/design/status/Dot';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from '#/features/thread/steps/FirstLine';

/**
 * The end of the list is taken and turned round, so the last entry comes first. Of ten entries,
 * the tenth down to the third are shown.
 */
const DONE_SHOWN = 8;

/** A brief to read. */
export const BriefText = ({ brief: { summary, done, facts } }: { brief: WorkspaceBrief }) => (
  <View style={styles.brief}>
    {summary ? (
      <Text selectable style={type.body}>
        {verbatim(summary)}
      </Text>
    ) : null}
    <Items
      title="Done so far"
      items={done.slice(-DONE_SHOWN).reverse()}
      mark={<Icon name="checkmark" size={14} color={colors.success} />}
    />
    <Items title="Key facts" items={facts} mark={<Dot size={5} />} />
  </View>
);

interface ItemsProps {
  title: string;
  items: string[];
  mark: React.ReactElement;
}

/**
 * The index serves as key because two items may have the same text. The same mark element is drawn
 * again for each row.
 */
const Items = ({ title, items, mark }: ItemsProps) =>
  items.length > 0 ? (
    <View style={styles.items}>
      <Text role="heading" aria-level={3} style={type.tiny}>
        {title}
      </Text>
      {items.map((item, index) => (
        <View key={index} style={styles.item}>
          <FirstLine height={type.ui.lineHeight}>
            <View style={styles.mark}>{mark}</View>
          </FirstLine>
          <Text style={styles.text}>{verbatim(item)}</Text>
        </View>
      ))}
    </View>
  ) : null;

/**
 * The mark has a fixed width, so that texts start at the same place beside a 14-point icon and a
 * 5-point dot.
 */
const styles = themed(() =>
  StyleSheet.create({
    brief: { gap: space(4) },
    items: { gap: space(1) },
    item: { flexDirection: 'row', gap: space(2) },
    mark: { width: 14, alignItems: 'center' },
    text: { ...type.ui, flex: 1 },
  }),
);
