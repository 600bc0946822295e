// What people do to rows. It shows at once and reaches the server row by row, one after another, also when the app ends before
// that. Whether a change may still be sent, and who hears when nothing comes of it, is decided here.

import { abortError, isAbort } from '@ruvo/client/calls/abort-error';
import { isRefusal, nonsense } from '@ruvo/client/calls/errors';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { newestWins } from '#/state/account/newest-wins';
import { errorText } from '#/state/connection/error-text';
import { changeDeed } from './change-deed';
import { deliver, NOT_SAVED } from './deliver-change';
import { forget, giveBack, keep, type Note, newKey, takeOverCutOff } from './kept-changes';
import {
  type Answer,
  type Change,
  type ChangeRules,
  type CreationRules,
  type Deed,
  isOther,
  isPress,
  keptBy,
  type Source,
  stampOf,
} from './rules';
import { confirm, type Identified, idNow, idOf, layOver, takeBack } from './table';
import type { ToldRows } from './told-rows';

export function createRowChanges<Row extends Identified>(source: Source<Row>, rows: ToldRows<Row>) {
  const { table, set, parse, rowsIn } = rows;
  const { kin } = source;

  /** Oldest first. */
  let open: readonly Change<Row>[] = [];
  const changesOf = (id: string) => open.filter(({ overlay }) => idOf(table(), overlay) === id);
  const deeds = new Map<string, (note: Note) => Deed<Row>>();
  /** What was created here: each row stands for one draft, however alike they are. */
  const taken = new Set<string>();

  /** Those that have to be over before one of this row goes out. */
  function before(id: string, from: Row | null): Change<Row>[] {
    const kinOf = (row: object | null) => row && kin?.nameOf(row as Row);
    // Until it is known what one has made of others, any row may be of its kin.
    const unclear = open
      .filter(({ note }) => note.wasTried && kin?.spread(note.wish))
      .map(({ note }) => note.from);
    const names = [from, ...unclear].map(kinOf).filter(Boolean);
    return open.filter(
      ({ overlay, note }) => idOf(table(), overlay) === id || names.includes(kinOf(note.from)),
    );
  }

  /** Shows a change at once. Settles when the server has it, and fails when nothing comes of it. */
  async function make(
    note: Note,
    seenAt = rows.isUpToDate(note.id) ? clock.elapsed() : null,
  ): Promise<Row | null> {
    const account = accountSignal();
    const deed = deeds.get(note.name)?.(note);
    if (!deed) return null;
    // Nobody has seen since how the row is below earlier changes.
    const id = idOf(table(), deed.overlay);
    const [earlier] = changesOf(id);
    const turn = Promise.all(before(id, note.from as Row | null).map(({ isOver }) => isOver));
    const change: Change<Row> = { ...deed, note, seenAt: earlier ? earlier.seenAt : seenAt, isOver: turn };
    open = [...open, change];
    set(layOver(table(), change.overlay));
    const { isKept, isNew, send, look } = change;
    if (isKept) void keep(note);

    function noteTried(wasTried: boolean) {
      note.wasTried = wasTried;
      return isKept ? keep(note) : undefined;
    }
    async function onTry() {
      await change.prepare?.();
      return noteTried(true);
    }
    const doing = turn.then(async () => {
      if (account.aborted || change.isDropped)
        throw abortError('Nothing has come of what was to be changed.');
      try {
        const { wasTried } = note;
        const isBrief =
          source.changedAt === null && isPress(change) && change.overlay.apply(note.from as Row) !== null;
        const tries = { wasTried, onTry, onBusy: () => noteTried(false) };
        const delivery = { isNew, isBrief, seenAt: change.seenAt, ...tries, send, look };
        return accept(change, await deliver<Answer<Row>>(delivery, account));
      } catch (error) {
        if (account.aborted) throw error;
        throw refuse(change, error);
      }
    });
    change.isOver = doing.catch(() => {});
    return doing;
  }

  function accept(change: Change<Row>, answer: Answer<Row>): Row | null {
    const id = idOf(table(), change.overlay);
    const row = answer === undefined ? change.overlay.apply(table().told.get(id) ?? null) : answer;
    const ofRow = changesOf(id);
    open = open.filter((one) => one !== change);
    set(confirm(table(), change.overlay, row));
    const after = row?.id ?? id;
    const spread = spreadOf(change.note, row);
    if (spread) rows.spread(spread);
    change.onDone();
    void forget(change.note.key);
    for (const one of open) {
      const { note, isKept } = one;
      const isOfRow = ofRow.includes(one);
      const known = isOfRow ? withAnswer(note.from as Row | null, change, row) : (note.from as Row | null);
      const from = known && spread ? spread(known) : known;
      if (isOfRow) note.id = after;
      else if (from === note.from) continue;
      else one.seenAt = null;
      note.from = from;
      if (isKept) void keep(note);
    }
    if (kin && row) setApart(row, (one) => ofRow.includes(one));
    rows.answered(id, after);
    return row;
  }

  /** What a later change was made from, once the server has answered this one. The rest may have changed elsewhere. */
  function withAnswer(from: Row | null, { overlay, isNew }: Change<Row>, answer: Row | null): Row | null {
    if (!from || !answer || isNew) return answer;
    const stamp = stampOf(source, from);
    return withParts(from, [...changedParts(from, overlay.apply(from)), ...(stamp ? [stamp] : [])], answer);
  }

  /** What somebody sees who changes the row now: a part over which earlier changes lie is what the first of them was made from. */
  function baseOf(id: string): Row | null {
    const [told, shown] = [table().told.get(id), table().shown.get(id)];
    if (!told || !shown) return told ?? null;
    return changesOf(id).reduceRight((base, { overlay, note }) => {
      const from = note.from as Row | null;
      return from ? withParts(base, changedParts(from, overlay.apply(from)), from) : base;
    }, told);
  }

  /** Gives what its caller is to hear. */
  function refuse(change: Change<Row>, error: unknown): unknown {
    const id = idOf(table(), change.overlay);
    // Without its row, nothing that was to follow can be done.
    const lost = change.isNew || isRefusal(error, 404) ? changesOf(id) : [change];
    const { from } = change.note;
    const isUnwanted =
      from !== null && lost.some((one) => one !== change && one.overlay.apply(from as Row) === null);
    const why = errorText(error);
    for (const one of lost) {
      one.isDropped = true;
      void (one.isWritten && !isUnwanted ? giveBack(one.note.key, why) : forget(one.note.key));
    }
    open = open.filter((one) => !lost.includes(one));
    set(takeBack(table(), ...lost.map(({ overlay }) => overlay)));
    if (!change.isNew) rows.lookAgain(id);
    return isUnwanted ? abortError('Whoever made it has removed it since.') : error;
  }

  /** What a change has made of others than its own row, which is this one now. */
  function spreadOf({ wish, from }: Note, now: Row | null): ((other: Row) => Row) | undefined {
    const spread = now && from && kin?.spread(wish);
    return spread ? (other) => spread(other, from as Row, now) : undefined;
  }

  const noteOf = (name: string, id: string, wish: object, from: Row | null): Note => ({
    key: newKey(),
    of: source.name,
    name,
    id,
    wish,
    from,
    wasTried: false,
  });

  /** Other changes know the row as none of theirs, also after another start. */
  function setApart(row: Row, isOwn: (change: Change<Row>) => boolean) {
    for (const one of open) {
      const { note, isKept } = one;
      if (isOwn(one) || !note.alike || note.alike.includes(row.id)) continue;
      note.alike = [...note.alike, row.id];
      if (isKept) void keep(note);
    }
  }

  /** The row stands for a draft. */
  function takeFor(own: Note, row: Row): Row {
    taken.add(row.id);
    setApart(row, ({ note }) => note === own);
    return row;
  }

  /** Names how rows come into being. Gives the row as the server made it. */
  function creation<Wish extends object>(name: string, rules: CreationRules<Row, Wish>) {
    const { draft, send, isTwin, near } = rules;
    deeds.set(name, (note) => {
      const [account, row, wish] = [accountSignal(), note.from as Row, note.wish as Wish];
      const isNewTwin = (other: Row) =>
        isTwin(row, other) && !taken.has(other.id) && !isOther(note, other, kin);
      const take = (found: Row | undefined) => (found && !account.aborted ? takeFor(note, found) : found);
      return {
        ...keptBy(rules, wish),
        onDone: () => rules.onDone?.(wish, note.id),
        isNew: true,
        overlay: { id: row.id, apply: () => row, isTwin: isNewTwin },
        // By those that were there before, the new one is known although its answer gets lost.
        async prepare() {
          if (!note.alike && !note.wasTried) note.alike = alikeIn(rowsIn(await near(row)), row);
        },
        async send() {
          const made = parse(await send(wish));
          if (!made) throw nonsense();
          return take(made);
        },
        async look() {
          // Without knowing which were there before, nobody can tell which one is ours.
          if (!note.alike) throw new Error(NOT_SAVED);
          return take(rowsIn(await near(row)).find(isNewTwin));
        },
      };
    });
    const alikeIn = (rows: Iterable<Row>, row: Row) => idsOf(rows, (other) => isTwin(row, other));
    return (wish: Wish): Promise<Row | null> => {
      const row = draft(wish);
      const isKnown = source.isKnown?.(row) ?? rows.store.getState().isLoaded;
      const alike = isKnown ? alikeIn(table().told.values(), row) : null;
      return make({ ...noteOf(name, row.id, wish, row), alike });
    };
  }

  /**
   * Names a way in which rows are changed. It takes the row as it is on screen, and gives it as the server has it then, or
   * null when that removed it.
   */
  function change<Wish extends object>(name: string, rules: ChangeRules<Row, Wish>) {
    deeds.set(name, (note) => changeDeed(note, rules, source, rows));
    return (row: Row, wish: Wish): Promise<Row | null> => {
      const id = idNow(table(), row.id);
      // Cards and links show rows that nothing has loaded.
      if (!table().told.has(id) && changesOf(id).length === 0) rows.put([row]);
      const from = baseOf(id);
      const note = noteOf(name, id, wish, from);
      if (!kin || !from) return make(note);
      const alike = kin.alikeIn(table().told.values(), from);
      return make({ ...note, alike }, kin.mayBecomeMany(from) ? null : undefined);
    };
  }

  /** What the end of the app, or of a sign-in that nobody wanted to end, has cut off. */
  const resume = newestWins(async (run) => {
    const cutOff = await takeOverCutOff(source.name);
    if (run.aborted) return;
    for (const { why: _, sender: __, ...note } of cutOff) {
      make({ ...note }, null).catch((error) => {
        if (!isAbort(error)) source.onLost?.(error, note);
      });
    }
  });

  return {
    creation,
    change,
    resume,
    reset() {
      taken.clear();
      open = [];
    },
  };
}

const idsOf = <Row extends Identified>(rows: Iterable<Row>, isWanted: (row: Row) => boolean) =>
  [...rows].filter(isWanted).map(({ id }) => id);

const changedParts = <Row extends object>(before: Row, after: Row | null) =>
  (Object.keys(after ?? {}) as (keyof Row)[]).filter((part) => after?.[part] !== before[part]);

const withParts = <Row extends object>(row: Row, parts: (keyof Row)[], from: Row): Row => ({
  ...row,
  ...Object.fromEntries(parts.map((part) => [part, from[part]])),
});
