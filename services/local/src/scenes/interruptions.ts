import type { Scene } from './scene';

const PARAGRAPH =
  'Meanwhile I go on with the plan for Friday. The concert begins at eight, and the hall opens an hour before. The tram takes twenty minutes, so there is time for something to eat on the way.';

const talk = (paragraphs: number) => Array.from({ length: paragraphs }, () => PARAGRAPH).join('\n\n');

export const interruptions: Scene = {
  cue: 'all at once',
  shows: 'a payment and two questions that come while the answer goes on',
  asks: true,
  play: async (ruvo) => {
    await ruvo.say('I’ve put two seats aside for you.');
    await ruvo.requestPayment({
      merchant: { name: 'Harbour Hall' },
      purpose: 'Two tickets for Friday',
      amountMinor: 7650,
      currency: 'CAD',
      routes: { networkToken: { networkBusinessProfile: 'profile_test_harbourhall' } },
    });
    await ruvo.say(talk(5));
    const ask = (command: string) =>
      ruvo.ask({ tool_name: 'terminal', command, description: 'Tells the others' });
    const first = ask('mail ana');
    await Promise.all([
      first,
      ruvo.say(talk(2)).then(() => Promise.all([ask('mail mo'), ruvo.say(talk(2))])),
    ]);
    await ruvo.say('That was all.');
  },
};
