// The user's own cloud instance in words: a label for a chip, and a title with a line under it.

import type { Instance } from '@ruvo/client/account/account-types';
import { tr, trf, trn } from '#/i18n/lookup';
import type { LiveState } from './account-store';

type Queue = NonNullable<Instance['queue']>;

interface InstanceView {
  label: string;
  tone: 'ok' | 'busy' | 'dim' | 'bad';
  title: string;
  /**
   * Null only when the status is none of those that have words of their own.
   */
  subtitle: string | null;
}

/** The place in line, and how long it may take. */
export function queueLine({ position = 1, etaSec }: Queue): { position: string; eta: string } {
  // Positions count from 1, so position 4 has 3 ahead. A missing position counts as 1, and 0 is
  // held at nobody ahead instead of -1.
  const ahead = Math.max(0, position - 1);
  return {
    position: ahead === 0 ? tr("You're next") : trf('{n} ahead of you', { n: ahead }),
    eta: waitText(etaSec),
  };
}

function waitText(seconds: number | null | undefined): string {
  // Covers undefined too. A wait of 0 is a known one and goes on to the next line.
  if (seconds == null) return tr('As soon as a spot frees up');
  if (seconds < 60) return tr('Any moment now');
  // Rounds up, so that the text doesn't promise too little: 60 seconds give 1 minute, 61 give 2.
  return trn(Math.ceil(seconds / 60), 'one:About {n} minute|other:About {n} minutes');
}

const ASLEEP = 'It wakes when you open Ruvo';

/**
 * The queue is looked at first, then the status. `live` makes a difference only while the instance
 * is running.
 */
export function instanceView(
  status: Instance['status'] | undefined,
  live: LiveState,
  queue?: Queue | null,
): InstanceView {
  // A running instance is past the line, so a queue that still comes with it is ignored.
  if (queue && status !== 'running') {
    const { position, eta } = queueLine(queue);
    return { label: 'In line', tone: 'busy', title: "You're in line", subtitle: `${position} · ${eta}` };
  }
  switch (status) {
    case 'running':
      // Any other socket state, "off" included, reads as reconnecting.
      return live === 'open'
        ? { label: 'Online', tone: 'ok', title: 'Ruvo is running', subtitle: 'Live connection' }
        : { label: 'Running', tone: 'ok', title: 'Ruvo is running', subtitle: 'Reconnecting…' };
    case 'waking':
      return { label: 'Waking…', tone: 'busy', title: 'Waking Ruvo…', subtitle: 'Usually a few seconds' };
    case 'provisioning':
      return {
        label: 'Creating…',
        tone: 'busy',
        title: 'Setting up Ruvo…',
        subtitle: 'About 30 seconds the first time',
      };
    case 'asleep':
      return { label: 'Asleep', tone: 'dim', title: 'Ruvo is asleep', subtitle: ASLEEP };
    case 'draining':
      return { label: 'Going to sleep', tone: 'dim', title: 'Ruvo is going to sleep', subtitle: ASLEEP };
    case 'error':
      return {
        label: 'Problem',
        tone: 'bad',
        title: 'Ruvo hit a problem',
        subtitle: "Pull to retry; we're on it",
      };
    default:
      // An undefined status ends up here as well.
      return { label: '…', tone: 'dim', title: 'Checking on Ruvo…', subtitle: null };
  }
}
