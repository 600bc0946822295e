/*
 * Picks the art for a service and centres it on a rounded tile. `artOf` tries the social providers
 * first, then the logos in several colours, then the marks in one colour; when all three fail, an
 * `IconTile` of the same size takes the place. The tile's background depends on the art's `plate`
 * and on the theme.
 */
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { IconName } from '#/design/icons/Icon';
import { IconTile, tileRadius } from '#/design/icons/IconTile';
import { colors, isDark } from '#/design/theme';
import { LogoArt, MarkArt } from './BrandArt';
import { brandLogo, brandMark } from './find-art';
import { SocialLogo, type SocialProvider } from './SocialLogo';

interface BrandTileProps {
  /** The service's id. */
  id?: string;
  /** The word under which the catalogue files its icon. */
  icon?: string;
  /** Shown when the service has no art. */
  fallback?: IconName;
  size?: number;
  style?: StyleProp<ViewStyle>;
}

/** An outside service's logo on a small tile. The service's name stands beside it, so it is silent. */
export function BrandTile({ id, icon, fallback, size = 32, style }: BrandTileProps) {
  const art = artOf(id, icon, size);
  // Without a `fallback`, `IconTile` uses its own default icon.
  if (!art) return <IconTile icon={fallback} size={size} style={style} />;
  const tile = {
    width: size,
    height: size,
    borderRadius: tileRadius(size),
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: art.plate && isDark ? colors.fill : colors.hover,
  } as const;
  // The test id holds the name under which the art was found, not the id passed in: 'gemini' gives
  // 'brand-googlegemini'.
  return (
    <View testID={`brand-${art.name}`} aria-hidden style={[tile, style]}>
      {art.drawing}
    </View>
  );
}

const PROVIDERS: ReadonlyMap<string, SocialProvider> = new Map([
  ['google', 'google'],
  ['microsoft', 'microsoft'],
]);

interface Art {
  name: string;
  drawing: ReactNode;
  plate?: 1;
}

/**
 * The order of the three lookups decides which art wins. In a tile of 32, `usual` is 18 and `wide`
 * is 27.
 */
function artOf(id: string | undefined, icon: string | undefined, size: number): Art | undefined {
  const usual = Math.round(size * 0.56);
  const wide = Math.round(size * 0.84);

  const provider = PROVIDERS.get(id ?? '') ?? PROVIDERS.get(icon ?? '');
  if (provider) return { name: provider, drawing: <SocialLogo provider={provider} size={usual} /> };

  const { name, logo } = brandLogo(id, icon) ?? {};
  if (name && logo) {
    // `full` goes before `wide` if a logo has both.
    const width = logo.full ? size : logo.wide ? wide : usual;
    return { name, drawing: <LogoArt logo={logo} width={width} />, plate: logo.plate };
  }

  const found = brandMark(id, icon);
  if (!found) return;
  return { name: found.name, drawing: <MarkArt mark={found.mark} size={found.mark.wide ? wide : usual} /> };
}
