import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { CardWork } from './card-work';

/**
 * What people have done with cards, by chat and card. It stands apart from what is drawn: a list takes a card away that is
 * scrolled out of sight, and a chat may be open on two screens.
 */
const works = createStore<ReadonlyMap<string, CardWork>>(() => new Map());

export const workOf = (key: string) => works.getState().get(key);
export const useWorkOf = (key: string) => useStore(works, (all) => all.get(key));
export const keepWork = (key: string, work: CardWork) =>
  works.setState(new Map(works.getState()).set(key, work), true);
export const forgetWorks = () => works.setState(new Map(), true);
