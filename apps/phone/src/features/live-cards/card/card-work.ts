// What somebody does with a card: what they change, and whether they have pressed something. It refers to the version
// that they had before them; a new one may arrive at any moment.

import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import type { CardValues } from '@ruvo/protocol/live-cards/card-values';
import { shownValues } from '@ruvo/protocol/live-cards/shown-values';

/** What isn't sent. */
export interface CardWork {
  /** The version that all of this refers to. While the card has another one, it takes neither changes nor presses. */
  seen: number;
  /** What was changed, by the inputs' ids. */
  edits: CardValues;
  /** A press was kept back for what is wrong with the inputs. */
  showsErrors: boolean;
}

/** One that was sent. */
export interface CardPress {
  version: number;
  actionId: string;
  /** By the clock's `elapsed`. */
  at: number;
  /** The changes that went along. */
  edits: CardValues;
}

const NO_EDITS: CardValues = new Map();

export const newWork = (version: number): CardWork => ({
  seen: version,
  edits: NO_EDITS,
  showsErrors: false,
});

/** The work as it goes on with the card's present version. What was changed and not sent keeps it to the version before. */
export const workOn = (work: CardWork | undefined, version: number): CardWork =>
  work && (work.seen === version || work.edits.size > 0) ? work : newWork(version);

/** Goes on with a new version, and takes along the changes that it still has a place for. A finished card has none. */
export const refreshed = (work: CardWork, spec: CardSpec, version: number): CardWork => ({
  ...newWork(version),
  edits: spec.done ? NO_EDITS : shownValues(spec, work.edits),
});

export const edited = (work: CardWork, changes: CardValues): CardWork => ({
  ...work,
  edits: new Map([...work.edits, ...changes]),
});

/** The changes that a card shows. What was sent stays in sight until a new version answers it. */
export const shownEdits = (work: CardWork, press: CardPress | undefined, version: number): CardValues =>
  press?.version === version ? new Map([...press.edits, ...work.edits]) : work.edits;
