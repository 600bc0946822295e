// What people read before they let a device into their account. It names itself, so its name may be anything.

import { CODE_DIDNT_WORK, isPairCodeRejected } from '@ruvo/client/computers/approve-pairing';
import {
  PAIR_WORDS,
  type PairFacts,
  type PairInfo,
  pairFacts as plainFacts,
} from '@ruvo/client/computers/pair-facts';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { asShown } from '#/features/approvals/as-shown';
import { sanitizeServerCopy } from '#/i18n/legal';
import { tr, trf } from '#/i18n/lookup';
import { friendly, writtenMessage } from '#/state/connection/friendly';

/** All that the device says of itself, as its reader must see it. */
export const pairFacts = (info: PairInfo): PairFacts =>
  plainFacts(asShown(info), { app: tr(PAIR_WORDS.app), cli: tr(PAIR_WORDS.cli) });

const BROWSER =
  '{name} wants to connect to your Ruvo AI. Only connect a browser you are using yourself and trust.';
const COMPUTER =
  "{name} wants to connect to your Ruvo AI. Only connect a computer you are sitting at and trust. It will be able to run Ruvo's work on that computer. You choose what it asks about first.";

/** What saying yes means. */
export const pairSentence = ({ kind, name }: PairFacts) =>
  trf(kind === 'browser' ? BROWSER : COMPUTER, { name });

export const PAIR_WARNING = 'Only allow this if you just started connecting a device yourself.';

/** All of it for a dialog. */
export function pairQuestion(facts: PairFacts): { title: string; message: string } {
  const { name, os, from } = facts;
  const message = [
    pairSentence(facts),
    trf('System: {os}', { os }),
    from && trf('Requested from {from}', { from }),
    tr(PAIR_WARNING),
  ];
  return { title: trf('Allow {name}?', { name }), message: message.filter(Boolean).join('\n\n') };
}

/** They can't be seen, or turn the words around them. */
const HIDDEN = /[\u0000-\u001F\u007F-\u009F\u200B-\u200F\u202A-\u202E\u2066-\u2069\uFEFF]/g;
const NAME_MAX = 40;

/** For the phone's own question, which shows it beside the fingerprint. */
export function pairConfirmPrompt(name: string): string {
  const shown = cutText(name.replace(HIDDEN, '').trim(), NAME_MAX);
  return shown
    ? trf('Connect {name} to your Ruvo AI', { name: shown })
    : tr('Connect this computer to your Ruvo AI');
}

export function pairFailure(error: unknown, platform: string): { text: string } {
  if (isPairCodeRejected(error)) return { text: tr(CODE_DIDNT_WORK) };
  if (!(error instanceof Error)) return { text: tr("Couldn't connect that computer.") };
  return { text: sanitizeServerCopy(tr(writtenMessage(error) ?? friendly(error)), platform) };
}
