import { Button, type ButtonProps } from '#/design/Button';

/** The kit's button, never in its smallest size. */
export const Btn = ({ small, ...button }: Omit<ButtonProps, 'size'>) => (
  <Button {...button} size={small ? 'md' : 'lg'} />
);
