import { ago } from '@ruvo/client/organization/ages';
import type { Citation } from '@ruvo/protocol/organization/work-records';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { openDoc } from '#/design/work-kit/open-doc';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { ostrel } from '#/state/connection/ostrel';

/** Where a document stands, whose it is, and how old. */
export const aboutDocument = ({
  space: place,
  owner,
  updatedAt,
}: Pick<Citation, 'space' | 'owner' | 'updatedAt'>) => {
  const time = ago(updatedAt, ostrel.serverTime.now(), say);
  return joined(place, owner, time && trf('updated {time}', { time }));
};

/** A document that an answer stands on. */
export function SourceChip({ citation }: { citation: Citation }) {
  const { n, title, url, classification = '' } = citation;
  const isSecret = classification === 'confidential' || classification === 'restricted';
  return (
    <Card
      label={verbatim(trf('Source {n}: {title}. Opens the document', { n, title }))}
      onPress={url ? () => openDoc(url) : undefined}
    >
      <View style={styles.row}>
        <View style={styles.number}>
          <Text style={styles.figure}>{verbatim(String(n))}</Text>
        </View>
        <RowTexts title={verbatim(title)} subtitle={verbatim(aboutDocument(citation))} lines={1} />
        {isSecret ? <Icon name="lock-closed" size={16} color={colors.warnText} /> : null}
        {url ? <Icon name="open-outline" size={16} color={colors.textDim} /> : null}
      </View>
    </Card>
  );
}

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
