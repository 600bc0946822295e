import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { CONSENT_TEXT, legalLinks, MIN_AGE } from '#/i18n/legal';
import { trf } from '#/i18n/lookup';
import { openWebPage } from '#/platform/web-page';

/** What people agree to by going on, with links to the pages that it names. */
export function ConsentLine({ style }: { style?: StyleProp<TextStyle> }) {
  const pieces = trf(CONSENT_TEXT, { age: MIN_AGE }).split(/\{(terms|privacy)\}/);
  return (
    <Text style={[styles.consent, style]}>
      {pieces.map((piece) => {
        const page = legalLinks.find(({ id }) => id === piece);
        return page ? <PageLink key={page.id} {...page} /> : verbatim(piece);
      })}
    </Text>
  );
}

const PageLink = ({ label, url }: (typeof legalLinks)[number]) => (
  <Text
    // With an address a browser lets the link be reached and opened by keyboard.
    {...{ href: url }}
    role="link"
    onPress={(event) => {
      event.preventDefault();
      void openWebPage(url);
    }}
    style={styles.link}
  >
    {label}
  </Text>
);

const styles = themed(() =>
  StyleSheet.create({
    consent: { ...type.caption, textAlign: 'center' },
    link: { color: colors.accentStrong, textDecorationLine: 'underline' },
  }),
);
