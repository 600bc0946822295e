import { useStore } from 'zustand';
import { useRecord } from '#/features/shared/useRecord';
import { changes } from './edu';

interface Options {
  /** False keeps what is shown, whatever changes and whenever the screen comes back to the front. */
  refocus?: boolean;
  /** Says what failed where nobody knows why. */
  failed?: string;
}

/** Loads what the screen shows of the service's records, again after each change to them. */
export const useEdu = <Data>(load: () => Promise<Data>, { refocus = true, failed }: Options = {}) =>
  useRecord(load, { follows: refocus, news: useStore(changes), failed });
