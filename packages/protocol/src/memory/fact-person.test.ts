/*
 * Pins how remembered facts are reworded in both directions: from storage to the person they are
 * about, and from what that person typed back to storage. Each direction has a table of pairs that
 * are compared exactly, blanks and apostrophes included. A last test puts a time limit on very
 * long texts, which the patterns behind both functions must keep.
 */
import { expect, test } from 'vitest';
import { factForYou } from './fact-for-you';
import { factFromYou } from './fact-from-you';

// The odd results are meant to stay. "Also often still never" is four adverbs, and the search for
// a verb reads four words at most, so "eats" is never reached. The comma after "really" stops the
// search as well.
test.each([
  ['The user likes cats.', 'You like cats.'],
  ["The user's dog is called Rex.", 'Your dog is called Rex.'],
  ['The user no longer drinks coffee.', 'You no longer drink coffee.'],
  ['The user studies law.', 'You study law.'],
  ['The user ties knots, and the user goes running.', 'You tie knots, and you go running.'],
  ['User is a nurse and works nights.', 'You are a nurse and works nights.'],
  ['The user isn’t vegan.', 'You aren’t vegan.'],
  ['The user also often still never eats meat.', 'You also often still never eats meat.'],
  ['The user really, truly loves jazz.', 'You really, truly loves jazz.'],
  ['Dana and the user like hiking.', 'Dana and you like hiking.'],
  ['Dana helps the user always.', 'Dana helps you always.'],
  ['A user asked about it.', 'A user asked about it.'],
  ['Dana wants the user-friendly one.', 'Dana wants the user-friendly one.'],
  ['The user likes their coffee black.', 'You like your coffee black.'],
  ['The user has a cat and they feed it twice.', 'You have a cat and you feed it twice.'],
  ['The user says they  has time.', 'You say you have time.'],
  ['The user and their sister share a flat.', 'You and their sister share a flat.'],
  ['The user likes cats. They have two.', 'You like cats. They have two.'],
  ['I am a teacher.', 'You are a teacher.'],
  ["I'm vegetarian and my partner isn't.", "You're vegetarian and your partner isn't."],
  ['My sister and I go climbing.', 'Your sister and you go climbing.'],
  ['Iñaki is my cousin.', 'Iñaki is my cousin.'],
  ['I’ve met Iñaki.', "You've met Iñaki."],
  ['Likes tea.', 'Likes tea.'],
  ['', ''],
])('%j is shown as %j', (stored, shown) => {
  expect(factForYou(stored)).toBe(shown);
});

// What stands before "you" decides its form: after "When" it begins a clause and becomes "I",
// after "for" it becomes "me".
test.each([
  ["You're allergic to nuts.", "I'm allergic to nuts."],
  ['Your sister lives in Oslo.', 'My sister lives in Oslo.'],
  ['Dana told you about it.', 'Dana told me about it.'],
  ['You are a teacher and you like tea.', 'I am a teacher and I like tea.'],
  ['When you travel, book trains for you.', 'When I travel, book trains for me.'],
  ['Yours is the blue car.', 'mine is the blue car.'],
  ["You love Hawai'i, i.e. its beaches.", "I love Hawai'i, i.e. its beaches."],
  ['Likes tea, i.e. not coffee.', 'Likes tea, i.e. not coffee.'],
])('%j is stored as %j', (typed, stored) => {
  expect(factFromYou(typed)).toBe(stored);
});

test('a long text takes no longer than its length', () => {
  const begun = performance.now();
  // One huge run of blanks before one huge word would expose a pattern that tries the same
  // characters again and again.
  factForYou(`The user ${' '.repeat(50_000)}${'a'.repeat(50_000)}`);
  // Makes 5,001 single "you", and the text before each one is examined.
  factFromYou(`You ${'you '.repeat(5_000)}`);
  // In milliseconds, for both calls together.
  expect(performance.now() - begun).toBeLessThan(1000);
});
