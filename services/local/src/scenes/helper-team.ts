import type { Scene } from './scene';

const TASKS = [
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
    await ruvo.say('That splits well, so two helpers look at it.');
    const goals = TASKS.map(({ goal }) => goal);
    await ruvo.delegate('Getting to Hamburg', goals, async (team) => {
      const work = TASKS.map(({ goal, query, summary }) =>
        team.help({ goal }, async (helper) => {
          await helper.use('web_search', { query }, query);
          return summary;
        }),
      );
      const results = await Promise.all(work);
      team.finish('done');
      return { results };
    });
    await ruvo.say('The night train it is: direct, 11 hours, and from 59 € if you book now.');
  },
};
