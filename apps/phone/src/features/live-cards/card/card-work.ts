// What somebody does with a card: what they change, and whether they have pressed something. It refers to the version
// that they had before them; a new one may arrive at any moment.

import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import type { CardValues } from '@ruvo/protocol/live-cards/card-values';
import { shownValues } from '@ruvo/protocol/live-cards/shown-values';

export interface CardWork {
  /** The version that the changes refer to. While the card has another one, it takes neither changes nor presses. */
  seen: number;
  /** What was changed and not sent, by the inputs' ids. */
  edits: CardValues;
  /** A press was kept back for what is wrong with the inputs. */
  showsErrors: boolean;
  /** What went along with the last press. */
  sent?: SentWork;
}

export interface SentWork {
  version: number;
  edits: CardValues;
  /** The message that took it along. */
  message: string;
}

/** One that was made here, since the app began. */
export interface CardPress {
  version: number;
  actionId: string;
  /** The input in which an option was picked for it. */
  inputId?: string;
  /** By the clock's `elapsed`. */
  at: number;
}

const NO_EDITS: CardValues = new Map();

export const newWork = (version: number): CardWork => ({
  seen: version,
  edits: NO_EDITS,
  showsErrors: false,
});

/**
 * The work as it goes on with the card's present version. What was changed and not sent keeps it to the version before.
 * `isLost`: the last press never arrived, and what went along with it isn't sent either.
 */
export function workOn(work: CardWork | undefined, version: number, isLost = false): CardWork {
  const { sent } = work ?? {};
  if (work && sent && isLost) {
    const edits = new Map([...sent.edits, ...work.edits]);
    return workOn({ ...work, seen: sent.version, edits, sent: undefined }, version);
  }
  return work && (work.seen === version || work.edits.size > 0) ? work : { ...newWork(version), sent };
}

/** Goes on with a new version, and takes along the changes that it still has a place for. A finished card has none. */
export const refreshed = (work: CardWork, spec: CardSpec, version: number): CardWork => ({
  ...work,
  ...newWork(version),
  edits: spec.done ? NO_EDITS : shownValues(spec, work.edits),
});

export const edited = (work: CardWork, changes: CardValues): CardWork => ({
  ...work,
  edits: new Map([...work.edits, ...changes]),
});

/** The changes that a card shows. What was sent stays in sight until a new version answers it. */
export const shownEdits = ({ edits, sent }: CardWork, version: number): CardValues =>
  sent?.version === version ? new Map([...sent.edits, ...edits]) : edits;
