/*
 * Checks a driving instruction before it is put into words. `maneuverOf` matches the key,
 * direction and turn against fixed lists, then asks for whatever else the key calls for, and gives
 * either a complete maneuver or undefined.
 */
import { isPlainRecord } from '@ruvo/protocol/values/json-record';
import { isNumber, numberIn, oneOf } from './card-fields';

/**
 * The spelling matters: `maneuverOf` tells from a key's beginning and end which members it needs.
 */
export const STEP_KEYS = [
  'depart',
  'departOn',
  'arrive',
  'arriveLeft',
  'arriveRight',
  'turn',
  'turnOnto',
  'keep',
  'keepOnto',
  'roundaboutExit',
  'roundaboutExitOnto',
  'roundabout',
  'merge',
  'mergeOnto',
  'ramp',
  'rampOnto',
  'exitRamp',
  'exitRampOnto',
  'cont',
  'contOnto',
  'contTurn',
] as const;
export type StepKey = (typeof STEP_KEYS)[number];

export const STEP_DIRS = ['n', 'ne', 'e', 'se', 's', 'sw', 'w', 'nw'] as const;
export type StepDir = (typeof STEP_DIRS)[number];

export const STEP_TURNS = [
  'left',
  'right',
  'slightLeft',
  'slightRight',
  'sharpLeft',
  'sharpRight',
  'straight',
  'uturn',
] as const;
export type StepTurn = (typeof STEP_TURNS)[number];

/** What a driver does next, in a form that can be told in any language. */
export interface Maneuver {
  k: StepKey;
  road?: string;
  turn?: StepTurn;
  dir?: StepDir;
  exit?: number;
}

/** Undefined when a word would be missing from the sentence. */
export function maneuverOf(value: unknown): Maneuver | undefined {
  if (!isPlainRecord(value)) return undefined;
  const k = oneOf(STEP_KEYS, value.k);
  const dir = oneOf(STEP_DIRS, value.dir);
  const turn = oneOf(STEP_TURNS, value.turn);
  // Absent is fine, unknown is not: 'arrive' needs no direction, yet with `dir: 'up'` it is
  // refused. Null counts as unknown too.
  const isUnknown = (value.dir !== undefined && !dir) || (value.turn !== undefined && !turn);
  if (!k || isUnknown) return undefined;
  // 'turnOnto' needs a road and a turn, 'contOnto' only a road, 'roundabout' nothing. An empty
  // road is enough.
  const isComplete =
    (!/On(?:to)?$/.test(k) || typeof value.road === 'string') &&
    (!k.startsWith('roundaboutExit') || isNumber(value.exit)) &&
    (!/^(?:turn|keep|contTurn)/.test(k) || turn) &&
    (!k.startsWith('depart') || dir);
  if (!isComplete) return undefined;
  const road = typeof value.road === 'string' ? value.road : undefined;
  return { k, road, turn, dir, exit: numberIn(value.exit) };
}
