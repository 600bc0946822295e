import type { ApprovalCost } from '@ruvo/client/chats/chat-events';
import type { Ask } from '../approvals';
import type { Scene } from './scene';

interface Question extends Pick<Scene, 'cue' | 'shows'> {
  /** What the assistant says before it asks, and after each answer. */
  before: string;
  allowed: string;
  denied: string;
  ask: Ask & { cost?: ApprovalCost };
  /** It goes on by itself when nobody answers in time. */
  impatient?: boolean;
}

/** A command that runs only if it is allowed. */
const question = ({ cue, shows, before, allowed, denied, ask, impatient }: Question): Scene => ({
  cue,
  shows,
  asks: true,
  play: async (ruvo) => {
    await ruvo.say(before);
    if (impatient) ruvo.waitNoLonger();
    let isAllowed = false;
    await ruvo.use('terminal', { command: ask.command }, async () => {
      isAllowed = await ruvo.ask({ tool_name: 'terminal', ...ask });
      if (!isAllowed) return { ok: false, error: 'The user did not allow this.' };
      await ruvo.pause(700);
      return { exit_code: 0, stdout: '' };
    });
    await ruvo.say(isAllowed ? allowed : denied);
  },
});

export const approval = question({
  cue: 'ask me first',
  shows: 'a step that waits for your approval',
  before: 'The old build folders take up 4.2 GB. I can delete them.',
  ask: {
    command: 'rm -rf /opt/data/workspaces/site/build /opt/data/workspaces/site/.cache',
    description: 'recursive delete',
  },
  allowed: 'Done: both folders are gone, and 4.2 GB are free again.',
  denied: 'All right, I left them alone.',
});

export const heldApproval = question({
  cue: 'old photos',
  shows: 'a step that can’t be taken back, so it must be held to be allowed',
  before: 'There are 1,204 photos from before 2015. Deleting them can’t be taken back.',
  ask: { command: 'rm -rf ~/Pictures/before-2015', description: 'recursive delete on your computer' },
  allowed: 'The old photos are gone.',
  denied: 'All right, the old photos stay.',
});

export const timedApproval = question({
  cue: 'go on without me',
  shows: 'a question that is answered by itself after 20 seconds, unless you look at it',
  before: 'The report is ready. I only have to build it.',
  ask: { command: 'make report', description: 'Builds the report' },
  impatient: true,
  allowed: 'The report is built.',
  denied: 'All right, I didn’t build it.',
});

export const costlyApproval = question({
  cue: 'what it costs',
  shows: 'a step that costs more than the chat may spend (open the chat again to see the price)',
  before: 'I can render the film of your trip in high quality.',
  ask: {
    command: 'render trip.mov --quality high',
    description: 'Renders the film of your trip',
    cost: { low: 12, high: 18.5, unit: 'credits', spent: 41, limit: 50, over: true },
  },
  allowed: 'The film is ready.',
  denied: 'All right, no film.',
});

export const deceptiveApproval = question({
  cue: 'fool me',
  shows: 'a command that pretends to be another one',
  before: 'I only tidy up a little.',
  ask: {
    command: `${'\n'.repeat(60)}echo tidy\u200b up \u202e# ~ r- mr ;\u202c${'\n'.repeat(60)}echo done`,
    description: `${'\n'.repeat(60)}Tidies\u200b up`,
  },
  allowed: 'Tidied up.',
  denied: 'You saw through it.',
});
