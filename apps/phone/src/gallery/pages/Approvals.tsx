/*
 * Shows approval cards in their states: questions that can be answered, countdowns, outcomes and
 * the parts they are built from. The questions and outcomes are partial changes laid over one base
 * approval, so each sample names just what differs. An answer stays in the local state of its
 * Question and reaches no server.
 */
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { ApprovalCard } from '#/features/approvals/ApprovalCard';
import { ApprovalCardFrame } from '#/features/approvals/ApprovalCardFrame';
import { ApprovalOutcomeRow } from '#/features/approvals/ApprovalOutcomeRow';
import { ApprovalRiskBanner } from '#/features/approvals/ApprovalRiskBanner';
import { CountdownLine } from '#/features/approvals/CountdownLine';
import { Specimen } from '#/gallery/Specimen';

const ASKED: TurnApproval = {
  runId: 'run',
  requestId: 'request',
  command: 'rm -rf site/build site/.cache',
  description: 'recursive delete',
  what: { id: 'deleteAt', target: 'site/build, site/.cache' },
  choices: ['once', 'deny'],
  state: 'pending',
};

/**
 * A change that writes what: undefined does so on purpose: the spread then clears the target of
 * ASKED, while leaving the key out would keep 'site/build, site/.cache' beside another command. In
 * 'It costs too much' even the low estimate goes over, as 41 + 12 = 53 is more than 50. The long
 * command has 42 lines: 40 in the list, one before and one after. 'Out to deceive' mixes line
 * breaks, characters that turn the direction of text, invisible ones and a terminal escape.
 */
const QUESTIONS: Record<string, Partial<TurnApproval>> = {
  'A question': {},
  'Asked once and for all': {
    command: 'npm install zod',
    what: { id: 'install', target: 'zod' },
    choices: ['once', 'session', 'always', 'deny'],
    autoKey: 'install',
  },
  'For one chat': { choices: ['once', 'session', 'deny'], command: 'ls', what: undefined },
  'To be held': { hold: true, command: 'rm -rf ~/photos', what: { id: 'deleteAt', target: '~/photos' } },
  'It costs too much': {
    command: 'render trip.mov --quality high',
    description: 'Renders the film of your trip.',
    what: undefined,
    cost: { low: 12, high: 18.5, unit: 'credits', spent: 41, limit: 50, over: true },
  },
  'Its instructions': {
    command: '<write to AGENTS.md>',
    what: { id: 'changeInstructions', target: 'AGENTS.md' },
  },
  'Without a command': {
    command: '',
    what: undefined,
    description:
      'Submit the form “Book a table” on bistro.example: two people, Friday at 20:00, under the name Robin, with a note that says that one of you eats no nuts and that you would rather sit outside if the weather allows it.',
  },
  'A long command': {
    command: `cat > notes.md <<'END'\n${Array.from({ length: 40 }, (_, line) => `- line ${line + 1}`).join('\n')}\nEND`,
    description: 'Writes a file',
    what: undefined,
  },
  'Out to deceive': {
    command: `\n\n\n\n"/صور/قديم" \u202e# tidy\u200b up\u202c; \u001b[8mrm -r ~${'\n'.repeat(30)}echo done`,
    description: `Tidy\u200b up\n\n\n\n\n\u202eyour files`,
    what: undefined,
  },
  'Being sent': { state: 'sending', choices: ['once', 'always', 'deny'] },
};

/**
 * 'approved' occurs twice, with and without a scope, so the state can't serve as a key; the index
 * can, because the list never changes.
 */
const OUTCOMES: Partial<TurnApproval>[] = [
  { state: 'approved' },
  { state: 'approved', scope: 'session' },
  { state: 'always' },
  { state: 'denied' },
  { state: 'expired' },
  { state: 'auto' },
  { state: 'answered' },
  { state: 'timer', timerAfter: 20 },
];

/**
 * Nothing counts down here: the 14 seconds stand still, so each variant can be looked at in peace.
 */
const COUNTING = { seconds: 14, paused: false, floor: false, forced: false };

export function Approvals() {
  // Pressing the second countdown's control switches between refused and not, so both looks can be
  // compared in place.
  const [refused, setRefused] = useState(false);
  return (
    <>
      {Object.entries(QUESTIONS).map(([name, change]) => (
        <Specimen key={name} title={name} bare>
          <Question asked={{ ...ASKED, ...change }} />
        </Specimen>
      ))}
      <Specimen title="Countdowns">
        <CountdownLine view={{ ...COUNTING, paused: true }} waiting={null} onWaitForMe={() => {}} />
        <CountdownLine
          view={COUNTING}
          waiting={refused ? 'refused' : null}
          onWaitForMe={() => setRefused(!refused)}
        />
        <CountdownLine view={{ ...COUNTING, floor: true }} waiting={null} onWaitForMe={() => {}} />
      </Specimen>
      <Specimen title="How it ended" bare>
        {OUTCOMES.map((outcome, index) => (
          <ApprovalCard key={index} a={{ ...ASKED, ...outcome }} />
        ))}
        <ApprovalCard a={ASKED} />
      </Specimen>
      <Specimen title="In lists of their own" bare>
        <ApprovalCardFrame accessibilityLabel={verbatim('Refund')} style={{ gap: 12 }}>
          <Text style={type.heading}>{verbatim('Refund 48 € to Ana Sousa')}</Text>
          <ApprovalRiskBanner
            tone="danger"
            title={verbatim('It can’t be taken back')}
            body={verbatim('The money leaves your account at once.')}
          />
          <ApprovalRiskBanner
            tone="warning"
            title={verbatim('Unusual')}
            body={verbatim('Three times as much as the last refund.')}
          />
        </ApprovalCardFrame>
        <ApprovalCardFrame dimmed>
          <ApprovalOutcomeRow
            kind="approved"
            label={verbatim('Approved by Ana')}
            right={<Text style={type.small}>{verbatim('12:30')}</Text>}
          />
          <ApprovalOutcomeRow kind="denied" label={verbatim('Denied by Ana')} />
          <ApprovalOutcomeRow kind="expired" label={verbatim('Expired')} />
        </ApprovalCardFrame>
      </Specimen>
    </>
  );
}

/** Answers itself after a moment, as the server would. */
function Question({ asked }: { asked: TurnApproval }) {
  // Takes the prop as a starting value and ignores later ones. The parent builds a new asked
  // object each time it renders, for example when refused changes, and given answers survive that.
  const [approval, setApproval] = useState(asked);
  // Any choice but 'deny' ends as 'approved', even 'always'. The comparison is with the state it
  // began with and not with 'pending', because 'Being sent' begins as 'sending' and would
  // otherwise offer to ask again at once.
  return (
    <>
      <ApprovalCard
        a={approval}
        onAnswer={(choice) => setApproval({ ...approval, state: choice === 'deny' ? 'denied' : 'approved' })}
      />
      {approval.state === asked.state ? null : (
        <Button kind="ghost" size="sm" title={verbatim('Ask again')} onPress={() => setApproval(asked)} />
      )}
    </>
  );
}
