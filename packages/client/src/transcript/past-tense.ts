/** What the assistant is doing, by the word that begins it, and what it then has done. */
const PAST = new Map([
  ['opening', 'Opened'],
  ['checking', 'Checked'],
  ['inspecting', 'Inspected'],
  ['taking', 'Took'],
  ['reading', 'Read'],
  ['clicking', 'Clicked'],
  ['typing', 'Typed'],
  ['searching', 'Searched'],
  ['scrolling', 'Scrolled'],
  ['filling', 'Filled in'],
  ['looking', 'Looked'],
  ['going', 'Went'],
  ['finding', 'Found'],
  ['navigating', 'Navigated'],
  ['selecting', 'Selected'],
  ['submitting', 'Submitted'],
  ['waiting', 'Waited'],
  ['getting', 'Got'],
  ['logging', 'Logged'],
  ['signing', 'Signed'],
  ['adding', 'Added'],
  ['closing', 'Closed'],
  ['switching', 'Switched'],
  ['capturing', 'Captured'],
  ['extracting', 'Extracted'],
  ['verifying', 'Verified'],
  ['entering', 'Entered'],
  ['choosing', 'Chose'],
  ['pressing', 'Pressed'],
  ['loading', 'Loaded'],
  ['visiting', 'Visited'],
  ['comparing', 'Compared'],
  ['collecting', 'Collected'],
  ['confirming', 'Confirmed'],
  ['booking', 'Booked'],
  ['paying', 'Paid'],
  ['sending', 'Sent'],
  ['accepting', 'Accepted'],
  ['dismissing', 'Dismissed'],
  ['trying', 'Tried'],
  ['retrying', 'Retried'],
  ['starting', 'Started'],
  ['continuing', 'Continued'],
  ['returning', 'Returned'],
]);

/** "Checking the price" becomes "Checked the price"; a phrase that begins with another word stays. */
export function pastTense(phrase: string): string {
  const word = /^\w+/.exec(phrase)?.[0] ?? '';
  const past = PAST.get(word.toLowerCase());
  return past ? past + phrase.slice(word.length) : phrase;
}
