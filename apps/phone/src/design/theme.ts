// The design tokens. A switch between light and dark overwrites the colour records in place, so read them while drawing
// or in `themed`, and never keep a colour.
import { Appearance, Platform, StyleSheet, type TextStyle } from 'react-native';
import { tint } from './color';
import { PALETTE } from './palette';

/**
 * Runs once, while the module loads, so that the records below are built in the right scheme
 * straight away. Anything but 'dark' counts as light: another value, no value or a failed call.
 */
function systemIsDark() {
  try {
    return Appearance.getColorScheme() === 'dark';
  } catch {
    return false;
  }
}

/** The scheme in force. */
export let isDark = systemIsDark();

/** Grows with every switch. */
export let themeVersion = 0;

/**
 * One step is 4 points, so `space(4)` is 16.
 */
export const space = (steps: number) => steps * 4;

export const radius = {
  xs: 8,
  sm: 10,
  md: 12,
  field: 14,
  lg: 20,
  xl: 24,
  xxl: 28,
  composer: 28,
  sheet: 28,
  full: 999,
  bubble: 24,
  tail: 8,
  pill: 999,
} as const;

export const height = { sm: 28, chip: 32, md: 36, lg: 44, row: 52 } as const;

export const size = { caption: 12, label: 13, ui: 14, read: 15, input: 16, h3: 20, h2: 24, h1: 28 } as const;

export const weight = { regular: '400', medium: '500', semibold: '600', bold: '700' } as const;

export const font = {
  text: undefined,
  display: undefined,
  // iOS doesn't know the generic names "monospace" and "serif".
  mono: Platform.select({ ios: 'ui-monospace', default: 'monospace' }),
  math: Platform.select({ ios: 'ui-serif', default: 'serif' }),
} as const;

/**
 * Where a hairline is a third of a point this gives 0.5; the edges in `depth` use the bare
 * hairline and can be thinner.
 */
export const borderW = Math.max(StyleSheet.hairlineWidth, 0.5);

/**
 * Returns the same keys for both schemes. That matters because `applyScheme` copies the result
 * over the old record and removes nothing: a key that only one scheme had would keep its value
 * after a switch.
 */
function buildColors(dark: boolean) {
  const palette = dark ? PALETTE.dark : PALETTE.light;
  const base = dark ? '#FFFFFF' : '#0B0B10';
  const scrim = dark ? 'rgba(0,0,0,0.6)' : 'rgba(11,11,16,0.28)';
  // Fills both `irisSoft` and `accentSoft`. In the dark 0.15 becomes the alpha byte 26, which is
  // 38 / 255.
  const irisSoft = tint(palette.iris, dark ? 0.15 : 0.1);
  return {
    ink: palette.ink,
    inkFg: palette.inkFg,
    fill: palette.fill,
    fillFg: palette.fillFg,
    bubble: palette.bubble,
    bubbleFg: palette.bubbleFg,
    paper: palette.paper,
    mist: palette.mist,
    cloud: palette.cloud,
    line: palette.line,
    iris: palette.iris,
    irisSoft,
    canvas: palette.canvas,
    bg: palette.canvas,
    bgRaised: palette.cloud,
    surface: dark ? palette.mist : '#FFFFFF',
    surface2: dark ? palette.cloud : palette.mist,
    surface3: dark ? '#1C1C23' : '#EBEBF0',
    float: dark ? '#1C1C23' : '#FFFFFF',
    border: palette.line,
    borderStrong: dark ? '#363640' : '#D2D2D7',
    hairline: tint(base, dark ? 0.1 : 0.08),
    hover: tint(base, dark ? 0.07 : 0.05),
    pressed: tint(base, dark ? 0.12 : 0.09),
    scrim,
    overlay: scrim,
    text: palette.ink,
    textDim: palette.muted,
    textFaint: palette.faint,
    /** Dim text on `hover`, wherever that lies. */
    textOnHover: dark ? palette.muted : '#66666B',
    placeholder: dark ? '#76767F' : '#86868B',
    accent: palette.iris,
    accentStrong: palette.accentStrong,
    accentText: palette.accentText,
    accentSoft: irisSoft,
    success: palette.success,
    successText: palette.successText,
    successSoft: tint(palette.success, dark ? 0.14 : 0.12),
    warning: palette.warn,
    warnText: palette.warnText,
    warnSoft: tint(palette.warn, 0.14),
    danger: palette.danger,
    dangerSoft: tint(palette.danger, dark ? 0.14 : 0.1),
    dangerText: palette.dangerText,
    dangerStrong: palette.dangerStrong,
    info: '#5EC8FF',
    amber: palette.warn,
    term: '#0B0B10',
    termLine: '#24242C',
    termText: '#E6E6EB',
    termDim: '#8A8A96',
    codeBg: dark ? '#0F0F13' : '#F5F5F7',
    prism: ['#8B7CFF', '#5EC8FF', '#5FE3B0', '#FFB38A'],
    go: palette.go,
    goDown: '#0B6239',
    irisLine: tint(palette.iris, 0.3),
    raiseLine: dark ? '#363640' : '#D2D2D7',
  };
}

