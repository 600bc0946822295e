import { SAMPLE_RIDE } from '@ruvo/client/testing/sample-results';
import type { Scene } from './scene';

const LINES = Array.from({ length: 600 }, (_, index) => `✓ checks the fare of line ${index + 1} on a Sunday`);

const HITS = [
  {
    title: 'Timetables for trains and ferries',
    url: 'https://trains.example/timetables',
    description: 'All lines, with their fares.',
  },
  {
    title: 'Why the ferry is late',
    url: 'https://ferries.example/late',
    description: 'It waits for the train.',
  },
];

export const longResults: Scene = {
  cue: 'long results',
  shows: 'steps whose results are cut in the history: a command that fails, a search, and a way on a map',
  play: async (ruvo) => {
    await ruvo.use('terminal', { command: 'npm test' }, { stdout: LINES.join('\n'), exit_code: 1 });
    await ruvo.use('web_search', { query: 'timetables' }, { results: HITS, pages: LINES });
    await ruvo.use('maps', { destination: 'Sintra', mode: 'transit' }, { timetable: LINES, ...SAMPLE_RIDE });
    await ruvo.think(
      'Six hundred checks, and only the last of them fails. That one asks for the train at midnight, which the timetable has from Monday to Saturday.',
    );
    await ruvo.say('One check fails: the last train is missing on Sundays.');
  },
};
