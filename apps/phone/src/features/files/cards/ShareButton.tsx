import type { ComponentProps } from 'react';
import { verbatim } from '#/design/text/verbatim';
import { trf } from '#/i18n/lookup';
import { WorkingButton } from './WorkingButton';

interface ShareButtonProps extends Omit<ComponentProps<typeof WorkingButton>, 'icon' | 'label'> {
  name: string;
}

export const ShareButton = ({ name, ...button }: ShareButtonProps) => (
  <WorkingButton icon="share-outline" label={verbatim(trf('Share or save {name}', { name }))} {...button} />
);
