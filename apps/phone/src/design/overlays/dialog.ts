// Questions that wait for an answer: the system's own dialogs on a phone, ours in the browser.

import { textOf, type Words } from '#/design/text/verbatim';
import { cover } from './covering';
import { present } from './DialogHost';

type ButtonStyle = 'default' | 'cancel' | 'destructive';

export interface Dialog {
  title: string;
  message?: string;
  buttons: { text: string; style: ButtonStyle }[];
}

interface Choice<Id extends string> {
  id: Id;
  label: Words;
  style?: ButtonStyle;
}

/**
 * Offers up to three choices. Returns the id of the chosen one, or nothing when the dialog was dismissed. After `until`
 * nobody can choose any more.
 */
export async function choose<Id extends string>(question: {
  title: Words;
  message?: Words;
  choices: Choice<Id>[];
  until?: AbortSignal;
}): Promise<Id | undefined> {
  const dialog = {
    title: textOf(question.title),
    message: question.message && textOf(question.message),
    buttons: question.choices.map(({ label, style = 'default' }) => ({ text: textOf(label), style })),
  };
  const chosen = await present(dialog, question.until).finally(cover());
  return chosen === undefined ? undefined : question.choices[chosen]?.id;
}

/** Asks before something is done. True only when `action` was chosen. */
export async function confirm(question: {
  title: Words;
  message?: Words;
  action: Words;
  cancel?: Words;
  destructive?: boolean;
  until?: AbortSignal;
}): Promise<boolean> {
  const { title, message, action, cancel = 'Cancel', destructive, until } = question;
  const choices = [
    { id: 'cancel', label: cancel, style: 'cancel' },
    { id: 'action', label: action, style: destructive ? 'destructive' : 'default' },
  ] as const;
  return (await choose({ title, message, choices: [...choices], until })) === 'action';
}

/** Asks before what somebody has written is thrown away. */
export const confirmDiscard = () =>
  confirm({
    title: 'Discard your changes?',
    action: 'Discard',
    cancel: 'Keep editing',
    destructive: true,
  });

/** Tells something that must not be missed. Settles when the dialog is closed. */
export async function notice(title: Words, message?: Words): Promise<void> {
  await choose({ title, message, choices: [{ id: 'ok', label: 'OK' }] });
}
