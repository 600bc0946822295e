import { RunFailure } from '../run-ending';
import type { Scene } from './scene';

export const failure: Scene = {
  cue: 'failing run',
  shows: 'a run that breaks off with an error',
  play: async (ruvo) => {
    await ruvo.say('Let me open the report and');
    throw new RunFailure('agent_error', 'The model is overloaded. Try again in a minute.');
  },
};
