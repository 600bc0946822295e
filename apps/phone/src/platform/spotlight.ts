import { requireOptionalNativeModule } from 'expo-modules-core';

/** What the phone's own search finds of the app. */
export interface SearchItem {
  id: string;
  title: string;
  /** Epoch milliseconds. */
  modifiedMs?: number;
  description?: string;
}

interface Spotlight {
  isSupported(): boolean;
  replaceAll(items: SearchItem[]): Promise<void>;
  removeAll(): Promise<void>;
  /** The item that opened the app. It is given only once. */
  consumeOpenedId(): string | null;
  addListener(event: 'onOpen', hear: (opened: { id: string }) => void): { remove: () => void };
}

/** Null in builds that come without it. */
export const SpotlightNative = requireOptionalNativeModule<Spotlight>('Spotlight');
