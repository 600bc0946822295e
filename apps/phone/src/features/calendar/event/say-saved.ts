import { announce } from '#/design/text/announce';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { whenOf } from './when-of';

/** Confirms an event that was added or moved, for people who can't see it in its new place. */
export const saySaved = ({ title, ...times }: { title: string } & Parameters<typeof whenOf>[0]) =>
  announce(speak('Saved', verbatim(title), verbatim(whenOf(times))));
