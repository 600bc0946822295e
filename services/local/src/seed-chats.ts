// What the seeded account has talked about.

import type { Play } from './run';
import { approval } from './scenes/approval';
import { longTask } from './scenes/long-task';

/**
 * A past chat is a script and not a stored transcript: the answers come from running its plays.
 */
interface PastChat {
  title: string;
  /** How long ago it began, in minutes. */
  ago: number;
  /** Its approvals are on Auto. */
  auto?: true;
  /**
   * What the user wrote and the play that answers it, in the order of the conversation. It is the
   * same `Play` that scenes have, so `hours` and `builds` can borrow theirs from a scene.
   */
  messages: [text: string, play: Play][];
}

/**
 * Counted in minutes, like `ago`: a day is 1440, so three days are 4320.
 */
const HOUR = 60;
const DAY = 24 * HOUR;

/**
 * The replies repeat what the tools returned just before, such as the sunny Saturday, the train
 * every 20 minutes and the 25 minutes by metro. Change a result and its reply together.
 */
const lisbon: PastChat = {
  title: 'A weekend in Lisbon',
  ago: 3 * DAY,
  messages: [
    [
      'We fly to Lisbon on Friday evening and back on Sunday night. What should we do?',
      async (ruvo) => {
        await ruvo.think('Two full days. Weather first, since the coast only makes sense when it is dry.');
        await ruvo.use(
          'weather',
          { location: 'Lisbon' },
          { days: ['Saturday: sunny, 24 °C', 'Sunday: showers, 19 °C'] },
        );
        await ruvo.use(
          'web_search',
          { query: 'Lisbon weekend without queues' },
          {
            results: [
              {
                title: 'Lisbon in two days',
                url: 'https://travel.example/lisbon',
                description: 'By tram and on foot.',
              },
              {
                title: 'Sintra by train',
                url: 'https://trains.example/sintra',
                description: 'Every 20 minutes.',
              },
            ],
          },
        );
        await ruvo.say(`Saturday will be sunny and Sunday wet, so spend them in that order:

**Saturday**
- Take the early train to Sintra and be at the palace when it opens.
- Go on to the sea at Cascais; there is a train back every 20 minutes.

**Sunday**
- The tile museum in the morning: it is dry and rarely full.
- Lunch in Alfama, then tram 28 back to your bags.`);
      },
    ],
    [
      'How do we get from the airport to Alfama?',
      async (ruvo) => {
        await ruvo.use(
          'maps',
          { action: 'route', from: 'Lisbon Airport', destination: 'Alfama' },
          { minutes: 25, mode: 'metro' },
        );
        await ruvo.say(
          'By metro in about 25 minutes: the red line to São Sebastião, then the blue one to Santa Apolónia. The last train leaves at 1:00.',
        );
      },
    ],
    [
      'Perfect. And a place for dinner on Friday, late?',
      (ruvo) =>
        ruvo.say(
          'Most kitchens in Alfama close at 23:00. If you land on time you make it; otherwise the market hall at Cais do Sodré serves until midnight.',
        ),
    ],
  ],
};

const invoices: PastChat = {
  title: 'Invoice totals off by a cent',
  ago: 26 * HOUR,
  messages: [
    [
      'Some invoices are a cent off the sum of their lines. Can you find out why?',
      async (ruvo) => {
        await ruvo.use('search_files', { pattern: 'toFixed' }, { files: ['src/invoice/total.ts'] });
        await ruvo.use(
          'read_file',
          { path: 'src/invoice/total.ts' },
          { content: 'const total = lines.reduce((sum, line) => sum + line.price * line.count, 0);' },
        );
        await ruvo.say(
          'The total adds up the exact prices and rounds once, while each line is rounded by itself. I’ll round the lines first.',
        );
        // The patch starts at the left margin because a template literal keeps each space, and in
        // a diff the first column has a meaning. The header counts 3 old and 4 new lines: one goes
        // and two come. Two lines of 1.004 show why it helps: rounded once, 2.008 becomes 2.01,
        // while the new code adds 100 + 100 cents and gets 2.00.
        await ruvo.edit(
          'src/invoice/total.ts',
          `--- a/src/invoice/total.ts
+++ b/src/invoice/total.ts
@@ -12,3 +12,4 @@
 export function invoiceTotal(lines: Line[]) {
-  return round(lines.reduce((sum, line) => sum + line.price * line.count, 0));
+  const cents = lines.map((line) => Math.round(line.price * line.count * 100));
+  return cents.reduce((sum, line) => sum + line, 0) / 100;
 }
`,
        );
        await ruvo.use('terminal', { command: 'npm test' }, { exit_code: 0, stdout: '48 passed' });
        // The 48 has to match the output of the test run above.
        await ruvo.say('Fixed: the total is now the sum of what the lines show. All 48 tests pass.');
      },
    ],
  ],
};

const boat: PastChat = {
  title: 'A name for the boat',
  ago: 5 * HOUR,
  messages: [
    [
      'We need a name for a small blue sailing boat. One word.',
      (ruvo) => ruvo.say('**Kingfisher.** Small, blue, and quick over the water.'),
    ],
  ],
};

/**
 * Shared by the loop, the progress labels and the messages, so they agree on the number.
 */
const VIDEOS = 75;

const videos: PastChat = {
  title: 'Lecture videos',
  ago: 4,
  messages: [
    [
      'Please convert my lecture videos so that they play on the old projector.',
      async (ruvo) => {
        await ruvo.say(`There are ${VIDEOS} of them, so this takes a while. You can close the app.`);
        // The result comes from a function again, so the closing message waits until the loop is
        // through.
        await ruvo.use(
          'terminal',
          { command: 'convert-videos lectures/ --format mpeg2' },
          async (progress) => {
            for (let done = 1; done <= VIDEOS; done++) {
              // One wait for each video: 75 × 20 000 ms makes 25 minutes for the whole run.
              await ruvo.wait(20_000);
              // The share is rounded to whole percent: 1 of 75 gives 1, 38 give 51 and the last
              // gives 100. Counting from 1 reports a video after its wait and lets the loop end at
              // exactly 100.
              progress(Math.round((100 * done) / VIDEOS), `${done} of ${VIDEOS} videos`);
            }
            return { exit_code: 0, stdout: `${VIDEOS} videos converted` };
          },
        );
        await ruvo.say(`All ${VIDEOS} videos are converted. They are in \`lectures/projector\`.`);
      },
    ],
  ],
};

/**
 * The one chat here with its approvals on Auto. It borrows the play of the `longTask` scene, so a
 * change to that scene changes this chat too.
 */
const hours: PastChat = {
  title: 'Summer opening hours',
  ago: 2 * HOUR,
  auto: true,
  messages: [
    ['We open until 8 from tomorrow. Please put that on our website and tell Maria.', longTask.play],
  ],
};

/**
 * Borrows its play from the `approval` scene and leaves `auto` out, so its approvals are not on
 * Auto.
 */
const builds: PastChat = {
  title: 'Free some space',
  ago: 12,
  messages: [['My Ruvo computer is nearly full. What can go?', approval.play]],
};

/**
 * Ordered from the oldest to the newest: 4320, 1560, 300, 120, 12 and 4 minutes ago. A new chat
 * goes where its `ago` puts it if that order is to hold.
 */
export const PAST_CHATS = [lisbon, invoices, boat, hours, builds, videos];
