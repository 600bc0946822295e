/*
 * Checks how chat messages with Markdown, file lines and internal markers become one plain line,
 * and that very long input stays quick.
 */
import { continueMessage } from '@ruvo/client/transcript/markers';
import { expect, test } from 'vitest';
import { plainPreview } from './plain-preview';

test.each([
  ['## **Two** _full_ days\n\n> by `train`', 'Two full days by train'],
  ['~20 min for 5*3, ~~not~~ *my_plan*', '~20 min for 5*3, not my_plan'],
  ['See ![the map](https://a.example/m.png) and [this', 'See the map and [this'],
  ['A [cut link](https://a.exam', 'A cut link'],
  ['```js\nlet a;\n```', ''],
  ['Here:\nMEDIA:/out/the plan.pdf', 'Here: the plan.pdf'],
  ['MEDIA:/1/sea.png MEDIA:/2/plan.pdf MEDIA:/f7c3-', 'sea.png plan.pdf'],
  ['Costs $$x$$ or $5', 'Costs x or $5'],
  [continueMessage({ summary: 'Lisbon', ask: 'And *dinner*?' }), 'And dinner?'],
  ['[RUVO CONTINUE]\ncut off', 'Continued from an earlier chat'],
  ['[RUVO WAKE] Check the mail', 'Scheduled reminder'],
  ['[card trip v1] user pressed "Book it" (book)', 'Book it'],
  ['[connection google] connected Google', 'Connected Google'],
])('%j reads as %j', (text, preview) => expect(plainPreview(text)).toBe(preview));

test('a megabyte of opened brackets takes no time', () => {
  const begun = performance.now();
  // No bracket closes here. The link pattern gives up at the next "[", where one that ran on to
  // the end from each start would take time that grows with the square of the length.
  plainPreview('['.repeat(1_000_000));
  plainPreview('```'.repeat(300_000));
  plainPreview('\nMEDIA:'.repeat(150_000));
  expect(performance.now() - begun).toBeLessThan(3000);
});
