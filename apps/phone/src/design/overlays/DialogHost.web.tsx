// Browsers have no dialogs worth showing, so the app draws its own, above everything else that is open.
import { useEffect, useState } from 'react';
import { Modal, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { Button } from '#/design/buttons/Button';
import { comeOver, isSamePlace } from '#/design/buttons/second-press';
import { useKeepScreens } from '#/design/keep-screens';
import { fade, rise } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { styles as kit } from '#/design/styles';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { fitsLines } from '#/design/text/text-width';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { PAUSE_MS } from '#/design/unread';
import { clock } from '#/platform/clock';
import type { Dialog } from './dialog';
import { useBack } from './useBack';

/**
 * A question in the queue together with the function that settles its promise. It is told from
 * others by identity, so two dialogs with the same texts stay two questions.
 */
interface Asked extends Dialog {
  answer: (button: number | undefined) => void;
}

/**
 * The questions in the order they were asked; the host draws the first. The store lives outside
 * React, so `present` needs no hook, and a question asked before the host is mounted waits here
 * for it.
 */
const waiting = createStore<{ dialogs: Asked[] }>(() => ({ dialogs: [] }));

/** Returns the index of the pressed button, or nothing when the dialog was dismissed. */
export const present = (dialog: Dialog, until?: AbortSignal) =>
  new Promise<number | undefined>((resolve) => {
    const asked: Asked = {
      ...dialog,
      // Press, dismissal and abort all end here. A second call, such as an abort after a press,
      // finds nothing left to remove and a promise that is already settled, so the first answer
      // stands.
      answer: (button) => {
        waiting.setState(({ dialogs }) => ({ dialogs: dialogs.filter((other) => other !== asked) }));
        resolve(button);
      },
    };
    // Added at the end: a later question never replaces the one being read.
    waiting.setState(({ dialogs }) => ({ dialogs: [...dialogs, asked] }));
    until?.addEventListener('abort', () => asked.answer(undefined));
  });

/**
 * Each answer puts a new array into the store and leaves the old one as it was, so this loop still
 * reaches every dialog that was waiting when it began.
 */
function dismissAll() {
  for (const { answer } of waiting.getState().dialogs) answer(undefined);
}

const CARD_WIDTH = 340;

/** Two buttons stand side by side while neither's title needs more than two lines there. */
function useSideBySide(buttons: Dialog['buttons'] = []) {
  // The font size is capped as the heading's is, so the widths below are measured for enlarged
  // text too.
  const fontSize = size.read * useFontScale(CHROME_MAX_SCALE);
  const card = Math.min(useWindowDimensions().width - 2 * space(6), CARD_WIDTH);
  // What one title gets: the card without its padding and the gap between the buttons, halved,
  // less the button's own padding on both sides.
  const room = (card - 2 * space(5) - space(2)) / 2 - 2 * kit.btn.paddingHorizontal;
  return buttons.length === 2 && buttons.every(({ text }) => fitsLines(text, fontSize, room, 2));
}

/** Whoever hammers what has opened a question would answer it unread: it takes an answer once they have paused. */
function useIsRead(asked: Asked | undefined) {
  // Holds the dialog that was read, not a plain yes. When the next one moves up, the comparison at
  // the end is false in that very render, with no moment in which the old answer would still
  // count.
  const [read, setRead] = useState<Asked>();
  useEffect(() => {
    if (!asked) return;
    const pause = new AbortController();
    let cancel = () => {};
    // Starts the pause from the beginning. A press halfway through it therefore makes the whole
    // wait one and a half times PAUSE_MS.
    function wait() {
      cancel();
      cancel = clock.after(PAUSE_MS, () => {
        pause.abort();
        setRead(asked);
      });
    }
    wait();
    // Listens on the window and in the capture phase, so a press is noticed although the buttons
    // ignore pointers meanwhile, and before an element could stop the event.
    const hammers = (event: PointerEvent) => isSamePlace(event) && wait();
    addEventListener('pointerdown', hammers, { capture: true, signal: pause.signal });
    // A dialog that goes during its pause takes timer and listener with it; otherwise the timer
    // would later mark a question as read that is no longer shown.
    return () => {
      pause.abort();
      cancel();
    };
  }, [asked]);
  return read === asked;
}

/**
 * Every style a dialog's button can have needs an entry here, as the lookup has no fallback.
 */
const BUTTON_KINDS = { default: 'primary', cancel: 'secondary', destructive: 'danger' } as const;

/** Shows the waiting dialogs one after the other. Belongs once above all screens. */
export function DialogHost() {
  // Answering the first lets the next move up. `asked` is then another object, which starts the
  // effects below afresh for it.
  const asked = useStore(waiting).dialogs[0];
  useKeepScreens(asked !== undefined);
  useBack(() => asked?.answer(undefined), asked !== undefined);
  useEffect(() => (asked ? comeOver() : undefined), [asked]);
  // One that can't be drawn takes the host with it, and nobody must wait for its answer.
  useEffect(() => dismissAll, []);
  const isRead = useIsRead(asked);
  const isSideBySide = useSideBySide(asked?.buttons);
  // Stands after all the hooks, since React needs them called in the same order in each render,
  // with or without a question.
  if (!asked) return null;
  const { title, message, buttons, answer } = asked;
  return (
    <Modal transparent aria-label={title} onRequestClose={() => answer(undefined)}>
      <Animated.View entering={fade(DURATION.fast)} style={styles.layer}>
        <Animated.View entering={rise()} style={styles.card}>
          <Text
            role="heading"
            aria-level={2}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={[type.heading, styles.centred]}
          >
            {verbatim(title)}
          </Text>
          {message ? (
            <ScrollView style={styles.message}>
              <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={[type.small, styles.centred]}>
                {verbatim(message)}
              </Text>
            </ScrollView>
          ) : null}
          <View
            style={[styles.buttons, isSideBySide && styles.sideBySide, !isRead && { pointerEvents: 'none' }]}
          >
            {buttons.map(({ text, style }, index) => (
              <Button
                key={text}
                title={verbatim(text)}
                kind={BUTTON_KINDS[style]}
                onPress={() => answer(index)}
                style={isSideBySide && { flex: 1 }}
              />
            ))}
          </View>
        </Animated.View>
      </Animated.View>
    </Modal>
  );
}

/**
 * The layer's padding, the card's padding and the gap between buttons are also reckoned with in
 * `useSideBySide`. Change them in both places, or titles will be measured for a width they don't
 * get.
 */
const styles = themed(() =>
  StyleSheet.create({
    layer: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      padding: space(6),
      backgroundColor: colors.scrim,
    },
    card: {
      width: '100%',
      maxWidth: CARD_WIDTH,
      maxHeight: '100%',
      padding: space(5),
      gap: space(2),
      borderRadius: radius.xl,
      backgroundColor: colors.float,
      ...depth.e3,
    },
    centred: { textAlign: 'center' },
    // Whatever it quotes, the buttons stay in sight.
    message: { flexGrow: 0, flexShrink: 1 },
    buttons: { gap: space(2), marginTop: space(3) },
    sideBySide: { flexDirection: 'row' },
  }),
);
