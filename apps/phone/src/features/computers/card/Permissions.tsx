/*
 * Lists a computer's reported permissions as rows with an icon, each also given to screen readers
 * as one sentence. Permissions turns the status into four labels with a yes or no, and Perm draws
 * them alike.
 */
import type { ComputerStatus } from '@ruvo/client/computers/computer';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { BesideLine } from '#/features/approvals/BesideLine';
import { tr, trf, trn } from '#/i18n/lookup';

/** What the assistant may do on a Mac, as that Mac reports it. */
export function Permissions({ status }: { status: ComputerStatus }) {
  // What the status leaves out counts as not granted: no apps, no asking, and the two permissions
  // below must be exactly true. An old or partial report therefore never shows more than was said.
  const { permissions, apps = 0, approval = false } = status;
  return (
    <View style={{ gap: space(1.5) }}>
      <Perm label="Accessibility" granted={permissions?.accessibility === true} />
      <Perm label="Screen Recording" granted={permissions?.screen_recording === true} />
      <Perm
        label={
          apps > 0 ? verbatim(trn(apps, 'one:{n} app allowed|other:{n} apps allowed')) : 'No apps allowed yet'
        }
        granted={apps > 0}
      />
      <Perm
        label={approval ? 'Asks before each action' : 'Asks before each action: off'}
        granted={approval}
        missing={colors.warning}
      />
    </View>
  );
}

interface PermProps {
  label: Words;
  granted: boolean;
  /** The colour where it isn't. */
  missing?: string;
}

/**
 * A missing permission is in the danger colour unless the caller says otherwise; the row about
 * asking first uses the warning colour.
 */
function Perm({ label, granted, missing = colors.danger }: PermProps) {
  // A plain string is still to be translated, while a verbatim label, such as the counted apps, is
  // finished and is taken as it is. Granted "Accessibility" is spoken as "Accessibility, allowed".
  const text = typeof label === 'string' ? tr(label) : label.verbatim;
  const state = trf(granted ? '{permission}, allowed' : '{permission}, not allowed', { permission: text });
  return (
    <View {...spokenAs(verbatim(state))} style={styles.perm}>
      <BesideLine>
        <Icon
          name={granted ? 'checkmark-circle' : 'alert-circle'}
          size={16}
          color={granted ? colors.success : missing}
        />
      </BesideLine>
      <Text style={styles.label}>{label}</Text>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    perm: { flexDirection: 'row', gap: space(2) },
    label: { ...type.small, flex: 1, color: colors.text },
  }),
);
