import { memo } from 'react';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';

export interface MarkdownProps {
  text: string;
  /** The text is still growing. */
  streaming?: boolean;
  /** A blinking caret after the last block. As `streaming` when left out. */
  caret?: boolean;
  size?: 'sm' | 'md' | 'lg' | 'xl';
  /** Paragraphs and lists end without a margin. */
  tight?: boolean;
  center?: boolean;
}

/** The one way in which the app draws what the assistant, a note or a card says. */
export const Markdown = memo(({ text }: MarkdownProps) => (
  <Text selectable style={type.reading}>
    {verbatim(text)}
  </Text>
));
