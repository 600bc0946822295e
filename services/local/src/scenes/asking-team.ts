import { TEAM_CHOICE_KIND, TEAM_CHOICE_SECONDS } from '@ruvo/client/helper-teams/team-choice';
import type { Helper, TeamRun } from '../team-run';
import { change } from '../time/changes';
import { createEvent } from '../time/events';
import type { Scene } from './scene';

const SEARCHES = [
  { goal: 'Find a place for forty guests', tier: 'smart', node: 'Studio Mac' },
  { goal: 'Compare three caterers', tier: 'fast' },
  { goal: 'Look for a band that plays outdoors' },
  { goal: 'Work out who comes by train' },
  { goal: 'Check the weather of the last ten years', tier: 'fast' },
  { goal: 'Collect ideas for the invitations', node: 'Office PC' },
] as const;

const CAP = 3;

/** The service goes on with the smaller team when nobody answers. */
function askForSize(team: TeamRun) {
  const choice = { kind: TEAM_CHOICE_KIND, cap: CAP, requested: SEARCHES.length, nearLimit: 72 };
  return team.ask('root', 'How big a team?', {
    meta: { choice },
    limitMs: TEAM_CHOICE_SECONDS * 1000,
    standard: 'smart',
  });
}

const search = async (helper: Helper) => {
  const { goal } = helper.facts;
  for (const query of [goal, `${goal}, prices`, `${goal}, reviews`]) {
    await helper.use('web_search', { query }, query);
  }
  return 'Three good ones, with prices.';
};

/** One of them has to ask, and sends out a helper of its own. */
const findPlace = async (helper: Helper) => {
  await helper.use('web_search', { query: 'garden for a party' }, 'garden for a party');
  const place = await helper.ask('Indoors or in a garden? Both are free on the 12th.', [
    'Indoors',
    'In a garden',
  ]);
  const isAllowed = await helper.request('calendar add "Party" 2027-06-12', 'Adds the day to your calendar');
  if (!isAllowed) return `${place}, but the day isn’t fixed.`;
  change(helper.team.run.chat.account, 'events', (records) =>
    createEvent(records, { title: 'Party', allDay: true, startDate: '2027-06-12', endDate: '2027-06-13' }),
  );
  const inspect = { goal: 'Read the small print of the contract', parent: helper };
  await helper.team.help(inspect, search);
  return `${place}: held until Friday.`;
};

/** Goes on when the reply is long over. */
async function book(team: TeamRun) {
  await team.help({ goal: 'Write to the place and hold the date', node: 'Studio Mac' }, async (helper) => {
    await helper.pause(1500);
    const isAllowed = await helper.request(
      'mail send --to garden@example.com --subject "12 June, 40 guests"',
      `Helper “${helper.facts.goal}” on Studio Mac: Sends an e-mail in your name`,
    );
    if (!isAllowed) return 'Not sent: you said no.';
    team.warn('The garden answers e-mails only until six.');
    // Until somebody has had enough.
    await helper.pause(600_000);
    return 'The date is held.';
  });
  team.finish('done');
}

export const askingTeam: Scene = {
  cue: 'plan the party',
  shows: 'a team that asks how big it may be, what you would like, and for your OK',
  play: async (ruvo) => {
    await ruvo.say('Forty guests, that’s a lot to look after. I’ll get a team together.');
    const goals = SEARCHES.map(({ goal }) => goal);
    let isStopped = false;
    await ruvo.delegate('A summer party for forty', goals, async (team) => {
      const mode = await askForSize(team).catch(() => 'smart');
      const tasks = mode === 'full' ? SEARCHES : SEARCHES.slice(0, CAP);
      team.change({ budget_usd: 2, choice: { mode, cap: CAP, used: tasks.length } });
      const work = tasks.map((task, index) => team.help(task, index === 0 ? findPlace : search));
      const results = await Promise.all(work);
      isStopped = team.stopped.aborted;
      if (!isStopped) void book(team);
      return { results };
    });
    await ruvo.say(
      isStopped
        ? 'All right, the team has stopped.'
        : 'The place is found. One helper still writes to them, and asks you before anything goes out.',
    );
  },
};

export const askingHelper: Scene = {
  cue: 'hold the date',
  shows: 'a helper that asks for your OK when the reply is over',
  play: async (ruvo) => {
    await ruvo.delegate('The place for the party', ['Write to the place'], async (team) => {
      void book(team);
      return { results: [] };
    });
    await ruvo.say('A helper writes to them, and asks you before anything goes out.');
  },
};
