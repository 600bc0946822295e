import { createElement, type ReactNode } from 'react';
import { Text as PlatformText, type TextProps as PlatformTextProps, StyleSheet } from 'react-native';
import { directionOf } from './direction';
import { useScaledText } from './font-scale';
import { textBase } from './text-base';
import { isVerbatim, textOf, type Verbatim, type Words } from './verbatim';

type Child = ReactNode | Verbatim;

export interface TextProps extends Omit<PlatformTextProps, 'children' | 'accessibilityLabel' | 'aria-label'> {
  children?: Child | readonly Child[];
  'aria-label'?: Words;
}

// Lines of like length, so that no last word stands alone: Android, iPhones and browsers each have a name for it.
const EVEN_LINES = { textBreakStrategy: 'balanced', lineBreakStrategyIOS: 'push-out' } as const;
const EVEN_LINES_STYLE: object = { textWrapStyle: 'balance' };

function trNode(child: Child | readonly Child[]): ReactNode {
  if (typeof child === 'string' || isVerbatim(child)) return textOf(child);
  if (Array.isArray(child)) return child.map(trNode);
  return child as ReactNode;
}

/** Text that translates itself. Hand over `verbatim(text)` for words that aren't the interface's own. */
export function Text({ children, 'aria-label': label, style, ...rest }: TextProps) {
  // Somebody's words that can be selected are there to be read, and are set the way they run. A label keeps its place in
  // the layout.
  const direction = rest.selectable && isVerbatim(children) ? directionOf(children.verbatim) : undefined;
  const isCentred = StyleSheet.flatten(style)?.textAlign === 'center';
  const props = {
    ...(isCentred && EVEN_LINES),
    ...rest,
    style: [
      textBase(direction),
      isCentred && EVEN_LINES_STYLE,
      useScaledText(style, rest.maxFontSizeMultiplier ?? undefined),
    ],
    'aria-label': label && textOf(label),
  };
  const shown = trNode(children);
  // Pieces written side by side go in one by one: as a list they would need keys.
  return Array.isArray(shown)
    ? createElement(PlatformText, props, ...shown)
    : createElement(PlatformText, props, shown);
}
