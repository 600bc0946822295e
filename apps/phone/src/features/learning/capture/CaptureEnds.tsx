/*
 * Holds the two closing pages of a laptop capture, one for success and one for a link that no
 * longer works. Both get their numbers from the caller, pick singular or plural words by them, and
 * leave through the same close.
 */
import { Button } from '#/design/buttons/Button';
import { goBack } from '#/design/headers/go-back';
import { IconTile } from '#/design/icons/IconTile';
import { MessagePage } from '#/design/surfaces/MessagePage';
import { verbatim } from '#/design/text/verbatim';
import { DoneRing } from '#/features/learning/kit/DoneRing';
import { sentences } from '#/i18n/joined';
import { tr, trn } from '#/i18n/lookup';

const close = () => goBack('/');

/** Everything has arrived. */
export function Sent({ count, target }: { count: number; target: string }) {
  // Both plural forms share one string, split at the bar: a count of 1 takes the first, 3 takes
  // the second.
  const words =
    'one:{n} photo went to {target}. You can put your phone down.|other:{n} photos went to {target}. You can put your phone down.';
  return (
    <MessagePage
      picture={<DoneRing />}
      title="Sent to your laptop"
      text={verbatim(trn(count, words, { target }))}
    >
      <Button title="Done" onPress={close} />
    </MessagePage>
  );
}

/**
 * The type of why is read from these keys, so a new reason needs its words here first.
 */
const WHY = {
  expired: 'This capture link expired. Show a new QR code on your laptop.',
  closed: 'This capture session was closed on your laptop.',
  unknown: 'This link leads nowhere. Show a new QR code on your laptop.',
};

/** Nothing more can be sent. */
export function Ended({ why, lost }: { why: keyof typeof WHY; lost: number }) {
  // With lost at 0 no second sentence is added; with 2, the reason is followed by "2 photos didn't
  // arrive."
  const words = "one:{n} photo didn't arrive.|other:{n} photos didn't arrive.";
  return (
    <MessagePage
      role="alert"
      picture={<IconTile icon="time-outline" size={64} iconSize={32} />}
      title="Can't use this link"
      text={verbatim(sentences(tr(WHY[why]), lost > 0 && trn(lost, words)))}
    >
      <Button title="Done" onPress={close} />
    </MessagePage>
  );
}
