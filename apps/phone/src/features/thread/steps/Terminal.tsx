/*
 * Shows a command and what it printed in a dark box with a head, a scrolling middle and a footer.
 * The output is cleaned of its last line break first, then used both for the view and for the copy
 * button. Two pieces of state follow the scrolling part, and together they decide whether a fade
 * hints at more text below. The footer tells the exit code and the duration as far as they are
 * known.
 */
import type { TerminalOutput } from '@ruvo/client/transcript/tool-results';
import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CopyBtn } from '#/design/buttons/CopyBtn';
import { tint } from '#/design/color';
import { Glyph } from '#/design/icons/Glyph';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, font, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { WayBox } from '#/features/rich-text/Way';
import { durationText } from '#/i18n/duration-text';
import { Code } from './Code';

interface TerminalProps {
  cmd: string;
  /** Null until there is some. */
  out: TerminalOutput | null;
  /**
   * With nothing printed yet, this puts an ellipsis under the command.
   */
  running: boolean;
  ms: number | null;
}

/**
 * The scroller's greatest height and also the measure for `overflows`. The two must stay equal, or
 * the fade and the keyboard stop would come at the wrong length.
 */
const MAX_HEIGHT = 200;
const FADE = 28;
/**
 * Colours both the error output and an exit code other than 0.
 */
const ERROR = '#FF8A8F';

/**
 * Takes off one break at most, so "a\n\n" keeps its blank line as "a\n". The default covers output
 * that isn't there yet.
 */
const withoutLastBreak = (text = '') => text.replace(/\r?\n$/, '');

export function Terminal({ cmd, out, running, ms }: TerminalProps) {
  // Set from the content's height: 200 still fits, 201 doesn't. When true, the scroller can be
  // reached with the keyboard.
  const [overflows, setOverflows] = useState(false);
  // False at first, so that long output has its fade before anybody scrolls. The last 4 points
  // count as the bottom: with content of 500 in a box of 200, an offset of 296 is enough.
  const [atBottom, setAtBottom] = useState(false);
  const stdout = withoutLastBreak(out?.stdout);
  const stderr = withoutLastBreak(out?.stderr);
  // Goes to the clipboard after the command, with normal output before errors whatever order they
  // were printed in. The filter keeps an empty one from leaving a stray break.
  const printed = [stdout, stderr].filter(Boolean).join('\n');
  return (
    <View style={styles.terminal}>
      <View style={styles.head}>
        <Glyph name="terminal" size={14} color={colors.termDim} />
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[styles.title, Boolean(out?.cwd) && { fontFamily: font.mono }]}
        >
          {out?.cwd ? verbatim(out.cwd) : 'Terminal'}
        </Text>
        <CopyBtn text={`$ ${cmd}\n${printed}`} color={colors.termDim} done={colors.termText} />
      </View>
      <WayBox way="ltr">
        <ScrollView
          nestedScrollEnabled
          tabIndex={overflows ? 0 : undefined}
          showsVerticalScrollIndicator={false}
          scrollEventThrottle={32}
          onContentSizeChange={(_, height) => setOverflows(height > MAX_HEIGHT)}
          onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) =>
            setAtBottom(contentOffset.y + layoutMeasurement.height >= contentSize.height - 4)
          }
          style={styles.scroller}
          contentContainerStyle={styles.content}
        >
          <Code style={styles.text}>
            <Text style={{ color: colors.termDim }}>{verbatim('$ ')}</Text>
            <Text style={styles.command}>{verbatim(cmd)}</Text>
            {printed || running ? verbatim(`\n${printed ? stdout : '…'}`) : null}
            {stderr ? <Text style={{ color: ERROR }}>{verbatim(`\n${stderr}`)}</Text> : null}
          </Code>
        </ScrollView>
        {overflows && !atBottom ? (
          <LinearGradient colors={[tint(colors.term, 0), colors.term]} style={styles.fade} />
        ) : null}
      </WayBox>
      <Footer exitCode={out?.exitCode ?? null} ms={ms} />
    </View>
  );
}

/**
 * A row of facts under the output, which disappears with its border when there are none.
 */
function Footer({ exitCode, ms }: { exitCode: number | null; ms: number | null }) {
  // A duration of 0 counts as unknown.
  const took = ms !== null && ms > 0 ? durationText(ms) : null;
  // Compared with null because 0 is a real exit code, which has to be shown.
  if (exitCode === null && !took) return null;
  return (
    <View style={styles.footer}>
      {exitCode === null ? null : (
        <Text
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[styles.fact, exitCode !== 0 && { color: ERROR }]}
        >
          {verbatim(`exit ${exitCode}`)}
        </Text>
      )}
      {took ? (
        <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.fact}>
          {verbatim(took)}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * The fade lies over the last lines, so it lets touches through to the text beneath it.
 */
const styles = themed(() =>
  StyleSheet.create({
    terminal: {
      borderRadius: radius.lg,
      borderWidth: borderW,
      borderColor: colors.termLine,
      backgroundColor: colors.term,
      overflow: 'hidden',
    },
    head: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      paddingVertical: space(1.5),
      paddingStart: space(4),
      paddingEnd: space(2),
      borderBottomWidth: borderW,
      borderColor: colors.termLine,
    },
    title: { flex: 1, fontSize: size.caption, lineHeight: 18, color: colors.termDim },
    scroller: { maxHeight: MAX_HEIGHT },
    content: { paddingVertical: space(3), paddingHorizontal: space(4) },
    text: { color: colors.termText },
    command: { color: '#FFFFFF', fontWeight: weight.medium },
    fade: { position: 'absolute', bottom: 0, start: 0, end: 0, height: FADE, pointerEvents: 'none' },
    footer: {
      flexDirection: 'row',
      gap: space(3),
      paddingVertical: space(2),
      paddingHorizontal: space(4),
      borderTopWidth: borderW,
      borderColor: colors.termLine,
    },
    fact: { fontSize: size.caption, lineHeight: 16, color: colors.termDim, fontVariant: ['tabular-nums'] },
  }),
);
