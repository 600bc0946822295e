import { createElement, type ReactNode } from 'react';
import { Text as PlatformText, type TextProps as PlatformTextProps } from 'react-native';
import { useScaledText } from './font-scale';
import { textBase } from './text-base';
import { isVerbatim, textOf, type Verbatim, type Words } from './verbatim';

type Child = ReactNode | Verbatim;

export interface TextProps extends Omit<PlatformTextProps, 'children' | 'accessibilityLabel' | 'aria-label'> {
  children?: Child | readonly Child[];
  'aria-label'?: Words;
}

function trNode(child: Child | readonly Child[]): ReactNode {
  if (typeof child === 'string' || isVerbatim(child)) return textOf(child);
  if (Array.isArray(child)) return child.map(trNode);
  return child as ReactNode;
}

/** Text that translates itself. Hand over `verbatim(text)` for words that aren't the interface's own. */
export function Text({ children, 'aria-label': label, style, ...rest }: TextProps) {
  const props = {
    ...rest,
    style: [textBase(), useScaledText(style, rest.maxFontSizeMultiplier ?? undefined)],
    'aria-label': label && textOf(label),
  };
  const shown = trNode(children);
  // Pieces written side by side go in one by one: as a list they would need keys.
  return Array.isArray(shown)
    ? createElement(PlatformText, props, ...shown)
    : createElement(PlatformText, props, shown);
}
