/*
 * Lays out the buttons at the end of a card, with an optional text before them, and wraps where
 * the row is too narrow.
 */
import { Children, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface CardActionsProps extends PropsWithChildren {
  /** Stands before the buttons, or above them where there is too little room. */
  about?: string;
}

/** The buttons at the end of a card. */
export function CardActions({ about, children }: CardActionsProps) {
  // Drops null, undefined and booleans, so callers can write each button as a condition and the
  // length counts only those that are really there.
  const buttons = Children.toArray(children);
  // With neither text nor buttons no view is made, which would otherwise take up a gap in the
  // card.
  if (!about && buttons.length === 0) return null;
  return (
    <View style={styles.line}>
      {about ? <Text style={styles.about}>{verbatim(about)}</Text> : null}
      <View style={styles.buttons}>{buttons}</View>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
    about: { ...type.small, flexGrow: 1, flexShrink: 1, flexBasis: 100 },
    buttons: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'flex-end',
      gap: space(2),
      flexShrink: 1,
      marginStart: 'auto',
    },
  }),
);
