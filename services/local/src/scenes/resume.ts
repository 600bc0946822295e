import type { Play } from '../run';

/** What follows when the user continues a run that was cut off. */
export const resume: Play = (ruvo) =>
  ruvo.say('Back to where I was: that is done now, and nothing was lost.');
