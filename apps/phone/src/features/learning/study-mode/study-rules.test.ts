/*
 * Pins down who decides the study mode and what goes into a message's metadata.
 */
import { expect, test } from 'vitest';
import { chatMetadata, chipState } from './study-rules';

test('a teacher decides over what a student has chosen', () => {
  expect(chipState('cram', null)).toEqual({ mode: 'cram', locked: false });
  // A policy that leaves the choice to students gives the same result as no policy.
  expect(chipState('cram', { tutorMode: 'student_choice' })).toEqual({ mode: 'cram', locked: false });
  expect(chipState('cram', { tutorMode: 'socratic' })).toEqual({
    mode: 'socratic',
    locked: true,
    reason: 'Socratic mode is set by your teacher for this class.',
  });
});

test('messages tell only what there is to tell', () => {
  // The empty classId is dropped, and `locked` doesn't go into the message.
  expect(chatMetadata({ mode: 'cram', locked: false }, { setId: 's', classId: '' })).toEqual({
    edu: { mode: 'cram', setId: 's' },
  });
  // The result is undefined, not an object with an empty `edu`.
  expect(chatMetadata({ locked: false }, {})).toBeUndefined();
});
