import type { SessionRow } from '@ruvo/client/session-rows';
import { tr } from './lookup';
import { plainPreview } from './plain-preview';

/** What a list calls a chat: its title, else how it begins. */
export const chatName = ({ title, preview }: Pick<SessionRow, 'title' | 'preview'>): string =>
  title || plainPreview(preview ?? '') || tr('Untitled chat');
