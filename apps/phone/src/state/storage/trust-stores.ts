// The documents that must never get lost: unsent messages, drafts and the record of approvals.

import { platformPeers } from '@ruvo/client/sign-in/peers';
import { keyValueStore } from '#/platform/key-value-store';
import { createSlot } from '#/state/registries';
import { CHAT_CACHE_PREFIX } from './local-stores';
import { createDocuments } from './stored-documents';

/** Tells the user what must not be missed. Filled by the shell. */
export const showNotice = createSlot<(text: string) => void>();

export const trustDocuments = createDocuments({
  texts: keyValueStore,
  peers: platformPeers(),
  async makeRoom() {
    const keys = await keyValueStore.keys();
    await keyValueStore.removeMany(keys.filter((key) => key.startsWith(CHAT_CACHE_PREFIX)));
  },
  onUnsaved: () =>
    showNotice.get()?.("This device can't save what you write now. Free some space before you close Ruvo."),
});

export const loadTrustStores = trustDocuments.load;
export const clearTrustData = trustDocuments.clear;
