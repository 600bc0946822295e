/*
 * Draws the gallery's title bar and a row of chips that change its settings. The title comes from
 * the page at the current path, and each chip shows a value and passes its opposite to
 * changeSettings. The bar keeps no state of its own: what a press changes comes back through
 * useSettings, or through the theme in the case of the dark chip.
 */
import { router, usePathname } from 'expo-router';
import { View } from 'react-native';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { IconButton } from '#/design/buttons/IconButton';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, isDark, space, type } from '#/design/theme';
import { PAGES } from './pages';
import { changeSettings, useSettings } from './settings';

/** The bar above every page: its title, and the switches for how everything is shown. */
export function Bar() {
  // Two of these are numbers used as switches: textScale goes between 1 and 2 and counts as on
  // above 1, while keyboard goes between 0 and 320 and counts as on above 0.
  const { rtl, textScale, keyboard, language } = useSettings();
  // The path starts with a slash and the keys of PAGES don't, so "/cards" is looked up as "cards".
  // Without a match the title is "Gallery" and the button to all pages is left out.
  const page = PAGES.get(usePathname().slice(1));
  return (
    <View style={{ paddingVertical: space(3), gap: space(3), backgroundColor: colors.bg }}>
      <View
        style={{ flexDirection: 'row', alignItems: 'center', paddingHorizontal: space(4), gap: space(2) }}
      >
        {page ? (
          <IconButton
            icon="grid-outline"
            label={verbatim('All pages')}
            onPress={() => router.navigate('/')}
          />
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
          onPress={() => changeSettings({ scheme: isDark ? 'light' : 'dark' })}
        />
        <FilterChip
          label={verbatim('Right to left')}
          selected={rtl}
          onPress={() => changeSettings({ rtl: !rtl })}
        />
        <FilterChip
          label={verbatim('Large text')}
          selected={textScale > 1}
          onPress={() => changeSettings({ textScale: textScale > 1 ? 1 : 2 })}
        />
        <FilterChip
          label={verbatim('Keyboard')}
          selected={keyboard > 0}
          onPress={() => changeSettings({ keyboard: keyboard ? 0 : 320 })}
        />
        <FilterChip
          label={verbatim('العربية')}
          selected={language === 'ar'}
          onPress={() => changeSettings({ language: language === 'ar' ? 'en' : 'ar' })}
        />
      </FilterRow>
    </View>
  );
}
