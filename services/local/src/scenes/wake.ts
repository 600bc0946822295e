import type { Play } from '../run';

/** What the assistant says when nobody asked. */
export const wake: Play = (ruvo) =>
  ruvo.say('You wanted to be reminded: the kettle has been on for ten minutes.');
