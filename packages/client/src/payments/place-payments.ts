// Payments and the tool calls that asked for them know nothing of each other. But each payment was made while its call ran,
// for the merchant that this names, and mostly for the amount. Edited messages leave payments without a call, refused calls
// have none, and there may be more of either than has been loaded.

import type { Payment } from '@ruvo/protocol/payments/payment';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { approvalAmount } from '../organization/money-words';
import { toMs } from '../time-values';
import type { ToolStep, Turn } from '../transcript/turns';

const PAYMENT_TOOL = 'request_payment';

/** The clocks of chats, payments and phones never agree to the second. */
const SLACK_MS = 60_000;

type Asking = Pick<Turn, 'id' | 'role' | 'steps' | 'runAt'>;

/** By the id of the call that asked for it. */
export type AskedPayments = ReadonlyMap<string, Payment>;

interface Pair {
  turn: Asking;
  step: ToolStep;
  payment: Payment;
  hasAmount: boolean;
  distance: number;
}

/**
 * The payments of each turn by its id, those that no call asked for, and whether one is missing. `lead` is how far the
 * server's clock is ahead of the phone's.
 */
export function placePayments(turns: readonly Asking[], payments: readonly Payment[], lead = 0) {
  const requests = turns
    .filter(({ role }) => role === 'assistant')
    .flatMap((turn) => turn.steps.filter(isRequest).map((step) => ({ turn, step })));
  const pairs = requests.flatMap(({ turn, step }) => {
    // What was heard here has the phone's time.
    const by = turn.runAt === undefined ? 0 : lead;
    return payments.flatMap((payment): Pair[] => {
      const distance = distanceOf(step, payment, by);
      return distance === null ? [] : [{ turn, step, payment, distance, hasAmount: names(step, payment) }];
    });
  });
  pairs.sort((a, b) => Number(b.hasAmount) - Number(a.hasAmount) || a.distance - b.distance);

  const placed = new Set<Payment | ToolStep>();
  const found = pairs.filter(({ step, payment }) => {
    const isFree = !placed.has(step) && !placed.has(payment);
    if (isFree) placed.add(step).add(payment);
    return isFree;
  });
  const byTurn = new Map<string, Map<string, Payment>>();
  for (const { turn, step, payment } of inOrder(found)) {
    byTurn.set(turn.id, (byTurn.get(turn.id) ?? new Map()).set(step.id, payment));
  }
  return {
    byTurn: byTurn as ReadonlyMap<string, AskedPayments>,
    trailing: payments.filter((payment) => !placed.has(payment)),
    isMissing: requests.some(({ step }) => !placed.has(step)),
  };
}

/** A payment that took long may be nearer to the next call. Where nothing else tells them apart, they came in turn. */
function inOrder(pairs: readonly Pair[]): Pair[] {
  const areAlike = (a: Pair, b: Pair) =>
    a.hasAmount === b.hasAmount &&
    a.payment.merchant.name === b.payment.merchant.name &&
    (!a.hasAmount || a.payment.amountMinor === b.payment.amountMinor);
  const calls = [...pairs].sort((a, b) => (a.step.startedAt ?? 0) - (b.step.startedAt ?? 0));
  const inTurn = [...pairs].sort((a, b) => toMs(a.payment.createdAt) - toMs(b.payment.createdAt));
  return calls.map((call) => {
    const next = inTurn.findIndex((pair) => areAlike(pair, call));
    return { ...call, payment: inTurn.splice(next, 1)[0]?.payment ?? call.payment };
  });
}

const isRequest = ({ name, status, stopped }: ToolStep) =>
  name === PAYMENT_TOOL && (status !== 'failed' || stopped === true);

/** How long after the call began the payment came. Null when the call can't have asked for it. */
function distanceOf({ args, startedAt, endedAt }: ToolStep, payment: Payment, lead: number): number | null {
  const { merchant, merchant_name = merchant } = recordOf(args);
  const asked = [merchant_name, recordOf(merchant).name].find(isText);
  const { name, domain } = payment.merchant;
  if (asked !== undefined && ![name, domain].some((known) => isSameName(known, asked))) return null;
  if (startedAt === undefined) return asked === undefined ? null : SLACK_MS;
  const createdAt = toMs(payment.createdAt) - lead;
  const isWithin =
    createdAt > startedAt - SLACK_MS && createdAt < (endedAt ?? Number.POSITIVE_INFINITY) + SLACK_MS;
  return isWithin ? Math.abs(createdAt - startedAt) : null;
}

const isSameName = (known: string | null, asked: string) =>
  known?.trim().toLowerCase() === asked.trim().toLowerCase();

/** Whether the call asked for this amount. */
function names({ args }: ToolStep, { amountMinor, currency }: Payment): boolean {
  const named = approvalAmount({ argsPreview: { currency, ...args } });
  return named?.minor === amountMinor;
}
