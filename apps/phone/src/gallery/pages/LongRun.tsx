/*
 * Draws a long chat whose last answer is still streaming, with a field and a button below it that
 * rise with the keyboard. The earlier turns and the run are built once, when the module loads.
 * After that the run lives in the state of the page, and each press replaces it with a longer
 * copy. Steps are tied to the text by offsets into it, so text may be added at the end but not
 * before them.
 */
import type { ToolStep, Turn, TurnApproval } from '@ruvo/client/transcript/turns';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { useLiftedByKeyboard } from '#/design/fields/above-keyboard';
import { Field } from '#/design/fields/Field';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { Thread } from '#/features/thread/list/Thread';
import { TurnView } from '#/features/thread/TurnView';

/**
 * A fixed time, so the times of the steps are the same at each start.
 */
const BEGUN = Date.parse('2026-05-04T09:00:00Z');

/** What each third of the run says, and how many steps follow. */
const PIECES = [
  'I’ll look at what takes up the room first.',
  'Most of it is old builds. Before I delete anything, I make sure that nothing else uses them.',
  'Two folders are safe to delete. The third one is still linked from the website.',
];
const CALLS: Pick<ToolStep, 'name' | 'args'>[] = [
  { name: 'terminal', args: { command: 'du -sh /opt/data/*' } },
  { name: 'read_file', args: { path: 'site/package.json' } },
  { name: 'search_files', args: { pattern: 'build/assets' } },
  { name: 'web_search', args: { query: 'is the npm cache safe to delete' } },
  { name: 'computer_use', args: { action: 'screenshot' } },
];

const TODOS = ['Find what is large', 'Check who uses it', 'Delete what is safe', 'Measure again'];

/**
 * Makes ten steps that sit at the end of the given text. The number of the first one goes on from
 * the steps before, which keeps the ids unique across the run.
 */
function stepsAfter(text: string, from: number): ToolStep[] {
  return Array.from({ length: 10 }, (_, index) => {
    // Step 17 is the one that fails: the second group starts at 10, so it is the eighth of that
    // group.
    const failed = from + index === 17;
    // Steps begin 4 seconds apart and last 2.5, so they never overlap. Step 17 runs from 68 to
    // 70.5 seconds after the start.
    const startedAt = BEGUN + (from + index) * 4000;
    return {
      id: `step ${from + index}`,
      ...(CALLS[index % CALLS.length] as (typeof CALLS)[number]),
      preview: null,
      status: failed ? 'failed' : 'done',
      ...(failed && { error: 'du: cannot read directory: Permission denied' }),
      startedAt,
      endedAt: startedAt + 2500,
      textOffset: text.length,
    };
  });
}

function longRun(): Pick<Turn, 'text' | 'steps'> {
  let text = '';
  // The first two tasks are completed, the third is in progress and the fourth is pending.
  const plan = TODOS.map((content, index) => ({
    id: String(index),
    content,
    status: index < 2 ? 'completed' : index === 2 ? 'in_progress' : 'pending',
  }));
  // The plan comes first, at offset 0, before any text.
  const steps: ToolStep[] = [
    {
      id: 'plan',
      name: 'todo',
      args: { todos: plan },
      preview: null,
      status: 'done',
      endedAt: BEGUN,
      textOffset: 0,
    },
  ];
  for (const piece of PIECES) {
    // The text grows before its steps are made, because they take its new length as their offset.
    // The blank line goes between pieces, not before the first.
    text += text ? `\n\n${piece}` : piece;
    // One is taken off for the plan. The groups thus start at 0, 10 and 20, and the ids run from
    // "step 0" to "step 29".
    steps.push(...stepsAfter(text, steps.length - 1));
  }
  return { text, steps };
}

const question = (requestId: string, folder: string): TurnApproval => ({
  runId: 'run',
  requestId,
  command: `rm -rf ${folder}`,
  description: 'recursive delete',
  choices: ['once', 'deny'],
  state: 'pending',
});

const message = (id: string, text: string): Turn => ({ id, role: 'user', text, steps: [], status: 'done' });
/**
 * The same turn as a message, with the role replaced by the later property.
 */
const answer = (id: string, text: string): Turn => ({ ...message(id, text), role: 'assistant' });

/**
 * Twenty pairs of question and answer are flattened into 40 turns, and the open question makes 41.
 */
const EARLIER: Turn[] = [
  ...Array.from({ length: 20 }, (_, index) => [
    message(`question ${index}`, `Is there room for ${index + 1} more photos?`),
    answer(`answer ${index}`, 'There is. Your Ruvo computer has 12 GB left, and a photo takes some 4 MB.'),
  ]).flat(),
  message('last question', 'My Ruvo computer is nearly full. What can go?'),
];

/**
 * Order matters here: the built text and steps replace the empty ones, and "streaming" replaces
 * "done".
 */
const RUN: Turn = {
  ...answer('last answer', ''),
  ...longRun(),
  status: 'streaming',
  startedAt: BEGUN,
  approvals: [question('first', 'build'), question('second', 'cache')],
};

const MORE = 'While you think about it, I measure how much the caches of the browser take up.';

const nothing = () => {};
/**
 * Stands outside the component, so the thread gets the same function at each drawing. The last
 * turn is known by its id.
 */
const draw = (turn: Turn) => (
  <TurnView
    t={turn}
    last={turn.id === 'last answer'}
    onAnswer={nothing}
    onRetry={nothing}
    onBranch={nothing}
  />
);

/** A chat in the middle of a run with thirty steps. Its answer grows, above and below what can be seen, with each press. */
export function LongRun() {
  const [run, setRun] = useState(RUN);
  // Both texts are only added to at the end, so the offsets of the steps still hold. The thinking
  // starts out undefined and is taken as empty.
  const grow = () =>
    setRun({ ...run, text: `${run.text}\n\n${MORE}`, thinking: `${run.thinking ?? ''}The caches, too.\n` });
  return (
    <View style={{ flex: 1 }}>
      <Thread turns={[...EARLIER, run]} render={draw} testID="thread" />
      <Animated.View style={[styles.bottom, useLiftedByKeyboard()]}>
        <Field label={verbatim('Message')} />
        <Button size="sm" kind="secondary" title={verbatim('Go on')} onPress={grow} />
      </Animated.View>
    </View>
  );
}

const styles = themed(() => StyleSheet.create({ bottom: { padding: space(3), backgroundColor: colors.bg } }));
