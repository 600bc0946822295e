/*
 * Draws one option of a comparison as a box with a pressable part and, below it, links to its
 * picture and its web page. What is picked, busy or disabled comes from the parent, and a press
 * only calls back to it. The picture is the one thing with a state of its own: it starts as a link
 * that names its site, and is drawn inside the pressable part once it is open.
 */
import type { CompareOption } from '@ruvo/protocol/live-cards/card-spec';
import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Target } from '#/design/buttons/Target';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Glyph } from '#/design/icons/Glyph';
import { Pill } from '#/design/status/Pill';
import { Spinner } from '#/design/status/Spinner';
import { SiteName } from '#/design/text/SiteName';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { useOpenedPicture } from '#/features/files/pictures/opened-pictures';
import { look, useStacked } from '#/features/live-cards/nodes/card-look';
import { Points } from '#/features/live-cards/nodes/Points';
import { isWebAddress, openWebAddress, siteOf } from '#/features/live-cards/nodes/web-address';
import { lt } from '#/i18n/live-texts';

interface ComparedOptionProps extends CompareOption {
  /**
   * Changes the border and background of the whole box, and puts a mark at the end of its line.
   */
  picked: boolean;
  /** It was sent, and its answer is awaited. */
  busy: boolean;
  /**
   * Reaches the pressable part only. The links to the picture and the page stay usable on a locked
   * card.
   */
  disabled: boolean;
  /**
   * Spoken as the accessibility hint and not drawn. The comparison passes the label of its action.
   */
  hint?: string;
  onPick: () => void;
}

/**
 * The outer View takes no presses itself. Picking belongs to the Press alone, so opening the
 * picture or the page doesn't pick the option. The label of the Press gathers the title, the
 * recommendation, the price, the subtitle and the points, so whoever listens gets what is drawn
 * inside it.
 */
export function ComparedOption(props: ComparedOptionProps) {
  // The points may be left out. The empty list stands in for them because the spoken label spreads
  // them and the drawing asks for their length.
  const {
    title,
    subtitle,
    price,
    points = [],
    image,
    url,
    recommended,
    picked,
    busy,
    disabled,
    hint,
  } = props;
  const stacked = useStacked();
  // The card's string reaches the Image and the picture's link only if isWebAddress accepts it.
  const picture = isWebAddress(image) ? image : '';
  // The Image isn't mounted until isOpen is true, so drawing the card doesn't load the picture
  // through it. Until then, the link below names the site and calls openPicture.
  const { isOpen: isPictureOpen, title: showPicture, open: openPicture } = useOpenedPicture(picture);
  // Made once and placed in one of two spots. Stacked, it stands under the title and subtitle at
  // full width. Otherwise it stands beside them, held to 45% of the line so that a long price
  // leaves room for the title.
  const cost = price ? (
    <Text style={[styles.price, !stacked && styles.beside]}>{verbatim(price)}</Text>
  ) : null;
  return (
    <View style={[look.box, picked && styles.picked]}>
      <Press
        role="radio"
        scale={0.99}
        checked={picked}
        selected={picked}
        busy={busy}
        disabled={disabled}
        dim={!picked}
        accessibilityLabel={speak(
          verbatim(title),
          Boolean(recommended) && verbatim(lt('recommended')),
          price && verbatim(price),
          subtitle && verbatim(subtitle),
          ...points.map(verbatim),
        )}
        accessibilityHint={hint && verbatim(hint)}
        onPress={props.onPick}
        style={styles.option}
      >
        {recommended ? <Pill tone="accent" icon="sparkles" label={verbatim(lt('recommended'))} /> : null}
        <View style={look.line}>
          {picture && isPictureOpen ? (
            <Image source={picture} contentFit="cover" style={styles.image} />
          ) : null}
          <View style={[look.fill, styles.texts]}>
            <Text style={styles.title}>{verbatim(title)}</Text>
            {subtitle ? <Text style={look.detail}>{verbatim(subtitle)}</Text> : null}
            {stacked ? cost : null}
          </View>
          {stacked ? null : cost}
          {picked ? <Picked busy={busy} /> : null}
        </View>
        {points.length > 0 ? <Points items={points} /> : null}
      </Press>
      {/* Beside what is pressed, not in it: nobody could reach it there who listens. */}
      {isPictureOpen ? null : (
        <Target
          label={speak(showPicture, verbatim(siteOf(picture) ?? ''))}
          hitSlop={hitSlopFor(18)}
          onPress={openPicture}
          style={[styles.link, styles.picture]}
        >
          <Text style={styles.host}>{showPicture}</Text>
          <SiteName style={[look.detail, styles.site]}>{siteOf(picture) ?? ''}</SiteName>
        </Target>
      )}
      {isWebAddress(url) ? (
        <Target
          role="link"
          label={verbatim(siteOf(url) ?? url)}
          hitSlop={hitSlopFor(18)}
          onPress={() => openWebAddress(url)}
          style={styles.link}
        >
          <SiteName style={styles.host}>{siteOf(url) ?? url}</SiteName>
        </Target>
      ) : null}
    </View>
  );
}

/**
 * Drawn for a picked option only. The spinner and the check are both 18 in size, so the texts
 * beside them don't shift when one replaces the other.
 */
const Picked = ({ busy }: { busy: boolean }) =>
  busy ? (
    <Spinner size={18} color={colors.text} />
  ) : (
    <Glyph name="check" size={18} color={colors.text} stroke={2.2} />
  );

/**
 * A link has no padding at its top and a negative margin there, which pulls it up into the room
 * that the padding of the pressable part leaves below its content.
 */
const styles = themed(() =>
  StyleSheet.create({
    picked: { borderColor: colors.textDim, backgroundColor: colors.hover },
    option: { gap: space(2.5), padding: space(3), borderRadius: radius.md },
    image: { width: 44, height: 44, borderRadius: radius.sm, backgroundColor: colors.hover },
    texts: { gap: 2 },
    title: { ...type.ui, fontWeight: weight.semibold },
    beside: { maxWidth: '45%' },
    price: { ...type.ui, fontWeight: weight.semibold, fontVariant: ['tabular-nums'] },
    link: {
      alignSelf: 'flex-start',
      maxWidth: '100%',
      marginTop: -space(1),
      padding: space(3),
      paddingTop: 0,
    },
    picture: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(2) },
    site: { flexShrink: 1, maxWidth: '100%' },
    host: { ...type.small, color: colors.accentStrong, textDecorationLine: 'underline' },
  }),
);
