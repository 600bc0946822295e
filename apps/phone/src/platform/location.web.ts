import type { Position, PositionAccuracy } from './phone-data';

/** Nothing of the app needs to know where a browser is. */
export const askForLocation = async (): Promise<boolean> => false;

export const lastPosition = async (_maxAgeMs?: number): Promise<Position | null> => null;

export async function findPosition(_accuracy: PositionAccuracy): Promise<Position> {
  throw new Error('A browser isn’t asked where it is.');
}
