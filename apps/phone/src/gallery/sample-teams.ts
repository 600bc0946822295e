// Runs of helpers for the gallery, read from snapshots as the service sends them.

import { mergeSnapshot, type SwarmSnapshot } from '@ruvo/client/helper-teams/merge-snapshot';
import { emptySwarm, type SwarmRun } from '@ruvo/client/helper-teams/records';
import { TEAM_CHOICE_KIND } from '@ruvo/client/helper-teams/team-choice';
import type { JsonRecord } from '@ruvo/protocol/values/json-record';

const HOUR = 3600;
/** The same moment on all pages that are open. */
const hourBegan = Math.floor(Date.now() / 1000 / HOUR) * HOUR;

const sampleRun = (name: string, { run, ...snapshot }: SwarmSnapshot & { run?: JsonRecord }): SwarmRun => {
  const record = { id: name, status: 'running', created_at: hourBegan, ...run };
  const [made] = mergeSnapshot(emptySwarm(), { ...snapshot, run: record }).runs.values();
  if (!made) throw new Error(`The run "${name}" has no id.`);
  return made;
};

const using = (name: string, args: JsonRecord) => ({ current_tool: { name, args } });

const TWELVE: JsonRecord[] = [
  { goal: 'Find a place for forty guests', node: 'Studio Mac', tier: 'smart', cost_usd: 0.41 },
  { goal: 'Read the small print of the contract', parent_id: 'h0', ...using('read_file', { path: 'a.pdf' }) },
  { goal: 'Compare three caterers', tier: 'fast', ...using('web_search', { query: 'caterer for forty' }) },
  { goal: 'Look for a band that plays outdoors', status: 'done', summary: 'Two bands are free on the 12th.' },
  { goal: 'Work out who comes by train', node: 'Office PC', status: 'queued' },
  {
    goal: 'Check the weather of the last ten years',
    status: 'done',
    summary: 'Seven dry days out of ten.',
    cost_usd: 0.03,
  },
  { goal: 'Collect ideas for the invitations', ...using('web_search', { query: 'summer invitations' }) },
  { goal: 'Ask the neighbours about the noise', status: 'stopped' },
  { goal: 'Find rooms for those who stay the night', ...using('web_search', { query: 'rooms nearby' }) },
  { goal: 'Book chairs and tables', status: 'failed', summary: 'The shop’s site was down.' },
  { goal: 'Plan the way from the station', status: 'waiting' },
  { goal: 'Write the list of songs', node: 'linux-box', tier: 'fast', cost_usd: 0.12 },
].map((member, index) => ({ id: `h${index}`, status: 'running', ...member }));

const asked = (id: number, from_id: string, body: string, more: JsonRecord = {}) => ({
  id,
  from_id,
  to_id: 'user',
  kind: 'question',
  body,
  created_at: hourBegan,
  ...more,
});

const PLACE = asked(1, 'h0', 'Indoors or in a garden? Both are free on the 12th.', {
  options: ['Indoors', 'In a garden'],
});

export const teamOfTwelve = sampleRun('run_twelve', {
  run: {
    title: 'A summer party for forty',
    budget_usd: 2,
    spent_usd: 1.7,
    choice: { mode: 'smart', cap: 14, used: 12 },
  },
  members: TWELVE,
  messages: [PLACE],
  notices: [{ level: 'warn', text: 'The helpers have used most of their budget.', at: hourBegan }],
});

export const finishedTeam = sampleRun('run_finished', {
  run: { status: 'done', title: 'Getting to Hamburg', finished_at: hourBegan + 185, spent_usd: 0.14 },
  members: TWELVE.slice(3, 4),
});

const LONG =
  'Vergleiche sämtliche Donaudampfschifffahrtsgesellschaften zwischen Passau und Wien nach Preis, Fahrzeit, Barrierefreiheit und Verpflegung an Bord und schreibe eine ausführliche Empfehlung';

export const longTeam = sampleRun('run_long', {
  run: { title: LONG, choice: { mode: 'full' } },
  members: [
    { id: 'a', goal: LONG, status: 'running', node: 'The old laptop with the broken hinge in the kitchen' },
    { id: 'b', goal: LONG, parent_id: 'a', status: 'done', summary: LONG, tier: 'smart', cost_usd: 12.5 },
  ],
  notices: [{ level: 'info', text: 'One helper began another one.', at: hourBegan }],
});

const CHOICE = { kind: TEAM_CHOICE_KIND, cap: 3, requested: 6, nearLimit: 72 };

const SIZE = asked(5, 'root', 'How big a team?', { created_at: null, meta: { choice: CHOICE } });

export const askingTeam = sampleRun('run_asking', {
  members: TWELVE,
  messages: [
    PLACE,
    asked(2, 'h2', 'What may the food cost for each guest?'),
    asked(3, 'h2', 'Does anybody eat no nuts?'),
    { id: 4, from_id: 'user', to_id: 'h2', kind: 'answer', body: 'Yes, two of us.', reply_to: 3 },
    SIZE,
  ],
  approvals: [
    {
      request_id: 'mail',
      member_id: 'h0',
      description: 'Helper “Find a place” on Studio Mac: Sends an e-mail in your name',
      command: 'mail send --to garden@example.com --subject "12 June, 40 guests"',
    },
    {
      request_id: 'cleaning',
      member_id: 'h0',
      node: 'Studio Mac',
      description: 'Helper “Find a place” on Studio Mac: recursive delete',
      command: 'rm -r ~/Desktop/old',
    },
  ],
});

export const endedTeam = sampleRun('run_ended', {
  run: { status: 'stopped', finished_at: hourBegan + 1457 },
  members: TWELVE,
  messages: [PLACE, SIZE],
});
