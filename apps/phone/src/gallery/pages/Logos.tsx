/*
 * Draws the logos that the app holds, for a look at them side by side. The two long rows are read
 * from the keys of the logo and mark maps, so a new entry there shows up without a change here.
 * The last row tries one logo at several sizes, and ids with a fallback or without one.
 */
import { StyleSheet, View } from 'react-native';
import { BrandTile } from '#/design/logos/BrandTile';
import { BRAND_LOGOS } from '#/design/logos/brand-logos';
import { BRAND_MARKS } from '#/design/logos/brand-marks';
import { SocialLogo } from '#/design/logos/SocialLogo';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

const PROVIDERS = ['google', 'apple', 'facebook', 'microsoft'] as const;

/**
 * A tile with its id beneath. The id is kept to one line, so a long one can't make its cell taller
 * than the others.
 */
const Named = ({ id }: { id: string }) => (
  <View style={styles.named}>
    <BrandTile id={id} size={44} />
    <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={type.caption}>
      {verbatim(id)}
    </Text>
  </View>
);

export const Logos = () => (
  <>
    <Specimen title="Signing in" across>
      {PROVIDERS.map((provider) => (
        <SocialLogo key={provider} provider={provider} size={32} color={colors.text} label={provider} />
      ))}
    </Specimen>
    <Specimen title="Logos of several colours" across>
      {[...BRAND_LOGOS.keys()].map((id) => (
        <Named key={id} id={id} />
      ))}
    </Specimen>
    <Specimen title="Marks of one colour" across>
      {[...BRAND_MARKS.keys()].map((id) => (
        <Named key={id} id={id} />
      ))}
    </Specimen>
    <Specimen title="Sizes, and no art" across>
      {[24, 32, 44].map((size) => (
        <BrandTile key={size} id="google" size={size} />
      ))}
      <BrandTile id="telegram_account" />
      <BrandTile id="nobody" fallback="link" />
    </Specimen>
  </>
);

/**
 * The fixed width of 84 leaves room around the 44 point tile and keeps the columns even.
 */
const styles = StyleSheet.create({
  named: { width: 84, alignItems: 'center', gap: space(1) },
});
