/*
 * Builds the header of a learning screen on the shared header bar: a button for leaving on the
 * left, a title or a progress bar in the middle, and whatever the caller gives on the right. A
 * press goes to the caller's onBack or, without one, to goBack with the fallback route. Whether
 * the screen is closed or left changes just the icon and the spoken label, not where the press
 * leads.
 */
import type { Href } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { goBack } from '#/design/headers/go-back';
import { HeaderBar, HeaderTitle } from '#/design/headers/HeaderBar';
import { HeaderButton } from '#/design/headers/HeaderButton';
import { Icon } from '#/design/icons/Icon';
import { ProgressBar } from '#/design/status/ProgressBar';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { layoutIsRtl } from '#/platform/locale';

interface LearnHeaderProps {
  title: Words;
  subtitle?: Words;
  right?: ReactNode;
  /** From 0 to 1. It stands in place of the title, so the page below needs a heading of its own. */
  progress?: number;
  /** The screen came up over another one: it is closed, not left. */
  close?: boolean;
  /** Where leaving leads when nothing lies below. */
  fallback?: Href;
  /** In place of leaving. */
  onBack?: () => void;
}

/**
 * A caller that passes its own onBack takes over the whole press, and fallback then has no effect.
 */
export function LearnHeader({
  title,
  subtitle,
  right,
  progress,
  close = false,
  fallback = '/',
  onBack = () => goBack(fallback),
}: LearnHeaderProps) {
  // The arrow points to where reading starts, so it turns round in right-to-left layouts.
  const back = layoutIsRtl() ? 'chevron-forward' : 'chevron-back';
  // Progress is compared with undefined and not tested for truth, so 0 shows an empty bar instead
  // of the title. While it is given, neither title nor subtitle is drawn.
  return (
    <HeaderBar
      scrolled
      right={right}
      left={
        <HeaderButton accessibilityLabel={close ? 'Close' : 'Back'} onPress={onBack}>
          <Icon name={close ? 'close' : back} size={24} color={colors.text} />
        </HeaderButton>
      }
      titleNode={
        progress !== undefined ? (
          <View style={styles.progress}>
            <ProgressBar share={progress} height={3} label="Progress" />
          </View>
        ) : (
          <View style={styles.titles}>
            <HeaderTitle>{title}</HeaderTitle>
            {subtitle ? (
              <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.subtitle}>
                {subtitle}
              </Text>
            ) : null}
          </View>
        )
      }
    />
  );
}

const styles = themed(() =>
  StyleSheet.create({
    progress: { width: '100%', flexDirection: 'row' },
    titles: { alignItems: 'center', maxWidth: '100%' },
    subtitle: { ...type.small, textAlign: 'center' },
  }),
);
