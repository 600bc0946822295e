import { type KnownTab, userCanDrive } from '@ruvo/client/remote-browser/tabs';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { colors, height, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { BrowserPane } from '#/features/remote-browser/pane/browser-pane';
import { useSecretInSight } from '#/state/secret-in-sight';
import { useSelected } from '#/state/useSelected';
import { AddressRow } from './AddressRow';
import type { ClickToType } from './click-to-type';
import { DoneButton } from './DoneButton';
import { HandOver } from './HandOver';
import { Page } from './Page';
import { TypingRow } from './TypingRow';

interface ViewportProps {
  pane: BrowserPane;
  tab: KnownTab;
  /** The page that its user was given: this one, or the one that has opened it. */
  handed: KnownTab | null;
  keys: ClickToType;
  /** There is only room for the page, and for what its user does in it. */
  bare: boolean;
}

/** The tab in front. */
export function Viewport({ pane, tab, handed, keys, bare }: ViewportProps) {
  const streaming = useSelected(pane.state, (state) => state.streaming);
  const inputs = pane.inputsOf(tab.id);
  const losses = useSelected(inputs.losses, (count) => count);
  const canDrive = userCanDrive(tab);

  const { field, page, typing } = keys;
  useEffect(() => {
    if (pane.state.getState().handed) void keys.goOn(inputs.inSight());
  }, [pane, keys, inputs]);
  const [text, setText] = useState('');
  const [lossesBefore, setLossesBefore] = useState(losses);
  // Nobody knows what stands in the page after a failure, or once the assistant was there: typing begins anew.
  if (losses !== lossesBefore || (!canDrive && text !== '')) {
    setLossesBefore(losses);
    setText('');
  }
  // A press may lead to another field of the page, which what was typed has nothing to do with.
  const beginAnew = useCallback(() => setText(''), []);
  useSecretInSight(text !== '' || handed !== null);
  return (
    <>
      {bare ? null : (
        <>
          <AddressRow tab={tab} streaming={streaming} />
          {handed ? <HandOver pane={pane} tab={handed} /> : null}
        </>
      )}
      <Page pane={pane} tab={tab} mouse={page} onPress={beginAnew} />
      {canDrive ? (
        <TypingRow ref={field} tabId={tab.id} inputs={inputs} text={text} onChange={setText} keys={typing}>
          {bare && handed ? <DoneButton pane={pane} tab={handed} /> : null}
        </TypingRow>
      ) : null}
      {/* The assistant comes and goes with each of its steps. Here that moves nothing. */}
      {tab.busy ? (
        <View style={styles.hint}>
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.hintText}>
            Ruvo is working here. You can take over when it pauses.
          </Text>
        </View>
      ) : null}
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    hint: { minHeight: height.lg, justifyContent: 'center' },
    hintText: { ...type.caption, color: colors.textDim, textAlign: 'center' },
  }),
);