export type Colors = ReturnType<typeof buildColors>;
/**
 * `Readonly` keeps users from assigning to it, while `applyScheme` still writes through
 * `Object.assign`. The object itself is never replaced, so an import of it stays current.
 */
export const colors: Readonly<Colors> = buildColors(isDark);

interface Elevation {
  shadowColor: string;
  shadowOpacity: number;
  shadowRadius: number;
  shadowOffset: { width: number; height: number };
  elevation: number;
}

function buildElevations(dark: boolean) {
  // The shadow falls straight down by half its radius: a radius of 16 gives an offset of 8.
  const cast = (opacity: number, radius: number, elevation: number, color = '#0B0B10'): Elevation => ({
    shadowColor: color,
    shadowOpacity: opacity,
    shadowRadius: radius,
    shadowOffset: { width: 0, height: radius / 2 },
    elevation,
  });
  // In the dark a resting card casts nothing, and its border alone sets it off. The zeros are
  // still written out, because they have to overwrite the light values of `raise`.
  if (dark) return { e1: cast(0, 12, 0), e2: cast(0.6, 16, 6, '#000000'), e3: cast(0.7, 32, 16, '#000000') };
  return { e1: cast(0.07, 12, 2), e2: cast(0.14, 16, 6), e3: cast(0.22, 32, 16) };
}

function buildDepth(dark: boolean) {
  const { e1, e2, e3 } = buildElevations(dark);
  // `lightAlpha` counts in light only; in the dark the three edges are the same white at 0.1.
  const edge = (lightAlpha: number) => ({
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: dark ? tint('#FFFFFF', 0.1) : tint('#0B0B10', lightAlpha),
  });
  // The three entries are new objects after each switch, so look up `depth.e1` while drawing
  // rather than keeping it.
  return { e1: { ...edge(0.07), ...e1 }, e2: { ...edge(0.1), ...e2 }, e3: { ...edge(0.1), ...e3 } };
}

/** A border and a shadow, from a resting card (`e1`) to a sheet (`e3`). */
export const depth: Readonly<ReturnType<typeof buildDepth>> = buildDepth(isDark);

/** The shadow of `depth.e1`, without its border. */
export const raise: Readonly<Elevation> = buildElevations(isDark).e1;

/** The shadow of `depth.e2`, without its border. */
export const shadow: { readonly float: Elevation } = { float: buildElevations(isDark).e2 };

function buildType() {
  const { text, textDim, textFaint } = colors;
  // Base of the three other title styles, which override only what differs; `hero` is a plain
  // copy.
  const title = {
    fontSize: size.h1,
    lineHeight: 34,
    fontWeight: weight.bold,
    letterSpacing: -0.6,
    color: text,
  };
  return {
    title,
    title2: { ...title, fontSize: size.h2, lineHeight: 30, letterSpacing: -0.5 },
    title3: { ...title, fontSize: size.h3, lineHeight: 26, fontWeight: weight.semibold, letterSpacing: -0.4 },
    hero: { ...title },
    heading: {
      fontSize: size.input,
      lineHeight: 22,
      fontWeight: weight.semibold,
      letterSpacing: -0.2,
      color: text,
    },
    reading: { fontSize: size.input, lineHeight: 24, color: text },
    body: { fontSize: size.read, lineHeight: 22, color: text },
    ui: { fontSize: size.ui, lineHeight: 20, color: text },
    small: { fontSize: size.label, lineHeight: 18, color: textDim },
    caption: { fontSize: size.caption, lineHeight: 16, color: textFaint },
    tiny: { fontSize: size.caption, lineHeight: 16, fontWeight: weight.semibold, color: textDim },
    mono: { fontSize: size.label, color: text, fontFamily: font.mono },
  } satisfies Record<string, TextStyle>;
}

export const type: Readonly<ReturnType<typeof buildType>> = buildType();

/** Switches every token to the scheme; false when it was in force already. The caller then redraws the screens. */
export function applyScheme(dark: boolean) {
  // Without a change nothing is touched: `themeVersion` stays, `themed` sheets keep what they
  // built and `useAppearance` rebuilds no screens.
  if (dark === isDark) return false;
  // An exported `let` is a live binding, so importers see the new value at their next read.
  isDark = dark;
  const elevations = buildElevations(dark);
  Object.assign(colors, buildColors(dark));
  Object.assign(depth, buildDepth(dark));
  Object.assign(raise, elevations.e1);
  Object.assign(shadow, { float: elevations.e2 });
  // Has to follow the colours: `buildType` reads `colors`, and run any earlier it would give the
  // texts the old scheme's ink.
  Object.assign(type, buildType());
  // Tells each `themed` sheet to build again when it is next read.
  themeVersion += 1;
  return true;
}
