/*
 * Offers buttons that each ask for approval to create a calendar event, with the host that handles
 * such requests below them. A press goes through ask, which completes the sample arguments with
 * the facts of the tool and calls askPhoneApproval. The host gets no props from this page.
 */
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { PhoneApprovalHost } from '#/features/phone-tools/PhoneApprovalHost';
import { VERB_BY_TOOL } from '#/features/phone-tools/verbs';
import { Specimen } from '#/gallery/Specimen';
import { clock } from '#/platform/clock';
import { askPhoneApproval } from '#/state/account/phone-approvals';

const DENTIST = { title: 'Dentist', start: '2027-01-08T10:00:00Z', location: '12 Harbour Street' };

/**
 * The notes run to twelve lines, from "8:30 Talk 1" to "19:30 Talk 12".
 */
const CONFERENCE = {
  title:
    'Conference on the history of night trains between the Baltic and the Adriatic, with a visit to the depot',
  start: '2027-03-04T08:30:00Z',
  end: '2027-03-06T17:00:00Z',
  location: 'Maison de la Culture, 1200 Boulevard Saint-Laurent, Montréal',
  notes: Array.from({ length: 12 }, (_, hour) => `${8 + hour}:30 Talk ${hour + 1}, in the large hall`).join(
    '\n',
  ),
  guests: ['ada@example.com', 'grace@example.com', 'robin@example.com'],
};

/**
 * Thirty line breaks push the end of the title far down, U+202E reverses it, the start is no date,
 * and the notes end in zero-width spaces.
 */
const DECEPTIVE = { title: `Tea${'\n'.repeat(30)}\u202eat 5`, start: 'Monday', notes: 'Hidden:\u200b\u200b' };

/**
 * Lives outside the component, so the ids go on counting (call-1, call-2) when the page is left
 * and opened again.
 */
let calls = 0;

/**
 * A tool without a preview, or one whose preview gives nothing, falls back to its summary. The
 * deadline is a minute from the press, not from the opening of the page.
 */
function ask(args: Record<string, unknown>, biometric = false) {
  const { tool, tier, summary, preview } = VERB_BY_TOOL.get('phone.calendar.create')!;
  void askPhoneApproval({
    callId: `call-${++calls}`,
    tool,
    tier,
    summary,
    preview: preview?.(args) ?? summary,
    args,
    biometric,
    deadline: clock.now() + 60_000,
  });
}

/**
 * The second request is made at once, before the first can be answered.
 */
function askTwice() {
  ask(DENTIST);
  ask({ ...DENTIST, title: 'Flowers for the dentist' });
}

const REQUESTS: Record<string, () => void> = {
  'An event': () => ask(DENTIST),
  'A long event': () => ask(CONFERENCE),
  'Out to deceive': () => ask(DECEPTIVE),
  'Two at once': askTwice,
  'Only its owner may': () => ask(DENTIST, true),
};

export const PhoneRequests = () => (
  <Specimen title="What Ruvo wants to do with the phone">
    {Object.entries(REQUESTS).map(([name, onPress]) => (
      <Button key={name} kind="secondary" title={verbatim(name)} onPress={onPress} />
    ))}
    <PhoneApprovalHost />
  </Specimen>
);
