/*
 * Puts one computer's card together from smaller parts and holds what they share. The state worked
 * out by controlState feeds the head and the sentence below it, so the two can't disagree. Stop,
 * remove and rename come from a single useComputerActions, whose busy value and message are drawn
 * here. The parts for controlling the computer appear only where hasControl says so, while
 * renaming and removing are offered for any computer.
 */
import type { NodeApproval } from '@ruvo/client/account/account-types';
import type { Computer } from '@ruvo/client/computers/computer';
import { canEmergencyStop, controlState, hasControl } from '@ruvo/client/computers/control-state';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { RenameSheet } from '#/design/overlays/RenameSheet';
import { Card, Separator } from '#/design/surfaces/Card';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { controlDetail } from '#/features/computers/computer-words';
import { trf } from '#/i18n/lookup';
import { failureText } from '#/state/connection/friendly';
import { ComputerHead } from './ComputerHead';
import { Permissions } from './Permissions';
import { TaskField } from './TaskField';
import { useComputerActions } from './useComputerActions';
import { WaitingActions } from './WaitingActions';

/**
 * Handed to the sheet as the most characters a name may have.
 */
const NAME_MAX = 80;

interface ComputerCardProps {
  computer: Computer;
  /** Why the assistant doesn't run there, where that is worth saying. */
  why: string | null;
  /** What it waits for. */
  approvals: NodeApproval[];
}

/** One of the user's computers: how it is, what the assistant may do on it, and the ways to stop that. */
export function ComputerCard({ computer, why, approvals }: ComputerCardProps) {
  const { name, computer_status: status } = computer;
  const state = controlState(computer);
  // The busy value names the action under way, so only the button it matches, stop or remove,
  // shows as working. Rename reports its failures in its own sheet, through the failureText given
  // there.
  const { busy, message, stop, remove, rename } = useComputerActions(computer);
  // Only whether the sheet is open; the name being typed isn't kept here.
  const [isRenaming, setRenaming] = useState(false);
  // Permissions need a reported status as well as control, but the task field needs control alone:
  // a computer that has sent no status still gets its stop button. That button is built here and
  // handed to TaskField for its place beside Send, and canEmergencyStop decides whether it works,
  // apart from whether a task can be run. The Live region stays mounted without a message, because
  // screen readers announce changes inside a region they already know.
  return (
    <Card style={styles.card}>
      <ComputerHead computer={computer} state={state} />
      <Text style={type.ui}>{verbatim(controlDetail(state))}</Text>
      {why ? <Text style={type.small}>{verbatim(why)}</Text> : null}
      {status && hasControl(computer) ? <Permissions status={status} /> : null}
      {hasControl(computer) ? (
        <>
          <Separator indented={false} />
          <TaskField
            computer={computer}
            stop={
              <Button
                kind="danger"
                size="md"
                icon="hand-left-outline"
                title="Emergency stop"
                accessibilityLabel={speak('Emergency stop', verbatim(name))}
                disabled={!canEmergencyStop(computer)}
                busy={busy === 'stop'}
                style={styles.stop}
                onPress={() => void stop()}
              />
            }
          />
        </>
      ) : null}
      {/* They come and go, and the stop above keeps its place. */}
      {approvals.length > 0 ? <WaitingActions approvals={approvals} /> : null}
      <Live style={!message && styles.silent}>
        {message ? <Text style={styles.message}>{verbatim(message)}</Text> : null}
      </Live>
      <View style={styles.foot}>
        <Button
          kind="ghost"
          size="sm"
          icon="pencil-outline"
          title="Rename"
          accessibilityLabel={verbatim(trf('Rename {name}', { name }))}
          onPress={() => setRenaming(true)}
        />
        <Button
          kind="ghost"
          size="sm"
          icon="trash-outline"
          title="Remove"
          accessibilityLabel={verbatim(trf('Remove {name}', { name }))}
          busy={busy === 'remove'}
          onPress={() => void remove()}
        />
      </View>
      <RenameSheet
        open={isRenaming}
        title="Rename device"
        label="Name"
        name={name}
        maxLength={NAME_MAX}
        autoCapitalize="words"
        onRename={rename}
        failureText={(error) => failureText(error, "Couldn't rename it. Try again.")}
        onClose={() => setRenaming(false)}
      />
    </Card>
  );
}

/**
 * An absolutely placed child takes no part in the flex layout, so the empty Live region doesn't
 * add a second gap above the foot. Once there is a message, the style is dropped and the text
 * takes its ordinary place.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    stop: { flexGrow: 1 },
    // Without a place of its own among the gaps.
    silent: { position: 'absolute' },
    message: { ...type.small, color: colors.text },
    foot: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space(2) },
  }),
);
