/*
 * Draws the button that shares or saves a file, with the file's name in its label; callers may set
 * the other button props.
 */
import type { ComponentProps } from 'react';
import { IconButton } from '#/design/buttons/IconButton';
import { verbatim } from '#/design/text/verbatim';
import { trf } from '#/i18n/lookup';

interface ShareButtonProps extends Omit<ComponentProps<typeof IconButton>, 'icon' | 'glyph' | 'label'> {
  name: string;
}

export const ShareButton = ({ name, ...button }: ShareButtonProps) => (
  <IconButton icon="share-outline" label={verbatim(trf('Share or save {name}', { name }))} {...button} />
);
