import type { MemoryFact, MemoryNode } from '@ruvo/protocol/memory/memory-records';
import { router } from 'expo-router';
import { useState } from 'react';
import { verbatim } from '#/design/text/verbatim';
import { attempt } from '#/features/memory/attempt';
import { memoryRoute, moveTargets } from '#/features/memory/paths';
import { AddFactSheet } from '#/features/memory/sheets/AddFactSheet';
import { FactOptionsSheet } from '#/features/memory/sheets/FactOptionsSheet';
import { PathSheet } from '#/features/memory/sheets/PathSheet';
import { TextSheet } from '#/features/memory/sheets/TextSheet';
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
  onTopic: (topic: MemoryNode) => void;
  change: (send: () => Promise<{ node: MemoryNode }>) => Promise<boolean>;
  reload: () => Promise<void>;
}

/** Where a topic and its facts are changed. */
export function TopicSheets(props: TopicSheetsProps) {
  const { topic, name, path, paths, sheet, onClose, onTopic, change, reload } = props;
  const kind = sheet?.kind;
  /** Stays with its sheet while that closes. */
  const [fact, setFact] = useState<MemoryFact | null>(null);
  if (sheet && 'fact' in sheet && sheet.fact !== fact) setFact(sheet.fact);
  const stored = fact?.text ?? '';
  const editing = factEditing(stored);

  async function add(place: string, text: string) {
    if (place === path) return change(() => ostrel.addMemoryFact(path, text));
    const worked = await attempt(() => ostrel.addMemoryFact(place, text));
    if (worked) router.push(memoryRoute(place));
    return worked;
  }

  async function moveFact(to: string) {
    if (!(await attempt(() => ostrel.moveMemoryFact(path, stored, to)))) return;
    onClose();
    await reload();
  }

  async function moveTopic(to: string, move: () => Promise<unknown>) {
    if (to !== path) {
      if (!(await attempt(move))) return;
      router.replace(memoryRoute(to));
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
        multiline
        allowEmpty
        onSave={(text) => change(() => ostrel.setMemorySummary(path, text))}
      />
      <TextSheet
        open={kind === 'edit'}
        onClose={onClose}
        title="Edit fact"
        initial={editing.initial}
        multiline
        onSave={async (typed) => {
          const text = editing.newText(typed);
          return text === null || change(() => ostrel.editMemoryFact(path, stored, text));
        }}
      />
      <FactOptionsSheet
        open={kind === 'options'}
        onClose={onClose}
        path={path}
        fact={topic.facts?.find(({ text }) => text === stored)}
        onNode={onTopic}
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
