// How the gallery shows everything. Its bar changes the settings; links and tests give them in the address.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

export interface Settings {
  scheme: 'system' | 'light' | 'dark';
  /** The language whose texts are shown; its own direction holds unless `rtl` is set. */
  language: string;
  rtl: boolean;
  textScale: number;
  /** Points that the pretended keyboard covers while a field has the focus. */
  keyboard: number;
}

function fromAddress(): Settings {
  const given = new URLSearchParams(window.location.search);
  const scheme = given.get('scheme');
  return {
    scheme: scheme === 'dark' || scheme === 'light' ? scheme : 'system',
    language: given.get('language') ?? 'en',
    rtl: given.get('rtl') === '1',
    textScale: Number(given.get('text') ?? 1),
    keyboard: Number(given.get('keyboard') ?? 0),
  };
}

const settings = createStore(fromAddress);

export const changeSettings = (changes: Partial<Settings>) => settings.setState(changes);
export const useSettings = () => useStore(settings);
export const currentSettings = settings.getState;
