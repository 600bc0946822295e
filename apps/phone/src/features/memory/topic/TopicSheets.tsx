/*
 * Holds the sheets in which a topic and its facts are changed, and sends what is entered there.
 * `sheet.kind` decides which one is open, and `stored`, the text of the fact it was opened for,
 * tells the server which fact is meant. Changes that stay within this topic go through the
 * screen's `changeTopic`. Moves, merges and additions to another topic are sent on their own and
 * checked by reading the places involved. After a move, unsaved texts are put under their new keys
 * before the page goes on.
 */
import type { FactMeta, MemoryFact, MemoryNode } from '@ruvo/protocol/memory/memory-records';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { verbatim } from '#/design/text/verbatim';
import { attempt, type Change, ChangedElsewhere, change, ifMoved, takeAway } from '#/features/memory/change';
import { hasFact } from '#/features/memory/has-fact';
import { memoryRoute, moveTargets, placeOf } from '#/features/memory/paths';
import { AddFactSheet } from '#/features/memory/sheets/AddFactSheet';
import { FactOptionsSheet } from '#/features/memory/sheets/FactOptionsSheet';
import { PathSheet } from '#/features/memory/sheets/PathSheet';
import { TextSheet } from '#/features/memory/sheets/TextSheet';
import { factKey, moveTexts, summaryKey } from '#/features/memory/written-texts';
import { trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { ifGone } from '#/state/connection/sure';
import { moveWritten } from '#/state/records/useWritten';
import { factEditing } from './fact-editing';

/**
 * A fact comes with exactly those kinds that act on one, and the check for "fact" below relies on
 * that.
 */
export type OpenSheet =
  | { kind: 'summary' | 'add' | 'moveTopic' | 'merge' }
  | { kind: 'edit' | 'options' | 'move'; fact: MemoryFact }
  | null;

interface TopicSheetsProps {
  topic: MemoryNode;
  name: string;
  path: string;
  /**
   * Stays empty until the tree has loaded once.
   */
  paths: readonly string[];
  sheet: OpenSheet;
  /** It is nowhere any more: what is written about it begins it anew. */
  isGone: boolean;
  onClose: () => void;
  change: Change<{ node: MemoryNode }>;
  /**
   * Needed after moves, whose answers don't reach the page's data.
   */
  reload: () => Promise<void>;
}

const GONE = 'This fact was changed or deleted elsewhere. Save to add yours as a new one.';

/**
 * Used twice: the picker refuses places in `paths` with it, and `moveTopic` throws it for one that
 * only the server knows of.
 */
const TAKEN = 'There is already a topic there. Use Merge into…';

/**
 * Whether the fact already is as `meta` wants it. No sensitivity counts as "normal", and any tier
 * but "short" counts as kept, even a missing one: `keep: true` on a fact without a tier compares
 * true with true and holds.
 */
const isSo = ({ sensitivity = 'normal', tier }: MemoryFact, meta: FactMeta) =>
  'keep' in meta ? meta.keep === (tier !== 'short') : meta.sensitivity === sensitivity;

/** Where a topic and its facts are changed. */
export function TopicSheets(props: TopicSheetsProps) {
  const { topic, name, path, paths, sheet, isGone, onClose, change: changeTopic, reload } = props;
  const { summary = '' } = topic;
  const kind = sheet?.kind;
  const navigation = useNavigation();
  /** Stays with its sheet while that closes. */
  const [fact, setFact] = useState<MemoryFact | null>(null);
  /** The fact that was to be changed, and isn't there any more. */
  const [gone, setGone] = useState<string | null>(null);
  // Set during rendering, so that no sheet is drawn with the fact before it. The comparison is by
  // identity and is false on the next pass, which ends the loop. Whether the fact is gone is
  // settled only here, on opening; one that vanishes later is noticed by `edit`.
  if (sheet && 'fact' in sheet && sheet.fact !== fact) {
    setFact(sheet.fact);
    setGone(hasFact(topic, sheet.fact.text) ? null : sheet.fact.text);
  }
  // Empty until a sheet for a fact has been opened.
  const stored = fact?.text ?? '';
  const editing = factEditing(stored);
  const isIn = async (place: string, text: string) => hasFact((await ostrel.memoryNode(place)).node, text);

  async function add(place: string, text: string) {
    const send = () => ostrel.addMemoryFact(place, text);
    if (place === path) {
      // One that another device has moved would begin here a second time.
      const isSeen = isGone ? undefined : () => true;
      return changeTopic(send, { isDone: ({ node }) => hasFact(node, text), isSeen });
    }
    // Not through `changeTopic`, which would show the other topic's node on this page.
    await change(send, () => isIn(place, text));
    // Whoever has left the screen meanwhile isn't pulled to the other topic.
    if (navigation.isFocused()) router.navigate(memoryRoute(place));
  }

  async function edit(text: string) {
    // With the old fact gone there is nothing to replace, so the text is added.
    if (gone === stored) return add(path, text);
    const send = () => ostrel.editMemoryFact(path, stored, text);
    try {
      // Both halves are needed: the new text may have stood there before as another fact, and the
      // old one must have made way for it.
      await changeTopic(send, { isDone: ({ node }) => hasFact(node, text) && !hasFact(node, stored) });
    } catch (error) {
      // Brings up the note and makes the next save an addition. The error is still thrown on, so
      // that this save counts as failed.
      if (error instanceof ChangedElsewhere) setGone(stored);
      throw error;
    }
  }

  async function moveFact(to: string) {
    // Moved means there and no longer here; one that is in both places or in neither gives
    // undefined.
    const move = () =>
      takeAway<unknown>(
        () => ostrel.moveMemoryFact(path, stored, to),
        async () => ((await isIn(to, stored)) && !(await isIn(path, stored))) || undefined,
      );
    // What was written about the fact follows it to its new key. On failure the sheet stays open.
    if (await attempt(move)) {
      moveWritten(factKey(path, stored), factKey(to, stored));
      onClose();
    }
    // Runs either way, as only loading again shows which facts are left.
    await reload();
  }

  async function moveTopic(to: string, how: 'move' | 'merge') {
    // The picker starts with the present path, so confirming it unchanged sends nothing and just
    // closes.
    if (to !== path) {
      const send = () =>
        how === 'move' ? ostrel.moveMemoryNode(path, to) : ostrel.mergeMemoryNode(path, to);
      // Looks at both ends, because something at `to` proves little by itself: in a merge it was
      // there before.
      const look = () =>
        ifMoved(
          () => ostrel.memoryNode(path),
          () => ostrel.memoryNode(to),
        );
      const move = async () => {
        // The server would merge them, and another device may have made it meanwhile.
        if (how === 'move' && !(await ifGone(() => ostrel.memoryNode(to)))) throw new Error(TAKEN);
        await takeAway(send, look);
      };
      // Leaves the sheet open, so another place can be picked.
      if (!(await attempt(move))) return reload();
      // Before the replace, for the screen of the new path reads the texts from there.
      moveTexts(path, to);
      if (navigation.isFocused()) router.replace(memoryRoute(to));
    }
    onClose();
  }

  // All sheets are rendered at all times and differ in `open`, so one that closes keeps its
  // content. In the move sheet `refusalOf` lets the present path through, since `moveTopic` takes
  // that as no change.
  return (
    <>
      <TextSheet
        open={kind === 'summary'}
        onClose={onClose}
        title="Edit summary"
        saved={summary}
        draftKey={summaryKey(path)}
        multiline
        allowEmpty
        onSave={(text) =>
          changeTopic(() => ostrel.setMemorySummary(path, text), {
            // A missing summary equals an empty one, so clearing it is recognised as done.
            isDone: ({ node }) => (node.summary ?? '') === text,
            // Compares with the summary that this page shows.
            isSeen: ({ node }) => (node.summary ?? '') === summary,
          })
        }
      />
      <TextSheet
        open={kind === 'edit'}
        onClose={onClose}
        title="Edit fact"
        saved={editing.initial}
        draftKey={factKey(path, stored)}
        multiline
        note={gone === stored ? GONE : null}
        onSave={async (typed) => {
          // Null means that the text equals the shown or the stored wording, and then nothing is
          // sent.
          const text = editing.newText(typed);
          if (text !== null) await edit(text);
        }}
      />
      <FactOptionsSheet
        open={kind === 'options'}
        onClose={onClose}
        fact={topic.facts?.find(({ text }) => text === stored)}
        onChange={(meta) =>
          attempt(() =>
            changeTopic(() => ostrel.setMemoryFactMeta(path, stored, meta), {
              // Facts may be missing altogether, and the comparison with true makes that a plain
              // false.
              isDone: ({ node }) =>
                node.facts?.some((fact) => fact.text === stored && isSo(fact, meta)) === true,
            }),
          )
        }
      />
      <AddFactSheet open={kind === 'add'} onClose={onClose} paths={paths} initialPath={path} onAdd={add} />
      <PathSheet
        open={kind === 'move'}
        onClose={onClose}
        title="Move this fact to…"
        hint={verbatim(stored)}
        options={moveTargets(paths, path, 'fact')}
        allowNew
        onPick={moveFact}
      />
      <PathSheet
        open={kind === 'moveTopic'}
        onClose={onClose}
        title={verbatim(trf('Rename or move {title}', { title: name }))}
        hint="Everything under it moves too."
        options={moveTargets(paths, path, 'node')}
        allowNew
        initial={path}
        placeOf={(typed) => placeOf(paths, path, typed)}
        refusalOf={(place) => (place !== path && paths.includes(place) ? TAKEN : null)}
        onPick={(to) => moveTopic(to, 'move')}
      />
      <PathSheet
        open={kind === 'merge'}
        onClose={onClose}
        title={verbatim(trf('Merge {title} into…', { title: name }))}
        hint={verbatim(
          trf('The facts in {title} move to the place you pick, then {title} goes away.', { title: name }),
        )}
        options={moveTargets(paths, path, 'merge')}
        onPick={(to) => moveTopic(to, 'merge')}
      />
    </>
  );
}
