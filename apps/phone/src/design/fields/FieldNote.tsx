import { StyleSheet } from 'react-native';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, size } from '#/design/theme';
import { themed } from '#/design/themed';

interface FieldNoteProps {
  id?: string;
  /** Stands in place of the help, and is spoken when it appears. */
  error?: Words | null;
  help?: Words;
}

/** The small text under a field. */
export const FieldNote = ({ id, error, help }: FieldNoteProps) => (
  <>
    <Live>
      {error ? (
        <Text id={id} style={[styles.note, { color: colors.dangerText }]}>
          {error}
        </Text>
      ) : null}
    </Live>
    {help && !error ? (
      <Text id={id} style={styles.note}>
        {help}
      </Text>
    ) : null}
  </>
);

const styles = themed(() =>
  StyleSheet.create({
    note: { fontSize: size.label, lineHeight: 18, color: colors.textDim, marginTop: 6 },
  }),
);
