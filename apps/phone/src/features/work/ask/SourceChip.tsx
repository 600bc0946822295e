/*
 * Draws one numbered source of an answer as a card that opens its document. The line about place,
 * owner and age is built by aboutDocument, which the search results use too, so both describe a
 * document in the same words.
 */
import { ago } from '@ruvo/client/organization/ages';
import type { Citation } from '@ruvo/protocol/organization/work-records';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { openDoc } from '#/design/work-kit/open-doc';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { ostrel } from '#/state/connection/ostrel';

/** Where a document stands, whose it is, and how old. */
export const aboutDocument = ({
  space: place,
  owner,
  updatedAt,
}: Pick<Citation, 'space' | 'owner' | 'updatedAt'>) => {
  // Measured against the server's clock, so a wrong clock on the phone doesn't distort the age.
  // When ago gives nothing to show, that empty value is passed on, and no "updated" stands without
  // a time.
  const time = ago(updatedAt, ostrel.serverTime.now(), say);
  return joined(place, owner, time && trf('updated {time}', { time }));
};

/**
 * Only these exact lower-case values earn a lock. Any other classification finds nothing and is
 * shown without one. The labels are English and are translated where they are used.
 */
const SECRET = new Map([
  ['confidential', 'Confidential'],
  ['restricted', 'Restricted'],
]);

/** A document that an answer stands on. */
export function SourceChip({ citation }: { citation: Citation }) {
  // The default is there for the map lookup below, which needs a string.
  const { n, title, url, classification = '' } = citation;
  const secrecy = SECRET.get(classification);
  // With a url the whole card is one button whose label already speaks the secrecy. Without one it
  // has no press handler, and the lock becomes readable on its own.
  return (
    <Card
      label={speak(verbatim(trf('Source {n}: {title}. Opens the document', { n, title })), secrecy)}
      onPress={url ? () => openDoc(url) : undefined}
    >
      <View style={styles.row}>
        <View style={styles.number}>
          <Text style={styles.figure}>{verbatim(n)}</Text>
        </View>
        <RowTexts title={verbatim(title)} subtitle={verbatim(aboutDocument(citation))} lines={1} />
        {secrecy ? (
          <View accessible={!url} role="img" aria-label={tr(secrecy)}>
            <Icon name="lock-closed" size={16} color={colors.warnText} />
          </View>
        ) : null}
        {url ? <Icon name="open-outline" size={16} color={colors.textDim} /> : null}
      </View>
    </Card>
  );
}

/**
 * The number's box and figure use theme colors, hence themed.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    number: {
      width: 24,
      height: 24,
      borderRadius: radius.xs,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.accentSoft,
    },
    figure: { ...type.caption, fontWeight: weight.semibold, color: colors.accentStrong },
  }),
);
