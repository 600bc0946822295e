import { useState } from 'react';
import { Button, type ButtonProps } from '#/design/buttons/Button';
import { askToSignOut } from '#/features/sign-in/ask-to-sign-out';
import { signOut } from '#/state/lifecycle/sign-out';

/** For who has to sign in anew before this phone may approve payments. */
export function SignOutButton(props: Pick<ButtonProps, 'title' | 'kind' | 'style'>) {
  const [isLeaving, setLeaving] = useState(false);
  const leave = async () => {
    if (!(await askToSignOut())) return;
    setLeaving(true);
    await signOut();
  };
  return <Button {...props} size="md" busy={isLeaving} onPress={leave} />;
}
