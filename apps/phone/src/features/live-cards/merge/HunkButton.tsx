import type { ComponentProps } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';

interface HunkButtonProps
  extends Pick<ComponentProps<typeof Button>, 'kind' | 'leading' | 'style' | 'onPress'> {
  title: string;
  /** Of the conflict: its buttons are called like those of all others. */
  number: number;
}

export const HunkButton = ({ title, number, kind = 'secondary', ...rest }: HunkButtonProps) => (
  <Button
    {...rest}
    size="md"
    kind={kind}
    title={verbatim(title)}
    accessibilityLabel={verbatim(`${title}, ${number}`)}
  />
);
