import type { MemoryFact, MemoryNode } from '@ruvo/protocol/memory/memory-records';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { verbatim } from '#/design/text/verbatim';
import { attempt, isGone } from '#/features/memory/attempt';
import { hasFact } from '#/features/memory/has-fact';
import { memoryRoute, moveTargets } from '#/features/memory/paths';
import { AddFactSheet } from '#/features/memory/sheets/AddFactSheet';
import { FactOptionsSheet } from '#/features/memory/sheets/FactOptionsSheet';
import { PathSheet } from '#/features/memory/sheets/PathSheet';
import { TextSheet } from '#/features/memory/sheets/TextSheet';
import type { Change } from '#/features/memory/useChange';
import { trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { factEditing } from './fact-editing';

export type OpenSheet =
  | { kind: 'summary' | 'add' | 'moveTopic' | 'merge' }
  | { kind: 'edit' | 'options' | 'move'; fact: MemoryFact }
  | null;

interface TopicSheetsProps {
  topic: MemoryNode;
  name: string;
  path: string;
  paths: readonly string[];
  sheet: OpenSheet;
  onClose: () => void;
  change: Change<{ node: MemoryNode }>;
  reload: () => Promise<void>;
}

/** Where a topic and its facts are changed. */
export function TopicSheets(props: TopicSheetsProps) {
  const { topic, name, path, paths, sheet, onClose, change, reload } = props;
  const kind = sheet?.kind;
  const navigation = useNavigation();
  /** Stays with its sheet while that closes. */
  const [fact, setFact] = useState<MemoryFact | null>(null);
  if (sheet && 'fact' in sheet && sheet.fact !== fact) setFact(sheet.fact);
  const stored = fact?.text ?? '';
  const editing = factEditing(stored);

  const isIn = async (place: string, text: string) => hasFact((await ostrel.memoryNode(place)).node, text);

  async function add(place: string, text: string) {
    const send = () => ostrel.addMemoryFact(place, text);
    if (place === path) return change(send, ({ node }) => hasFact(node, text));
    const worked = await attempt(send, { hasWorked: () => isIn(place, text) });
    if (worked && navigation.isFocused()) router.navigate(memoryRoute(place));
    return worked;
  }

  async function moveFact(to: string) {
    const hasWorked = async () => (await isIn(to, stored)) && !(await isIn(path, stored));
    if (await attempt(() => ostrel.moveMemoryFact(path, stored, to), { hasWorked })) onClose();
    await reload();
  }

  async function moveTopic(to: string, move: () => Promise<unknown>) {
    if (to !== path) {
      const hasWorked = async () =>
        (await isGone(() => ostrel.memoryNode(path))) && !(await isGone(() => ostrel.memoryNode(to)));
      if (!(await attempt(move, { hasWorked }))) return;
      if (navigation.isFocused()) router.replace(memoryRoute(to));
    }
    onClose();
  }

  return (
    <>
      <TextSheet
        open={kind === 'summary'}
        onClose={onClose}
        title="Edit summary"
        initial={topic.summary ?? ''}
        draftKey={`summary of ${path}`}
        multiline
        allowEmpty
        onSave={(text) =>
          change(
            () => ostrel.setMemorySummary(path, text),
            ({ node }) => (node.summary ?? '') === text,
          )
        }
      />
      <TextSheet
        open={kind === 'edit'}
        onClose={onClose}
        title="Edit fact"
        initial={editing.initial}
        draftKey={`fact in ${path}: ${stored}`}
        multiline
        onSave={async (typed) => {
          const text = editing.newText(typed);
          if (text === null) return true;
          return change(
            () => ostrel.editMemoryFact(path, stored, text),
            ({ node }) => hasFact(node, text) && !hasFact(node, stored),
          );
        }}
      />
      <FactOptionsSheet
        open={kind === 'options'}
        onClose={onClose}
        fact={topic.facts?.find(({ text }) => text === stored)}
        onChange={(meta) => change(() => ostrel.setMemoryFactMeta(path, stored, meta))}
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
        onPick={(to) => moveTopic(to, () => ostrel.moveMemoryNode(path, to))}
      />
      <PathSheet
        open={kind === 'merge'}
        onClose={onClose}
        title={verbatim(trf('Merge {title} into…', { title: name }))}
        hint={verbatim(
          trf('The facts in {title} move to the place you pick, then {title} goes away.', { title: name }),
        )}
        options={moveTargets(paths, path, 'merge')}
        onPick={(to) => moveTopic(to, () => ostrel.mergeMemoryNode(path, to))}
      />
    </>
  );
}
