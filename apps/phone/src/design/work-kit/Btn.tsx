import { Button, type ButtonProps } from '#/design/buttons/Button';

/** A button in one of the two larger sizes. */
export const Btn = ({ small, ...button }: Omit<ButtonProps, 'size'>) => (
  <Button {...button} size={small ? 'md' : 'lg'} />
);
