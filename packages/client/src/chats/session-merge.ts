import { epochS } from '../time-values';
import { cleanSession, type SessionRow } from './session-rows';

/**
 * One list from the two servers that know the user's chats. The instance knows titles and contents best, the
 * account service where chats run and which of them run in the background.
 */
export function mergeSessionSources(
  instanceRows: SessionRow[],
  controlRows: SessionRow[],
  backgroundIds: ReadonlySet<string>,
): SessionRow[] {
  const controlById = new Map(controlRows.map((row) => [row.id, row]));
  const instanceIds = new Set(instanceRows.map(({ id }) => id));
  const rows = [
    ...instanceRows.map((row) => overlaid(row, controlById.get(row.id))),
    ...controlRows.filter(({ id }) => !instanceIds.has(id)),
  ];
  return rows
    .map(cleanSession)
    .map((row) => (backgroundIds.has(row.id) && !row.background ? { ...row, background: true } : row))
    .sort((a, b) => epochS(b.last_active) - epochS(a.last_active));
}

function overlaid(row: SessionRow, control: SessionRow | undefined): SessionRow {
  if (!control) return row;
  const controlIsLater = epochS(control.last_active) > epochS(row.last_active);
  return {
    ...row,
    ...control,
    title: row.title || control.title || null,
    last_active: controlIsLater ? control.last_active : (row.last_active ?? control.last_active),
  };
}
