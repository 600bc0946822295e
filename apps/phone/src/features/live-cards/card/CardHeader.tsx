/*
 * Draws the top of a card: icon, title, subtitle and how the card stands, either in a pill with
 * the state's own words or, without those, as a small mark. The tone and the waiting are reduced
 * to one `busy` flag, which the pill, the mark and the pressable header follow. Whether the card
 * is expanded is kept by CardView, and the header only reports a press through onTurn. When there
 * is nothing to expand, the same content stands in a plain view.
 */
import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import type { CardTone } from '@ruvo/protocol/live-cards/ui-words';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { CheckMark } from '#/design/icons/CheckMark';
import { Glyph } from '#/design/icons/Glyph';
import { IconTile } from '#/design/icons/IconTile';
import { toolGlyph } from '#/design/icons/tool-glyphs';
import { Pill } from '#/design/status/Pill';
import { Spinner } from '#/design/status/Spinner';
import { ROW_MAX_SCALE, TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, type } from '#/design/theme';
import { look } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';
import { MoreChevron } from './MoreChevron';
import { tonePill } from './tone-pill';

interface CardHeaderProps {
  spec: CardSpec;
  waiting: boolean;
  /** Undefined when the card leaves nothing out. */
  expanded?: boolean;
  onTurn: () => void;
}

/** What a card is about and how it stands. Pressed, it shows all that the card holds. */
export function CardHeader({ spec, waiting, expanded, onTurn }: CardHeaderProps) {
  const { title, subtitle, glyph = 'sparkle', state } = spec;
  // A tone in the spec wins over `done`, so a finished card with the tone 'danger' keeps it.
  const tone = spec.tone ?? (spec.done ? 'success' : 'neutral');
  // While an answer is awaited the card looks busy whatever its tone, so a check mark gives way to
  // the spinner.
  const busy = waiting || tone === 'working';
  const mostLines = useMostLines(2);
  const label = speak(verbatim(title), state && verbatim(state), subtitle && verbatim(subtitle));
  // Built before the choice between the two wrappers below, because it calls useNameWidth, a hook
  // that must run on either path.
  const content = (
    <>
      <IconTile glyph={toolGlyph(glyph)} color={tone === 'danger' ? colors.dangerText : colors.text} />
      <View style={styles.texts}>
        <View style={[styles.names, { flexBasis: useNameWidth(title) }]}>
          <Text
            role="heading"
            aria-level={2}
            numberOfLines={mostLines}
            maxFontSizeMultiplier={TITLE_MAX_SCALE}
            style={type.heading}
          >
            {verbatim(title)}
          </Text>
          {subtitle ? (
            <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={look.detail}>
              {verbatim(subtitle)}
            </Text>
          ) : null}
        </View>
        {state ? <Pill label={verbatim(state)} tone={busy ? 'busy' : tonePill(tone)} /> : null}
      </View>
      {state ? null : <Mark tone={tone} busy={busy} />}
      {expanded === undefined ? null : <MoreChevron expanded={expanded} />}
    </>
  );
  // Tests for undefined and not for a falsy value: false means a card that is closed but can be
  // opened, and that one needs the pressable header.
  if (expanded === undefined) {
    return (
      <View {...spokenAs(label)} style={styles.header}>
        {content}
      </View>
    );
  }
  return (
    <Press
      scale={0.99}
      expanded={expanded}
      busy={busy}
      accessibilityLabel={label}
      accessibilityHint={verbatim(lt(expanded ? 'showLess' : 'showMore'))}
      onPress={onTurn}
      style={styles.header}
    >
      {content}
    </Press>
  );
}

/** Of a letter, as a share of the font's size. */
const LETTER = 0.6;
/**
 * Upper limit for the estimate below, before the font scale is applied. If size.input were 16, a
 * title of 20 letters would give (10 + 1) × 0.6 × 16 = 105.6, and one of 60 letters would give
 * 297.6 and be held at 200.
 */
const WIDEST = 200;

/** About as wide as a title must be for two lines. Where there is less room, the state goes below it. */
const useNameWidth = (title: string) =>
  Math.min((title.length / 2 + 1) * LETTER * size.input, WIDEST) * useFontScale(TITLE_MAX_SCALE);

/** How a card stands that doesn't say so in words. */
function Mark({ tone, busy }: { tone: CardTone; busy: boolean }) {
  // Must come first, since a card can be waiting and have the tone 'success' at once. Tones other
  // than success and danger draw no mark.
  if (busy) return <Spinner size={12} color={colors.textDim} />;
  if (tone === 'success') return <CheckMark />;
  return tone === 'danger' ? <Glyph name="x" size={14} color={colors.danger} stroke={2.4} /> : null;
}

/**
 * In the header, the negative margin takes back what the vertical padding adds, so the area to
 * press grows without pushing the rest of the card away.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(3),
    minHeight: MIN_HIT,
    marginVertical: -space(1.5),
    paddingVertical: space(1.5),
    borderRadius: radius.sm,
  },
  texts: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space(3),
    rowGap: space(1.5),
  },
  names: { flexGrow: 1, flexShrink: 1, minWidth: 0 },
});
