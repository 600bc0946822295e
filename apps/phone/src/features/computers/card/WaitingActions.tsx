/*
 * Lists the actions a computer is waiting on, each with a button that passes its id to
 * reviewNodeApproval. Nothing is answered here. The caller draws it only when there is at least
 * one approval, as the heading would otherwise stand alone.
 */
import type { NodeApproval } from '@ruvo/client/account/account-types';
import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { textsLayout } from '#/design/surfaces/Row';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { reviewNodeApproval } from '#/state/lifecycle/node-approvals';

/** What the computer wants to do and still waits for. */
export const WaitingActions = ({ approvals }: { approvals: NodeApproval[] }) => (
  <View style={styles.box}>
    <Text role="heading" aria-level={3} style={styles.title}>
      Waiting for you
    </Text>
    {approvals.map(({ id, summary }) => {
      // Verbatim, because the computer's own words aren't a text to translate. The spoken label of
      // the button uses it too, which tells several Review buttons apart.
      const action = verbatim(shownCommand(summary));
      return (
        <View key={id} style={styles.action}>
          <Text numberOfLines={3} style={styles.summary}>
            {action}
          </Text>
          <Button
            kind="secondary"
            size="sm"
            title="Review"
            accessibilityLabel={speak('Review', action)}
            onPress={() => reviewNodeApproval(id)}
          />
        </View>
      );
    })}
  </View>
);

/**
 * In the action style the undefined flex must come after the spread, to undo any flex that
 * textsLayout brings.
 */
const styles = themed(() =>
  StyleSheet.create({
    box: {
      gap: space(2),
      padding: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.warnSoft,
    },
    title: { ...type.tiny, color: colors.warnText },
    action: { ...textsLayout, flex: undefined, rowGap: space(2) },
    summary: { ...type.ui, flexGrow: 1, flexShrink: 1, flexBasis: 160 },
  }),
);
