/*
 * Shows the card of changed files in each situation that undoing can meet. On import, the diff,
 * undo and redo calls of the shared connection are replaced by local ones that keep the undone ids
 * in a small store. The page subscribes to that store and marks the matching records as undone, so
 * pressing undo or redo on a card comes back as changed data.
 */
import type { ChangeRecord } from '@ruvo/client/transcript/file-changes';
import { emptyAnswer, userTurn } from '@ruvo/client/transcript/new-turns';
import { useMemo } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { ChangesCard } from '#/features/thread/changes/ChangesCard';
import { ChangesProvider } from '#/features/thread/changes/ChangesProvider';
import { Specimen } from '#/gallery/Specimen';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';

const LONG = 'Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverordnung';

/**
 * Mixes a long line, a right-to-left line and thirty plain ones. The doubled backslash yields the
 * single one that a diff puts before its "No newline" remark.
 */
const DIFF = `@@ -1,5 +1,6 @@
 # Packing
-- Coat
+- Light jacket, because the forecast promises warm evenings and not more than a little wind from the river
+- معطف خفيف
${Array.from({ length: 30 }, (_, n) => ` - Thing ${n + 1}`).join('\n')}
\\ No newline at end of file
`;

const record = (id: string, changes: Partial<ChangeRecord> = {}): ChangeRecord => ({
  id,
  startedAt: 0,
  userText: id,
  state: 'applied',
  undoable: true,
  truncated: false,
  files: [
    { path: 'notes/trip/packing.md', status: 'modified', added: 3, removed: 2 },
    { path: 'notes/trip/places.md', status: 'added', added: 2, removed: 0 },
    { path: `notes/${LONG}/old-list.md`, status: 'deleted', added: 0, removed: 1 },
    { path: '/map.png', status: 'added', added: 0, removed: 0, binary: true },
  ],
  ...changes,
});

/**
 * The ids steer the pretended calls: "conflict" and "changed_since" come back as refusal codes,
 * and "not_found" also makes the diff fail. Renaming one changes its behaviour.
 */
const RECORDS = {
  'It can be undone': record('undone'),
  'One file': record('one', { files: [{ path: 'README.md', status: 'modified', added: 1, removed: 0 }] }),
  'Later changes edited the same files': record('conflict'),
  'Somebody has edited them since': record('changed_since'),
  'Too old': record('not_found', { truncated: true }),
  'The assistant is at work': record('busy', { undoable: false }),
};

/**
 * Each record yields a user turn and an answer; the answer carries the record's id, which is also
 * the turnId given to its card.
 */
const TURNS = Object.values(RECORDS).flatMap(({ id }) => [userTurn(id), { ...emptyAnswer(), id }]);

const undone = createStore<readonly string[]>(() => []);

const refused = (code: string) => ({ ok: false, code, message: '', later: ['a', 'b'], files: [] });

Object.assign(ostrel, {
  async changeDiff(_: string, id: string, path: string) {
    if (id === 'not_found') throw new Error('Gone');
    return path.endsWith('.png') ? { binary: true } : { diff: DIFF };
  },
  async undoChange(_: string, id: string, how: object) {
    // A first attempt without options is refused, except for "undone" and "one". Once `how` has
    // any key, the same id goes through.
    const isRefused = id !== 'undone' && id !== 'one' && Object.keys(how).length === 0;
    if (isRefused) return refused(id);
    // The true replaces the state. Without it zustand would merge the array into a plain object,
    // and includes and filter would be gone.
    undone.setState([...undone.getState(), id], true);
    return { ok: true, ids: [id], files: [] };
  },
  async redoChange(_: string, id: string) {
    undone.setState(
      undone.getState().filter((other) => other !== id),
      true,
    );
    return { ok: true, ids: [id], files: [] };
  },
});
beginAccount();

const refresh = async () => {};

export function FileChanges() {
  const ids = useStore(undone);
  const changes = useMemo(
    () =>
      Object.values(RECORDS).map(
        (one): ChangeRecord => (ids.includes(one.id) ? { ...one, state: 'undone' } : one),
      ),
    [ids],
  );
  return (
    <ChangesProvider turns={TURNS} changes={changes} sessionId="gallery" busy={false} refresh={refresh}>
      {Object.entries(RECORDS).map(([title, { id }]) => (
        <Specimen key={id} title={title} bare>
          <ChangesCard turnId={id} />
        </Specimen>
      ))}
    </ChangesProvider>
  );
}
