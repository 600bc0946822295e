import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, type ButtonProps } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import type { Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';

/** The way out stands before the way on. */
export const PanelButtons = ({ children }: PropsWithChildren) => <View style={styles.row}>{children}</View>;

export const PanelButton = (props: ButtonProps) => <Button size="md" {...props} />;

export const CancelButton = (props: Pick<ButtonProps, 'onPress' | 'disabled'>) => (
  <PanelButton kind="ghost" title="Cancel" {...props} />
);

/** The next step is taken elsewhere. */
export const WaitingRow = ({ label, onCancel }: { label: Words; onCancel?: () => void }) => (
  <View style={[styles.row, styles.waiting]}>
    <View style={styles.pill}>
      <Pill tone="busy" label={label} />
    </View>
    {onCancel ? <CancelButton onPress={onCancel} /> : null}
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space(2),
  },
  waiting: { justifyContent: 'space-between' },
  pill: { flexShrink: 1 },
});
