/*
 * Runs `placePayments` over small chats and checks which payment lands under which tool call. Each
 * case sets calls and payments on one time line, in minutes after `START`. The result is flattened
 * into a short text, so that a case can state its whole outcome in one line.
 */
import type { Payment } from '@ruvo/protocol/payments/payment';
import { madePayment } from '@ruvo/protocol/testing/made-payment';
import { expect, test } from 'vitest';
import type { ToolStep } from '../transcript/turns';
import { placePayments } from './place-payments';

const START = Date.UTC(2030, 0, 1, 12);
/**
 * In minutes, like the times given to `ask` and `pay`; the last case turns it into milliseconds
 * for `lead`.
 */
const HOUR = 60;
const ms = (minutes: number) => START + minutes * 60_000;

/**
 * By default a call is done after two seconds. With the minute of slack on both sides, a call at 5
 * accepts payments from just after 4 until about 6.
 */
const ask = (id: string, at: number, args: ToolStep['args'], changes: Partial<ToolStep> = {}): ToolStep => ({
  id,
  name: 'request_payment',
  args,
  preview: null,
  status: 'done',
  startedAt: ms(at),
  endedAt: ms(at) + 2000,
  textOffset: 0,
  ...changes,
});

const pay = (id: string, at: number, name: string, amountMinor = 1000): Payment =>
  madePayment({
    id,
    merchant: { name, domain: null },
    amountMinor,
    createdAt: new Date(ms(at)).toISOString(),
  });

/**
 * The merchant comes once as text and once as a record with a name, the two forms that the
 * matching reads.
 */
const tea = { merchant: 'Tea House', amount: '10.00', currency: 'CAD' };
const books = { merchant: { name: 'Corner Books' }, amountMinor: 2500 };

interface Case {
  turns: ToolStep[][];
  /**
   * `t0.b=2 1 …` reads: payment 2 stands under call b of the first turn, payment 1 has no call,
   * and some call lacks its payment.
   */
  payments: Payment[];
  /** Which payment stands where, and what stands at the end. */
  placed: string;
  lead?: number;
}

// In the slow case the nearest pairs are b with 1 and c with 2, each 0.1 minutes apart, which
// leaves 3 for a. As all three look alike, they are then dealt out again by time: 1, 2, 3. The
// running call has no end, yet a payment five minutes before its start is still too early for it.
test.each<[string, Case]>([
  [
    'each where it was asked for',
    {
      turns: [[ask('a', 0, tea), ask('b', 1, books)], [ask('c', 9, tea)]],
      payments: [pay('1', 0, 'Tea House'), pay('2', 1, 'corner books', 2500), pay('3', 9, 'Tea House')],
      placed: 't0.a=1 t0.b=2 t1.c=3',
    },
  ],
  [
    'an edited message took the first call along',
    {
      turns: [[ask('b', 5, tea)]],
      payments: [pay('1', 0, 'Tea House'), pay('2', 5, 'Tea House')],
      placed: 't0.b=2 1',
    },
  ],
  [
    'and the second one has no payment yet',
    {
      turns: [[ask('b', 5, tea, { status: 'running', endedAt: null })]],
      payments: [pay('1', 0, 'Tea House')],
      placed: '1 …',
    },
  ],
  [
    'the first call was refused',
    {
      turns: [[ask('a', 0, tea, { status: 'failed' }), ask('b', 0.1, tea)]],
      payments: [pay('1', 0.1, 'Tea House')],
      placed: 't0.b=1',
    },
  ],
  [
    'older messages aren’t loaded yet, and the price has risen',
    {
      turns: [[ask('c', 90, tea)]],
      payments: [pay('1', 0, 'Corner Books'), pay('2', 90, 'Tea House', 1200)],
      placed: 't0.c=2 1',
    },
  ],
  [
    'of two at once, the amounts decide',
    {
      turns: [[ask('a', 0, tea), ask('b', 0, { ...tea, amount: 12 })]],
      payments: [pay('1', 0, 'Tea House', 1200), pay('2', 0, 'Tea House')],
      placed: 't0.a=2 t0.b=1',
    },
  ],
  [
    'a slow payment is nearer to the next call',
    {
      turns: [[ask('a', 0, tea, { endedAt: ms(0.5) }), ask('b', 0.6, tea), ask('c', 1, tea)]],
      payments: [pay('3', 1.4, 'Tea House'), pay('2', 0.9, 'Tea House'), pay('1', 0.5, 'Tea House')],
      placed: 't0.a=1 t0.b=2 t0.c=3',
    },
  ],
  [
    'without arguments, the time does',
    {
      turns: [[ask('a', 0, null), ask('b', 3, null)]],
      payments: [pay('1', 3, 'Tea House'), pay('2', 30, 'Tea House')],
      placed: 't0.b=1 2 …',
    },
  ],
  [
    'on a phone whose clock is an hour behind',
    {
      turns: [[ask('a', 0, tea)]],
      payments: [pay('1', HOUR, 'Tea House')],
      placed: 't0.a=1',
      lead: HOUR * 60_000,
    },
  ],
])('a payment stands under its call: %s', (_, { turns, payments, placed, lead = 0 }) => {
  // `runAt` is set on every turn, so `lead` is taken off the payments' times: in the last case 60
  // − 60 = 0 minutes from the call.
  const heard = turns.map((steps, index) => ({
    id: `t${index}`,
    role: 'assistant' as const,
    steps,
    runAt: lead,
  }));
  const { byTurn, trailing, isMissing } = placePayments(heard, payments, lead);
  const places = [...byTurn].flatMap(([turn, asked]) =>
    Array.from(asked, ([step, { id }]) => `${turn}.${step}=${id}`),
  );
  // Only the placements are sorted, so their order in the maps doesn't matter. Payments without a
  // call keep the order in which they were passed in.
  const shown = [...places.sort(), ...trailing.map(({ id }) => id), ...(isMissing ? ['…'] : [])];
  expect(shown.join(' ')).toBe(placed);
});
