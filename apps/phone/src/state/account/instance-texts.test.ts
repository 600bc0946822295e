/*
 * Checks the words for an instance: a place in line wins over any status but `running`, and waits
 * round up to whole minutes, so 61 seconds reads as 2.
 */
import { expect, test } from 'vitest';
import { instanceView } from './instance-texts';

test.each([
  ['waking', 'open', { position: 1, etaSec: 30 }, 'In line', "You're next · Any moment now"],
  ['asleep', 'open', { position: 4 }, 'In line', '3 ahead of you · As soon as a spot frees up'],
  ['asleep', 'open', { position: 2, etaSec: 60 }, 'In line', '1 ahead of you · About 1 minute'],
  ['asleep', 'open', { position: 0, etaSec: 61 }, 'In line', "You're next · About 2 minutes"],
  ['running', 'open', { position: 1 }, 'Online', 'Live connection'],
  ['running', 'connecting', null, 'Running', 'Reconnecting…'],
  [undefined, 'off', null, '…', null],
] as const)('%s, %s, %o', (status, live, queue, label, subtitle) => {
  // `toMatchObject` leaves `tone` and `title` unchecked.
  expect(instanceView(status, live, queue)).toMatchObject({ label, subtitle });
});
