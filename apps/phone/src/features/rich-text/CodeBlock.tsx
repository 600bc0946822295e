/*
 * Shows code in a bordered box, under a head with its language, a switch for wrapping and a copy
 * button. One piece of state decides whether the code stands in a plain view, where long lines
 * break, or in SidewaysScroll, where they run on. All of it is laid out left to right, whatever
 * the direction of the text around it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CopyBtn } from '#/design/buttons/CopyBtn';
import { IconButton } from '#/design/buttons/IconButton';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, font, height, radius, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { SidewaysScroll } from './SidewaysScroll';
import { textWay, WayBox } from './Way';

interface CodeBlockProps {
  code: string;
  lang: string;
}

export function CodeBlock({ code, lang }: CodeBlockProps) {
  // Each block has its own choice, which is lost when the block is unmounted.
  const [wraps, setWraps] = useState(false);
  // A line break at the end would show as an empty line, so one is dropped; of two, one stays. The
  // copy button still gets the code unchanged.
  const body = (
    <Text selectable style={[styles.code, textWay('ltr')]}>
      {verbatim(code.replace(/\n$/, ''))}
    </Text>
  );
  return (
    <WayBox way="ltr">
      <View style={styles.block}>
        <View style={styles.head}>
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={[textWay('ltr'), styles.lang]}
          >
            {lang ? verbatim(lang) : 'code'}
          </Text>
          <IconButton
            icon={wraps ? 'reorder-four-outline' : 'return-down-back-outline'}
            label={wraps ? "Don't wrap lines" : 'Wrap lines'}
            active={wraps}
            size={height.sm}
            onPress={() => setWraps(!wraps)}
          />
          <CopyBtn text={code} label="Copy code" shownFor={1500} />
        </View>
        {wraps ? (
          <View style={styles.body}>{body}</View>
        ) : (
          <SidewaysScroll contentStyle={styles.body}>{body}</SidewaysScroll>
        )}
      </View>
    </WayBox>
  );
}

/**
 * Hiding the overflow clips the code to the rounded corners. In the body, paddingTop overrides the
 * general padding, as the head already gives room above.
 */
const styles = themed(() =>
  StyleSheet.create({
    block: {
      borderRadius: radius.md,
      borderWidth: borderW,
      borderColor: colors.hairline,
      backgroundColor: colors.codeBg,
      overflow: 'hidden',
    },
    head: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: height.md,
      paddingStart: space(3),
      paddingEnd: space(2),
    },
    lang: { flex: 1, fontSize: size.caption, lineHeight: 16, color: colors.textDim },
    body: { padding: space(3), paddingTop: 0 },
    code: {
      fontFamily: font.mono,
      fontSize: size.label,
      lineHeight: 20,
      color: colors.text,
    },
  }),
);
