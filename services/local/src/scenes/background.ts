import type { Scene } from './scene';

const MINUTES = 3;

export const backgroundWork: Scene = {
  cue: 'dev server',
  shows: 'a command that goes on in the background after the reply',
  play: async (ruvo) => {
    await ruvo.leaveRunning('npm run dev -- --port 4173', MINUTES * 60_000);
    await ruvo.say(`The site runs now, and goes on for ${MINUTES} minutes while we talk about other things.`);
  },
};
