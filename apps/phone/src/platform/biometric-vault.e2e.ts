// Stands in for the browser's twin in builds for journeys, and in no other: the page's own question opens it, and a
// reload empties it.

import { recognizeOwner } from './biometrics';

const items = new Map<string, string>();

async function unlock(prompt: string) {
  const answer = await recognizeOwner(prompt, 'Cancel');
  if (answer !== 'recognized') throw new Error(`Stand-in for a vault: ${answer}`);
}

export const biometricVault = {
  available: async () => true,

  async get(key: string, prompt: string) {
    if (items.has(key)) await unlock(prompt);
    return items.get(key) ?? null;
  },

  async set(key: string, text: string, prompt: string) {
    await unlock(prompt);
    items.set(key, text);
  },

  async delete(key: string) {
    items.delete(key);
  },
};
