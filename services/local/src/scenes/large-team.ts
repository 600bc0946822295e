import type { Play } from '../run';
import type { Helper } from '../team-run';

const HELPERS = 30;
/** Of each helper: together they have fifty pieces of news in a second. */
const NEWS_EVERY_MS = 600;
const TEN_MINUTES = 600_000 / NEWS_EVERY_MS;

/** Writes and searches by turns. */
async function work(helper: Helper, from: number, to: number) {
  const { team } = helper;
  for (let step = from; step < to; step++) {
    if (step % 10 === 0) {
      const query = `Question ${step}`;
      team.emit('subagent.tool', {
        ...helper.event,
        tool_name: 'web_search',
        args: { query },
        preview: query,
      });
    } else {
      const delta = 'some words of a long report ';
      team.emit('subagent.text', { ...helper.event, gen: 1, at: step * delta.length, delta });
    }
    await helper.pause(NEWS_EVERY_MS);
  }
}

/** More helpers than anybody needs, for an hour. After ten minutes they say so. */
export const largeTeam: Play = (ruvo) =>
  ruvo.delegate('A report on everything', [], async (team) => {
    const all = Array.from({ length: HELPERS }, (_, index) =>
      team.help({ goal: `Write chapter ${index + 1}` }, async (helper) => {
        await work(helper, 0, TEN_MINUTES);
        if (index === 0) team.warn('Ten minutes have passed.');
        await work(helper, TEN_MINUTES, 6 * TEN_MINUTES);
        return 'Written.';
      }),
    );
    await Promise.all(all);
    team.finish('done');
  });
