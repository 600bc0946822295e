import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, font, height, radius, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { copyText } from '#/platform/clipboard';
import { SidewaysScroll } from './SidewaysScroll';
import { textWay, WayBox } from './Way';

interface CodeBlockProps {
  code: string;
  lang: string;
}

export function CodeBlock({ code, lang }: CodeBlockProps) {
  const [wraps, setWraps] = useState(false);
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
          <CopyButton code={code} />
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

const SHOWN_MS = 1500;

function CopyButton({ code }: { code: string }) {
  const [copied, setCopied] = useState(false);
  const copy = async () => {
    try {
      await copyText(code);
    } catch {
      return; // nothing was copied, and nothing says so
    }
    setCopied(true);
    setTimeout(() => setCopied(false), SHOWN_MS);
  };
  return (
    <Press
      onPress={copy}
      scale={0.92}
      hitSlop={hitSlopFor(height.sm)}
      accessibilityLabel={copied ? 'Copied' : 'Copy code'}
      style={styles.copy}
    >
      <Animated.View key={String(copied)} entering={fade(DURATION.fast)}>
        {copied ? (
          <Icon name="checkmark" size={16} color={colors.text} />
        ) : (
          <Icon name="copy-outline" size={16} color={colors.textDim} />
        )}
      </Animated.View>
    </Press>
  );
}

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
    copy: {
      width: height.sm,
      height: height.sm,
      borderRadius: radius.full,
      alignItems: 'center',
      justifyContent: 'center',
    },
    body: { padding: space(3), paddingTop: 0 },
    code: {
      fontFamily: font.mono,
      fontSize: size.label,
      lineHeight: 20,
      color: colors.text,
    },
  }),
);
