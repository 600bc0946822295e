/*
 * Shows a long built-in skill as a virtualized list, whose rows are the parts that `partsOf` cuts
 * from the instructions. The head goes in as the list's header and the foot as its footer, so that
 * all of it scrolls as one page. SkillScreen chooses this page by the length of the text and gives
 * it the same props as LeafView, plus a title and a way to refresh.
 */
import { LegendList } from '@legendapp/list/react-native';
import { useMemo } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { Refresh } from '#/design/status/Refresh';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { PathLine } from '#/features/memory/PathLine';
import { Markdown } from '#/features/rich-text/Markdown';
import { LeafFoot, LeafHead, type LeafViewProps } from './LeafView';
import { partsOf } from './long-text';

interface LongSkillProps extends LeafViewProps {
  title: string;
  onRefresh: () => Promise<unknown>;
}

/** About as high as a part is. */
const PART_HEIGHT = 2000;

/** The page of a built-in skill that says a great deal. Only what is near the screen is read and drawn. */
export function LongSkill({ title, onRefresh, ...skill }: LongSkillProps) {
  // With `title` and `onRefresh` taken out, `skill` holds just the props that LeafFoot takes, and
  // is spread into it below.
  const { leaf } = skill;
  const { scrolled, scrollProps } = useScrolled();
  // Cut again only when the text itself changes. The header's `scrolled` state renders this
  // component anew, and the list would otherwise get a new array each time.
  const parts = useMemo(() => partsOf(leaf.body), [leaf.body]);
  // Parts have no identity of their own and two may read the same, so their position is the key.
  // That holds because parts are never reordered, only cut anew from a changed text.
  return (
    <View style={{ flex: 1 }}>
      <ScreenHeader title={verbatim(title)} scrolled={scrolled} fallback="/knows?tab=skills" />
      <LegendList
        scrollEventThrottle={scrollProps.scrollEventThrottle}
        onScroll={scrollProps.onScroll}
        data={parts}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item, index }) => (
          <View style={[styles.part, index === 0 && styles.first, index === parts.length - 1 && styles.last]}>
            <Markdown text={item} size="sm" />
          </View>
        )}
        estimatedItemSize={PART_HEIGHT}
        drawDistance={800}
        maintainVisibleContentPosition
        // In a browser this list has no place for its button.
        refreshControl={Platform.OS === 'web' ? undefined : <Refresh onRefresh={onRefresh} />}
        contentContainerStyle={styles.page}
        ListHeaderComponent={
          <View style={styles.beside}>
            <PathLine path={leaf.path} />
            <LeafHead leaf={leaf} />
            <SectionTitle>Instructions</SectionTitle>
          </View>
        }
        ListFooterComponent={
          <View style={styles.beside}>
            <LeafFoot {...skill} />
          </View>
        }
      />
    </View>
  );
}

/**
 * Only the first and last part have vertical padding and round corners, so that the rows between
 * them join into what looks like one card. A single part is both first and last and gets both
 * styles.
 */
const styles = themed(() =>
  StyleSheet.create({
    page: { paddingTop: space(2), paddingBottom: space(16) },
    // The list's own padding counts for nothing in a browser.
    beside: { paddingHorizontal: space(4) },
    part: { marginHorizontal: space(4), paddingHorizontal: space(4), backgroundColor: colors.surface },
    first: { paddingTop: space(4), borderTopStartRadius: radius.lg, borderTopEndRadius: radius.lg },
    last: { paddingBottom: space(4), borderBottomStartRadius: radius.lg, borderBottomEndRadius: radius.lg },
  }),
);
