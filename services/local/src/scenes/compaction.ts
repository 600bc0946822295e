import type { Scene } from './scene';

export const compaction: Scene = {
  cue: 'compact this chat',
  shows: 'everything before your message summarized away',
  play: async (ruvo) => {
    await ruvo.compact('So far this chat was about trying out what the assistant can show.');
    await ruvo.say('This chat had grown long, so I summarized what came before. We can go on as usual.');
  },
};
