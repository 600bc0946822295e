import type { Starter } from '@ruvo/protocol/starters/catalog';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { tint } from '#/design/color';
import { Glyph } from '#/design/icons/Glyph';
import type { GlyphName } from '#/design/icons/glyphs';
import { Stagger } from '#/design/motion/Stagger';
import { Spinner } from '#/design/status/Spinner';
import { useHeld } from '#/design/status/useHeld';
import { styles as kit } from '#/design/styles';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, depth, isDark, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr, trf } from '#/i18n/lookup';
import { STARTER_GLYPH } from './starter-glyphs';

const SETTLES_MS = 500;
const TILE = 102;

interface Tile {
  key: string;
  label: Words;
  glyph: GlyphName;
  /** What a press does, for who can't see it. */
  hint?: Words;
  busy?: boolean;
  onPress: () => void;
}

interface StarterGridProps {
  starters: readonly Starter[];
  /** The key of the one whose service is being connected. Meanwhile no other can be pressed. */
  connecting?: string | null;
  onStarter: (starter: Starter) => void;
  /** More tiles, after the starters. */
  extra?: readonly Tile[];
  /** One more may come: nothing moves away for it. */
  roomForMore?: boolean;
}

/** Suggestions, two in a row. A last one that is alone takes the whole row. */
export function StarterGrid({
  starters,
  connecting = null,
  onStarter,
  extra = [],
  roomForMore,
}: StarterGridProps) {
  const tiles: Tile[] = [
    ...starters.map((starter) => ({
      key: starter.key,
      label: verbatim(starter.label),
      glyph: STARTER_GLYPH.get(starter.icon) ?? 'sparkle',
      hint: verbatim(starterSubtitle(starter, starter.key === connecting)),
      busy: starter.key === connecting,
      onPress: () => onStarter(starter),
    })),
    ...extra,
  ];
  // Long words of a large text need the whole width.
  const isLarge = useFontScale(ROW_MAX_SCALE) > 1.3;
  return (
    <View style={styles.grid}>
      {tiles.map((tile, index) => (
        <Stagger key={tile.key} i={index} style={[styles.place, isLarge && { flexBasis: '100%' }]}>
          <StarterTile tile={tile} index={index} locked={connecting !== null} />
        </Stagger>
      ))}
      {roomForMore && extra.length === 0 ? <View style={styles.room} /> : null}
    </View>
  );
}

/** What a press does. A text that goes into the field ends there, and waits to be finished. */
export function starterSubtitle({ action, text, connect }: Starter, connecting = false): string {
  if (connect && connecting) return tr('Connecting…');
  if (connect) return trf('Connect {name}, then: {text}', { name: connect.name, text });
  return action === 'prefill' ? `${text.trim()}…` : text;
}

interface StarterTileProps {
  tile: Tile;
  index: number;
  locked: boolean;
}

function StarterTile({ tile, index, locked }: StarterTileProps) {
  const { label, glyph, hint, busy = false, onPress } = tile;
  const color = colors.prism[index % colors.prism.length] ?? colors.iris;
  // The server's suggestions may come just as somebody reaches for the one that was there.
  const isSettled = useHeld(true, SETTLES_MS);
  return (
    <Press
      disabled={!isSettled || locked}
      dim={locked && !busy}
      busy={busy}
      accessibilityLabel={speak(label, hint)}
      onPress={onPress}
      style={styles.tile}
    >
      <View style={styles.marks}>
        <View aria-hidden style={[styles.mark, { backgroundColor: tint(color, isDark ? 0.26 : 0.24) }]}>
          <Glyph name={glyph} size={16} color={colors.text} />
        </View>
        {busy ? <Spinner size={16} color={colors.textDim} /> : null}
      </View>
      <Text numberOfLines={useMostLines(2)} maxFontSizeMultiplier={ROW_MAX_SCALE} style={kit.rowTitle}>
        {label}
      </Text>
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space(3), width: '100%', maxWidth: 520 },
    // Two fit into a row, and each grows into what is left of it.
    place: { flexGrow: 1, flexShrink: 1, flexBasis: '40%' },
    room: { width: '100%', height: TILE },
    tile: {
      flexGrow: 1,
      // Two lines fit, so that neighbours are of one height.
      minHeight: TILE,
      justifyContent: 'space-between',
      gap: space(2),
      padding: space(3),
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    marks: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    mark: {
      width: 28,
      height: 28,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: radius.xs,
    },
  }),
);
