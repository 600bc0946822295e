import { useState } from 'react';
import { SecretForm, type SecretFormProps } from './SecretForm';

interface SecretSheetProps extends Omit<SecretFormProps, 'open'> {
  visible: boolean;
  /** Another request begins with an empty form, also while this one shows. */
  requestId: string;
}

/**
 * Takes in what only the vault may know. Its owner sends it there, and closes the sheet. What is typed here is kept nowhere
 * else, and not for longer than the sheet shows.
 */
export function SecretSheet({ visible, requestId, ...form }: SecretSheetProps) {
  const [opening, setOpening] = useState({ visible, count: 0 });
  if (opening.visible !== visible) setOpening({ visible, count: opening.count + (visible ? 1 : 0) });
  return <SecretForm key={`${requestId} ${opening.count}`} {...form} open={visible} />;
}
