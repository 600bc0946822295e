import { StyleSheet } from 'react-native';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Live } from '#/design/text/Live';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { LongText } from '#/features/approvals/LongText';
import { tr, trf } from '#/i18n/lookup';

interface NewerProps {
  newer: string | null;
  /** What else is to be known before the text is saved. */
  note?: Words | null;
}

/** Stands under a field: what was saved elsewhere since its writer began is seen before it is replaced. */
export function Newer({ newer, note = null }: NewerProps) {
  const text =
    newer === null
      ? note && textOf(note)
      : trf('Changed elsewhere to: {text}', { text: newer.trim() || tr('None¦text') });
  return (
    // Without a place of its own while it is empty.
    <Live style={text ? styles.place : { position: 'absolute' }}>
      {text ? (
        <LongText lines={4} style={styles.text}>
          {text}
        </LongText>
      ) : null}
    </Live>
  );
}

/** Stands beside the button that saves a long form, whose fields may be out of sight. A long text scrolls. */
export const NewerInForm = (props: NewerProps) => (
  <ScrollView style={[styles.inForm, props.newer !== null && { marginTop: space(2) }]}>
    <Newer {...props} />
  </ScrollView>
);

const styles = themed(() =>
  StyleSheet.create({
    place: { marginBottom: space(3) },
    text: { ...type.small, color: colors.warnText },
    inForm: { flexGrow: 0, maxHeight: 120 },
  }),
);
