import { randomBytes } from 'node:crypto';
import type { Scene } from './scene';

const HELPERS = [
  {
    goal: 'Compare train times',
    query: 'night train Vienna Hamburg',
    summary: 'Two direct trains, 11 hours.',
  },
  { goal: 'Compare prices', query: 'Vienna Hamburg train price', summary: 'From 59 € if booked early.' },
];

export const helperTeam: Scene = {
  cue: 'helper team',
  shows: 'two helpers that work side by side',
  play: async (ruvo) => {
    const title = 'Getting to Hamburg';
    const swarm_run_id = `run_${randomBytes(6).toString('hex')}`;
    await ruvo.say('That splits well, so two helpers look at it.');
    await ruvo.use(
      'delegate_task',
      { run_title: title, tasks: HELPERS.map(({ goal }) => goal) },
      async () => {
        const work = HELPERS.map(async ({ goal, query, summary }, task_index) => {
          const helper = { swarm_run_id, member_id: `helper_${task_index + 1}`, task_index, goal };
          ruvo.emit('subagent.start', helper);
          await ruvo.pause(800);
          const call = { ...helper, tool_name: 'web_search', tool_call_id: `${helper.member_id}_search` };
          ruvo.emit('subagent.tool', { ...call, args: { query }, preview: query });
          await ruvo.pause(1500 + 900 * task_index);
          ruvo.emit('subagent.tool_done', { ...call, preview: summary });
          ruvo.emit('subagent.complete', { ...helper, status: 'completed', summary });
          return summary;
        });
        return { results: await Promise.all(work) };
      },
    );
    await ruvo.say('The night train it is: direct, 11 hours, and from 59 € if you book now.');
  },
};
