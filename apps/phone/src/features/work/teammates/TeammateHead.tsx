/*
 * Draws the avatar, name and a short description in a row, followed by whatever useBesideTitle
 * returns. The description is the summary or, if that is empty, the first line of the job; with
 * neither it is blank.
 */
import type { WorkAgent } from '@ruvo/protocol/organization/work-records';
import { StyleSheet, View } from 'react-native';
import { useBesideTitle } from '#/design/headers/beside-title';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Avatar } from '#/design/work-kit/Avatar';

/** Who it is, in place of a page's title. */
export const TeammateHead = ({ agent: { name, summary, job } }: { agent: WorkAgent }) => (
  <View style={styles.head}>
    <Avatar agent name={name} size={44} />
    <View style={styles.texts}>
      <Text role="heading" aria-level={1} numberOfLines={1} style={type.title}>
        {verbatim(name)}
      </Text>
      <Text numberOfLines={2} style={type.small}>
        {verbatim(summary || (job?.split('\n', 1)[0] ?? ''))}
      </Text>
    </View>
    {useBesideTitle()}
  </View>
);

/**
 * The texts take the width that is left, so a long name is cut instead of pushing its neighbours
 * out.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space(3), marginTop: space(2) },
  texts: { flex: 1, gap: space(0.5) },
});
