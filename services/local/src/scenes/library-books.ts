import { Browsing } from '../browser/browsing';
import { SITE } from '../browser/library-page';
import type { Reply } from '../reply';
import type { Play } from '../run';
import type { Scene } from './scene';

const ASK = 'Sign in with your library account. I don’t see what you type.';

export const libraryBooks: Scene = {
  cue: 'library books',
  shows: 'the assistant in its own browser, and a page on which you sign in yourself',
  play: async (ruvo) => {
    const browsing = new Browsing(ruvo);
    await ruvo.say('I’ll look at your loans.');
    await browsing.open(`${SITE}/`);
    await browsing.click('My loans');
    await renew(ruvo, browsing);
  },
};

/** The user hands the page back. */
export const afterHandOver: Play = async (ruvo) => {
  const browsing = new Browsing(ruvo);
  await ruvo.say('Thank you. Let me see.');
  await renew(ruvo, browsing);
};

async function renew(ruvo: Reply, browsing: Browsing) {
  if ((await browsing.read()) !== `${SITE}/loans`) {
    await browsing.handOver(ASK);
    return ruvo.say(
      'The library wants to know who you are. Please sign in on the page, then press **Done**.',
    );
  }
  await browsing.click('Renew all');
  await ruvo.say('All five books were due tomorrow. I’ve renewed them: you have four more weeks.');
}
