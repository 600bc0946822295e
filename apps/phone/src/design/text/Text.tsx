import { createElement, type ReactNode } from 'react';
import { Text as PlatformText, type TextProps as PlatformTextProps, StyleSheet } from 'react-native';
import { currentLocale } from '#/i18n/lookup';
import { directionOf } from './direction';
import { useScaledText } from './font-scale';
import { SpeaksUp, useRegion } from './Live';
import { PageHeading } from './PageHeading';
import { centredBase, textBase } from './text-base';
import { isVerbatim, langOf, textOf, type Verbatim, type Words } from './verbatim';

type Child = ReactNode | Verbatim;

export interface TextProps
  extends Omit<PlatformTextProps, 'children' | 'accessibilityLabel' | 'aria-label' | 'aria-live'> {
  children?: Child | readonly Child[];
  'aria-label'?: Words;
  /** Of a heading: 1 names the whole page. */
  'aria-level'?: number;
  /** What it changes to is spoken. What appears as a whole belongs into a `Live`. */
  'aria-live'?: 'polite' | 'assertive';
}

/** As in an iPhone's own labels: no last word stands alone, and Korean breaks between words. */
const BREAKS = { lineBreakStrategyIOS: 'standard' } as const;
/** The same on Android, with lines of like length. */
const EVEN_LINES = { textBreakStrategy: 'balanced' } as const;

/** Their letters need the room that they were drawn with: titles set them no closer. */
const ROOMY = new Set(['ar', 'fa', 'he', 'hi', 'ja', 'ko', 'th', 'zh-CN', 'zh-TW']);

function trNode(child: Child | readonly Child[]): ReactNode {
  if (typeof child === 'string' || isVerbatim(child)) return textOf(child);
  if (Array.isArray(child)) return child.map(trNode);
  return child as ReactNode;
}

const textIn = (pieces: ReactNode[]) => pieces.filter((piece) => typeof piece === 'string').join('');

/** Text that translates itself. Hand over `verbatim(text)` for words that aren't the interface's own. */
export function Text({ children, 'aria-label': label, 'aria-live': live, style, ...rest }: TextProps) {
  const region = useRegion(rest.role, live);
  // Somebody's words that can be selected are there to be read, and are set the way they run. A label keeps its place in
  // the layout.
  const direction = rest.selectable && isVerbatim(children) ? directionOf(children.verbatim) : undefined;
  const { textAlign, letterSpacing = 0 } = StyleSheet.flatten(style) ?? {};
  const isCentred = textAlign === 'center';
  const props = {
    ...BREAKS,
    ...(isCentred && EVEN_LINES),
    ...rest,
    // React Native knows this by two names, and only by this one from texts.
    accessibilityLiveRegion: live,
    lang: langOf(children),
    accessibilityLanguage: langOf(children),
    style: [
      textBase(direction),
      isCentred && centredBase(rest.numberOfLines),
      useScaledText(style, rest.maxFontSizeMultiplier ?? undefined),
      letterSpacing < 0 && ROOMY.has(currentLocale()) && { letterSpacing: 0 },
    ],
    'aria-label': label && textOf(label),
  };
  const element = rest['aria-level'] === 1 ? PageHeading : PlatformText;
  const shown = [trNode(children)].flat();
  if (region && !rest['aria-hidden']) shown.push(createElement(SpeaksUp, { region, text: textIn(shown) }));
  // One by one: as a list the pieces would need keys.
  return createElement(element, props, ...shown);
}
