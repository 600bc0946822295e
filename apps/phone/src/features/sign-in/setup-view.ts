// What a person sees while the instance of their account starts.

import type { Instance } from '@ruvo/client/account/account-types';
import type { MascotPose } from '#/design/brand/mascot';
import { verbatim, type Words } from '#/design/text/verbatim';
import { friendlyFirstName } from '#/i18n/first-name';
import { trf } from '#/i18n/lookup';

/** Nobody has to wait for longer: the start goes on without them. */
export const CONTINUE_AFTER_MS = 6000;
const SLOW_AFTER_MS = 90_000;

export const SETUP_STEPS = ['Reserving your space', 'Starting Ruvo', 'Connecting securely'];

interface Setup {
  /** Null until it has been read. */
  instance: Instance | null;
  elapsedMs: number;
  /** A notification will tell when it is ready. */
  noticePromised: boolean;
  userName?: string;
}

interface SetupView {
  pose: MascotPose;
  title: Words;
  lead: string;
  /** The place in line; the steps have to wait for it. */
  queue: Instance['queue'];
  /** How many of the steps are done. */
  step: number;
  trouble: string | null;
  /** Leads on before the instance runs. */
  onward: string | null;
}

export function setupView({ instance, elapsedMs, noticePromised, userName }: Setup): SetupView {
  const { status, queue } = instance ?? { status: 'provisioning' };
  const failed = status === 'error';
  const late = elapsedMs > CONTINUE_AFTER_MS;
  const step = status === 'waking' ? 2 : Number(late);
  const trouble = failed ? 'Something went wrong starting Ruvo.' : null;
  const onward = (promise: string) => (failed ? 'Continue' : promise);

  if (status === 'running') {
    const title = readyTitle(userName);
    return { ...STARTING, pose: 'celebrate', title, step: SETUP_STEPS.length };
  }
  if (queue) {
    return {
      pose: failed ? 'sleep' : 'peek',
      title: "You're in line",
      lead: 'Ruvo AI is busy right now. Your Ruvo will be created as soon as a spot opens up.',
      queue,
      step,
      trouble,
      onward: onward(
        noticePromised
          ? "Continue. We'll notify you when it's ready"
          : 'Continue. Ruvo starts as soon as a spot opens up',
      ),
    };
  }
  return {
    ...STARTING,
    pose: failed ? 'sleep' : 'build',
    step,
    trouble: trouble ?? (elapsedMs > SLOW_AFTER_MS ? 'This is taking longer than usual.' : null),
    onward: late ? onward('Continue. Ruvo finishes setting up in the background') : null,
  };
}

const STARTING = {
  title: 'Setting up Ruvo…',
  lead: 'This takes about 30 seconds the first time.',
  queue: null,
  trouble: null,
  onward: null,
};

function readyTitle(userName?: string): Words {
  const name = friendlyFirstName(userName);
  return name ? verbatim(trf('Ruvo is ready, {name}', { name })) : 'Ruvo is ready';
}
