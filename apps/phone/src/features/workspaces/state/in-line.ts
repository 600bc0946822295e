import { abortError } from '@ruvo/client/calls/abort-error';
import { createTurns } from '@ruvo/client/in-turn';
import { accountSignal } from '#/state/account/account-signal';
import { forAccount } from '#/state/account/for-account';

/** By workspace or chat. */
let lines = { account: accountSignal(), byId: new Map<string, ReturnType<typeof createTurns>>() };

/** Changes to one thing reach the server in the order in which they were made, so that the last one counts. */
export function inLine<T>(id: string, ask: () => Promise<T>): Promise<T> {
  const account = accountSignal();
  if (lines.account !== account) lines = { account, byId: new Map() };
  const line = lines.byId.get(id) ?? createTurns();
  lines.byId.set(id, line);
  return line(async () => {
    if (account.aborted) throw abortError('The account has ended.');
    return forAccount(ask);
  });
}
