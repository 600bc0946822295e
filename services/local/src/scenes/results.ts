// What tools bring back to look at. The weather and the way begin with the question where the user is.

import {
  SAMPLE_LISTINGS,
  SAMPLE_PLACES,
  SAMPLE_RIDE,
  SAMPLE_WALK,
  SAMPLE_WEATHER,
  sampleLocationAsk,
} from '@ruvo/client/testing/sample-results';
import type { Play } from '../run';
import type { Scene } from './scene';

/**
 * Gives no forecast yet. The tool's result is a question for the location, and `answerLocation`
 * brings the weather in a later run, once `sceneFor` sees a message with a shared location.
 */
export const weather: Scene = {
  cue: 'will it rain',
  shows: 'the weather, once you share where you are',
  play: async (ruvo) => {
    await ruvo.use('weather', {}, sampleLocationAsk('weather'));
    await ruvo.say('Tell me where you are, and I’ll look.');
  },
};

/**
 * Works like `weather`: it ends with the question, and the way itself comes from `answerLocation`.
 */
export const walk: Scene = {
  cue: 'to the castle',
  shows: 'a way on foot, from where you are',
  play: async (ruvo) => {
    await ruvo.use('maps', { destination: 'Castelo de São Jorge' }, sampleLocationAsk('maps'));
    await ruvo.say('Where do you start?');
  },
};

/** The user has shared where they are. */
export const answerLocation: Play = async (ruvo) => {
  // The text of the message is all that tells the two questions apart. If it contains “weather”,
  // in capitals or not, the forecast follows, and any other text is taken for the walk.
  if (/weather/i.test(ruvo.question)) {
    await ruvo.use('weather', { location: 'here' }, SAMPLE_WEATHER);
    return ruvo.say('It stays dry today. Take an umbrella on Monday.');
  }
  // The destination is written out again, as nothing is carried over from the `walk` scene.
  await ruvo.use('maps', { from: 'here', destination: 'Castelo de São Jorge' }, SAMPLE_WALK);
  return ruvo.say('It’s uphill all the way, so allow half an hour.');
};

/**
 * Needs no location, so the result comes in the same run, as in the two scenes below.
 */
export const ride: Scene = {
  cue: 'train to sintra',
  shows: 'a way by underground and train',
  play: async (ruvo) => {
    await ruvo.use('maps', { destination: 'Sintra', mode: 'transit' }, SAMPLE_RIDE);
    await ruvo.say('Be there before ten: the queue at the palace grows quickly.');
  },
};

export const dinner: Scene = {
  cue: 'places for dinner',
  shows: 'places on a map',
  play: async (ruvo) => {
    await ruvo.use('maps', { query: 'restaurant' }, SAMPLE_PLACES);
    await ruvo.say('The first one is open until one.');
  },
};

export const secondHand: Scene = {
  cue: 'second-hand',
  shows: 'what marketplaces offer',
  play: async (ruvo) => {
    await ruvo.use('marketplace_search', { query: 'gravel bike 56 cm' }, SAMPLE_LISTINGS);
    await ruvo.say('The first one is the best deal. Be careful with the second.');
  },
};
