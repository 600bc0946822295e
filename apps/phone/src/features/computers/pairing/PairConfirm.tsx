/*
 * Draws the page on which someone decides whether a device may join the account. What the device
 * says of itself goes through `pairFacts` before it is shown, while the code appears as it was
 * looked up. The page keeps no state: its buttons hand the code to `connect` and `decline` of
 * `usePairing`, and `busy` and `hint` come back from there as props. A successful connection
 * changes the view in that hook, which takes this page away.
 */
import type { PairInfo } from '@ruvo/client/computers/pair-facts';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { Card } from '#/design/surfaces/Card';
import { ScrollView } from '#/design/surfaces/scrolling';
import { announce } from '#/design/text/announce';
import { CHROME_MAX_SCALE, TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { trf } from '#/i18n/lookup';
import { PAIR_WARNING, pairFacts, pairSentence } from './pair-words';
import type { Pairing } from './usePairing';

/**
 * `code` and `info` come from the same confirm view, so the code on the page is the one whose
 * details were fetched.
 */
interface PairConfirmProps extends Pick<Pairing, 'hint' | 'busy' | 'connect' | 'decline'> {
  code: string;
  info: PairInfo;
}

/** Shows what wants into the account. Its owner compares the code with the one on that screen. */
export function PairConfirm({ code, info, hint, busy, connect, decline }: PairConfirmProps) {
  const { top, bottom } = useSafeAreaInsets();
  // Only for display. `connect` gets the raw `info.name` instead, which `pairConfirmPrompt` strips
  // of hidden characters and cuts to 40 for the phone's own question.
  const facts = pairFacts(info);
  // `os` and `from` may be empty, and their lines are then left out.
  const { name, os, from } = facts;
  // An effect event reads the current name and system without making them dependencies of the
  // effect.
  const say = useEffectEvent(() => announce(speak(verbatim(name), verbatim(os))));
  // Runs once per mount, so a change of `busy` or `hint` doesn't read the device out again. A code
  // from a new link passes through the scan view first, which mounts this page afresh and
  // announces the new device.
  useEffect(() => {
    say();
  }, []);
  // "Not now" is locked only while `busy` is set without a hint. `connect` clears the hint and
  // sets `busy`, so nobody can decline in the middle of an approval. If `tell` then brings a hint
  // while the answer is still awaited, the button opens again and its user can leave. After a
  // failure `busy` is false and both buttons work.
  return (
    <ScrollView
      style={{ backgroundColor: colors.bg }}
      contentContainerStyle={[styles.page, { paddingTop: top + space(6), paddingBottom: bottom + space(6) }]}
    >
      <IconTile icon="laptop-outline" size={56} />
      <View style={styles.device}>
        <Text role="heading" aria-level={1} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.name}>
          {verbatim(name)}
        </Text>
        {os ? <Text style={styles.os}>{verbatim(os)}</Text> : null}
      </View>
      <Text style={styles.dim}>{verbatim(pairSentence(facts))}</Text>
      <Card style={styles.card}>
        <Text style={styles.small}>Code on that computer</Text>
        <Text selectable maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.code}>
          {verbatim(code)}
        </Text>
      </Card>
      <Text style={styles.warning}>{PAIR_WARNING}</Text>
      {from ? <Text style={styles.small}>{verbatim(trf('Requested from {from}', { from }))}</Text> : null}
      <View style={styles.ways}>
        <Live>{hint ? <Text style={styles.hint}>{hint}</Text> : null}</Live>
        <AnswerRow style={styles.answers}>
          {(press) => (
            <>
              <Button
                icon="link-outline"
                title="Connect"
                busy={busy}
                onPress={() => press(() => void connect(code, info.name))}
              />
              <Button
                kind="ghost"
                title="Not now"
                disabled={busy && !hint}
                onPress={() => press(() => decline(code))}
              />
            </>
          )}
        </AnswerRow>
      </View>
    </ScrollView>
  );
}

const styles = themed(() => {
  // Full width lets a long name wrap, and 400 keeps lines short on a wide screen. `as const` keeps
  // `textAlign` the literal 'center', where a plain string would not fit the style's type.
  const centred = { width: '100%', maxWidth: 400, textAlign: 'center' } as const;
  // Later keys win, so `centred` and the colours have to follow the spread of `type`.
  return StyleSheet.create({
    page: {
      flexGrow: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: space(4),
      paddingHorizontal: space(6),
    },
    device: { width: '100%', alignItems: 'center', gap: space(1) },
    name: { ...type.title2, ...centred },
    os: { ...type.body, ...centred },
    dim: { ...type.body, ...centred, color: colors.textDim },
    card: { width: '100%', maxWidth: 320, alignItems: 'center', gap: space(1) },
    code: {
      fontFamily: font.mono,
      fontSize: size.h2,
      lineHeight: 34,
      letterSpacing: 3,
      textAlign: 'center',
      color: colors.text,
    },
    warning: { ...type.ui, ...centred, fontWeight: weight.semibold },
    small: { ...type.small, ...centred },
    ways: { width: '100%', maxWidth: 320, gap: space(2) },
    answers: { flexDirection: 'column', flexWrap: 'nowrap' },
    hint: { ...type.small, textAlign: 'center', color: colors.dangerText, paddingBottom: space(1) },
  });
});
