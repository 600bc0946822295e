/*
 * Shows a newly made token and the commands that carry it, masked until the user reveals them. One
 * isRevealed flag governs the token and all commands together, while copying takes the full
 * command whether or not it is masked. Closing takes two steps: the first button only swaps in a
 * warning, and onClose runs from the second. The copied mark is ended by a timer whose stop
 * function is kept in a ref, shared by copy and the unmount effect.
 */
import { commandRows, maskCommand, maskToken } from '@ruvo/client/stores/store-agents';
import { AGENT_LABELS, type AgentCreated } from '@ruvo/protocol/stores/store-records';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { easeLayout } from '#/design/motion/ease-layout';
import { breakable } from '#/design/text/breakable';
import { ErrorText } from '#/design/text/ErrorText';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import { copyText } from '#/platform/clipboard';
import { clock } from '#/platform/clock';
import { useSecretInSight } from '#/state/secret-in-sight';
import { SecretBox } from './SecretBox';

interface TokenRevealProps {
  created: AgentCreated;
  /**
   * Called only from the confirming button of the second step.
   */
  onClose: () => void;
}

/**
 * How long a row keeps its checkmark after a copy, in milliseconds.
 */
const COPIED_MS = 2500;

/** Shows a new agent's token, for the only time. */
export function TokenReveal({ created: { agent, token, commands }, onClose }: TokenRevealProps) {
  const [isRevealed, setRevealed] = useState(false);
  // Holds the id of the command row that was copied last, not its text, so one row at a time shows
  // the checkmark. Null means that no row does.
  const [copied, setCopied] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [isSecondStep, setSecondStep] = useState(false);
  // Starts as a function that does nothing, so copy and the unmount effect can call it without
  // asking whether a timer was ever set.
  const endMark = useRef(() => {});
  // The inner arrow reads the ref at unmount, so it stops the latest timer. Passing
  // endMark.current itself would fix on the empty function of the first render.
  useEffect(() => () => endMark.current(), []);
  // Holds for as long as the card is mounted, even while the token is masked, since one press
  // reveals it.
  useSecretInSight(true);

  async function copy(id: string, text: string) {
    try {
      await copyText(text);
    } catch {
      // Leaves before the mark is set, so a failed copy never shows a checkmark of its own.
      return setError("Couldn't copy. Reveal the text and copy it by hand.");
    }
    setError(null);
    setCopied(id);
    // The earlier timer has to end before the new one starts. Copy one row at 0 ms and another at
    // 1000 ms: without this the first timer would clear the second row's mark at 2500 ms, and with
    // it the mark stays until 3500 ms.
    endMark.current();
    endMark.current = clock.after(COPIED_MS, () => setCopied(null));
  }
  // easeLayout comes before the state change, because a layout animation has to be set up before
  // the render that it animates.
  const turnTo = (second: boolean) => {
    easeLayout();
    setSecondStep(second);
  };

  return (
    <Card style={styles.card}>
      <Live role="alert">
        <CardHead
          leading={<IconTile icon="key-outline" color={colors.warnText} />}
          title="Copy this now. It is shown once."
          lines={4}
        />
      </Live>
      <Text style={type.small}>
        {verbatim(
          trf(
            'This token lets {tool} act on {shop}. Anyone with it can use your store through Ruvo, so keep it private. You can revoke it any time.',
            { tool: AGENT_LABELS[agent.kind], shop: inOnePiece(breakable(agent.shop ?? '')) },
          ),
        )}
      </Text>
      <SecretBox text={isRevealed ? token : maskToken(token)} isRevealed={isRevealed} spoken="Token hidden" />
      <Button
        kind="ghost"
        size="sm"
        icon={isRevealed ? 'eye-off-outline' : 'eye-outline'}
        title={isRevealed ? 'Hide' : 'Reveal'}
        onPress={() => setRevealed(!isRevealed)}
        style={styles.start}
      />
      {commandRows(commands, agent.kind).map(({ id, label, text }) => (
        <View key={id} style={styles.command}>
          <Text style={type.small}>{label}</Text>
          <SecretBox
            text={isRevealed ? text : maskCommand(text, token)}
            isRevealed={isRevealed}
            numberOfLines={3}
          />
          <Button
            kind="secondary"
            size="sm"
            icon={copied === id ? 'checkmark' : 'copy-outline'}
            title={copied === id ? 'Copied' : 'Copy'}
            accessibilityLabel={speak(copied === id ? 'Copied' : 'Copy', label)}
            onPress={() => void copy(id, text)}
            style={styles.start}
          />
        </View>
      ))}
      <Live>{copied ? <Text style={type.small}>Copied to your clipboard.</Text> : null}</Live>
      <ErrorText>{error}</ErrorText>
      {isSecondStep ? (
        <>
          <Text style={type.small}>
            This token will be gone for good. If you have not saved it, revoke the connection and create a new
            one.
          </Text>
          <View style={styles.pair}>
            <Button kind="secondary" size="sm" title="Go back" onPress={() => turnTo(false)} />
            <Button size="sm" title="Yes, I saved it" onPress={onClose} />
          </View>
        </>
      ) : (
        <Button title="I have copied it" onPress={() => turnTo(true)} />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  start: { alignSelf: 'flex-start' },
  command: { gap: space(1.5) },
  pair: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space(2) },
});
