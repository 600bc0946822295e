// What is typed on this device goes into the page key by key, or as text.

import type { BrowserInput } from '@ruvo/protocol/computers/remote-browser';

interface KeyPress {
  key: string;
  ctrlKey?: boolean;
  metaKey?: boolean;
  altKey?: boolean;
}

const SILENT = new Set(['Shift', 'Control', 'Alt', 'Meta', 'CapsLock', 'Dead', 'Process', 'Unidentified']);

/** A press on a keyboard. Null for keys that do nothing by themselves. */
export function keyToInput(tab: string, { key, ctrlKey, metaKey, altKey }: KeyPress): BrowserInput | null {
  const held = [ctrlKey && 'Control', metaKey && 'Meta', altKey && 'Alt'].filter(Boolean);
  if (held.length === 0 && [...key].length === 1) return { tab, type: 'text', text: key };
  return SILENT.has(key) ? null : { tab, type: 'key', key: [...held, key].join('+') };
}

/** What a browser takes away with one Backspace: an emoji whole, however it is put together, and accents one by one. */
const CHARACTER =
  /\p{RI}{2}|[\d#*]\uFE0F?\u20E3|\p{Extended_Pictographic}(?:\p{Emoji_Modifier}|\uFE0F|\u200D\p{Extended_Pictographic}|[\u{E0020}-\u{E007F}])*|./gsu;
const charactersIn = (text: string): string[] => text.match(CHARACTER) ?? [];

/** Turns what stands in the page's field into what stands in ours. */
export function typedInputs(tab: string, before: string, after: string): BrowserInput[] {
  const [old, typed] = [charactersIn(before), charactersIn(after)];
  let same = 0;
  while (same < old.length && old[same] === typed[same]) same++;
  const rest = typed.slice(same).join('');
  return [
    ...old.slice(same).map((): BrowserInput => ({ tab, type: 'key', key: 'Backspace' })),
    ...(rest ? [{ tab, type: 'text' as const, text: rest }] : []),
  ];
}
