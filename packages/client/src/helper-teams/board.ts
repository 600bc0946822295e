import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { num } from './read-values';
import type { SwarmBoardItem, SwarmRun } from './records';
import type { BoardStatus } from './words';

/** Takes over those items that are newer than what the board has. */
export function mergeBoard(run: SwarmRun, items: readonly unknown[]): SwarmRun {
  const board = new Map(run.board);
  let isChanged = false;
  for (const entry of items) {
    const item = recordOf(entry);
    const { id, status, owner } = item;
    if (!isText(id)) continue;
    const version = num(item.version) ?? 0;
    const before = board.get(id);
    const isSame = before?.version === version && before.status === status && before.owner === owner;
    if (before && (before.version > version || isSame)) continue;
    board.set(id, {
      ...item,
      id,
      status: status as BoardStatus,
      version,
      deps: listOf(item.deps).map(String),
    });
    isChanged = true;
  }
  return isChanged ? { ...run, board } : run;
}

/** For the order of a board: "item 12" comes after "item 3". */
export const boardNumber = ({ id }: SwarmBoardItem) => Number(id.replace(/\D/g, '')) || 0;
