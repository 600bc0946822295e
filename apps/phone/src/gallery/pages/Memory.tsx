/*
 * Draws the parts of the memory screens from fixed samples, with handlers that change nothing. The
 * selection among the proposals is the one thing that moves, and it lives in a small component of
 * its own. The reset resolves to true without resetting anything, and the loading state is held as
 * slow and not yet loaded.
 */
import type { MemoryFact, ReviewProposal } from '@ruvo/protocol/memory/memory-records';
import type { SkillNode, SkillTool } from '@ruvo/protocol/memory/skill-records';
import { useState } from 'react';
import { Card } from '#/design/surfaces/Card';
import { LoadState } from '#/features/memory/LoadState';
import { ResetZone } from '#/features/memory/overview/ResetZone';
import { UndoReset } from '#/features/memory/overview/UndoReset';
import { ProposalRow } from '#/features/memory/review/ProposalRow';
import { skillRow } from '#/features/memory/skills/SkillRow';
import { ToolCard } from '#/features/memory/skills/ToolCard';
import { FactBlock } from '#/features/memory/topic/FactBlock';
import { Specimen } from '#/gallery/Specimen';

/**
 * The facts differ in which optional fields they carry, and the last has a text alone, made long
 * by repeating a phrase four times. The texts serve as keys in the list, so no two may be the
 * same.
 */
const FACTS: MemoryFact[] = [
  { text: 'The user likes their coffee black.', date: '2026-04-11', source: 'chat-1' },
  { text: 'The user takes magnesium.', date: '2026-10-01', source: 'user', sensitivity: 'sensitive' },
  { text: "The user's knee needs rest.", source: 'import', tier: 'short', until: '2026-01-20' },
  {
    text: `The user is writing a travel guide to the Azores ${'and to every other island nearby, '.repeat(4)}too.`,
  },
];

/**
 * One proposal of each kind that is drawn here. The merge joins two facts that differ in a capital
 * letter and the full stop, and brings the text that replaces them. The conflict brings no such
 * text. The ids serve as keys and as the selection, so they must differ.
 */
const PROPOSALS: ReviewProposal[] = [
  {
    id: 'merge',
    kind: 'merge',
    status: 'pending',
    source: 'rules',
    reason: 'duplicate',
    facts: [{ text: 'Dana is allergic to nuts.', date: '2026-04-11' }, { text: 'dana is allergic to nuts' }],
    text: 'Dana is allergic to nuts.',
  },
  {
    id: 'resolve',
    kind: 'resolve',
    status: 'pending',
    reason: 'conflict',
    facts: [{ text: 'The user lives in Lisbon.', date: '2026-09-14' }, { text: 'The user lives in Porto.' }],
  },
  {
    id: 'remove',
    kind: 'remove',
    status: 'pending',
    reason: 'It was for a while only.',
    facts: [{ text: "The user's knee needs rest." }],
  },
];

/**
 * A branch without children, a learned leaf and a locked one, whose long path and description try
 * how the row wraps.
 */
const SKILLS: SkillNode[] = [
  { kind: 'branch', path: 'travel', name: 'travel', children: [] },
  { kind: 'leaf', path: 'money/monthly-report', name: 'report', learned: true, description: 'On Mondays' },
  {
    kind: 'leaf',
    path: 'work/write-the-long-quarterly-letter-to-everybody',
    name: 'letter',
    locked: true,
    description: 'How the letter is written that goes to everybody who has ever asked for one',
  },
];

/**
 * The code is a string for the card to show and is not run here.
 */
const CODE: SkillTool = {
  review: { verdict: 'changed', reasons: ['Reads only the files that it is given.'] },
  version: 3,
  permissions: ['Files: the reports folder', 'Network: none'],
  code: 'export const total = (rows) => rows.length;\n',
};

const nothing = () => {};

export const Memory = () => (
  <>
    <Specimen title="Facts">
      <Card>
        {FACTS.map((fact) => (
          <FactBlock key={fact.text} fact={fact} onAct={nothing} />
        ))}
      </Card>
    </Specimen>
    <Specimen title="What a review suggests">
      <Card>
        <Proposals />
      </Card>
    </Specimen>
    <Specimen title="Skills">
      <Card>{SKILLS.map((node) => skillRow(node, nothing))}</Card>
    </Specimen>
    <Specimen title="Code that a skill brings">
      <ToolCard tool={CODE} />
    </Specimen>
    <Specimen title="An assistant that wakes up">
      <LoadState loaded={false} error={null} slow onRetry={nothing} />
    </Specimen>
    <Specimen title="A reset, and the way back">
      <UndoReset
        undo={{ id: 'r', at: '2026-03-04T10:00:00Z', expires: '2026-03-11T10:00:00Z' }}
        busy={false}
        onUndo={nothing}
      />
      <ResetZone onReset={async () => true} />
    </Specimen>
  </>
);

/**
 * Keeps the selection apart, so a press draws these rows again and not the whole page.
 */
function Proposals() {
  // One id is held, so choosing a proposal lets go of the one before. Pressing the selected one
  // again leaves it selected. The start value has to match an id above.
  const [selected, setSelected] = useState('merge');
  return PROPOSALS.map((proposal) => (
    <ProposalRow
      key={proposal.id}
      proposal={proposal}
      selected={proposal.id === selected}
      onToggle={() => setSelected(proposal.id)}
      swapping={false}
      disabled={false}
      onSwap={nothing}
    />
  ));
}
