import { router, usePathname } from 'expo-router';
import { View } from 'react-native';
import { FilterChip, FilterRow } from '#/design/FilterChip';
import { TITLE_MAX_SCALE } from '#/design/font-caps';
import { IconButton } from '#/design/IconButton';
import { Text } from '#/design/Text';
import { colors, isDark, space, type } from '#/design/theme';
import { verbatim } from '#/design/verbatim';
import { PAGES } from './pages';
import { change, useSettings } from './settings';

/** The gallery's head: where one is, and how everything is shown. */
export function Bar() {
  const { rtl, textScale, keyboard, language } = useSettings();
  const page = PAGES.get(usePathname().slice(1));
  return (
    <View style={{ paddingVertical: space(3), gap: space(3), backgroundColor: colors.bg }}>
      <View
        style={{ flexDirection: 'row', alignItems: 'center', paddingHorizontal: space(4), gap: space(2) }}
      >
        {page ? (
          <IconButton icon="grid-outline" label={verbatim('All pages')} onPress={() => router.push('/')} />
        ) : null}
        <Text
          role="heading"
          aria-level={1}
          numberOfLines={1}
          maxFontSizeMultiplier={TITLE_MAX_SCALE}
          style={[type.title3, { flexShrink: 1 }]}
        >
          {verbatim(page?.title ?? 'Gallery')}
        </Text>
      </View>
      <FilterRow>
        <FilterChip
          label={verbatim('Dark')}
          selected={isDark}
          onPress={() => change({ scheme: isDark ? 'light' : 'dark' })}
        />
        <FilterChip label={verbatim('Right to left')} selected={rtl} onPress={() => change({ rtl: !rtl })} />
        <FilterChip
          label={verbatim('Large text')}
          selected={textScale > 1}
          onPress={() => change({ textScale: textScale > 1 ? 1 : 2 })}
        />
        <FilterChip
          label={verbatim('Keyboard')}
          selected={keyboard > 0}
          onPress={() => change({ keyboard: keyboard ? 0 : 320 })}
        />
        <FilterChip
          label={verbatim('العربية')}
          selected={language === 'ar'}
          onPress={() => change({ language: language === 'ar' ? 'en' : 'ar' })}
        />
      </FilterRow>
    </View>
  );
}
