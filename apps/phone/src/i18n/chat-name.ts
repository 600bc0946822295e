import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { tr } from './lookup';
import { plainPreview } from './plain-preview';

/** How a chat begins. Servers don't always send a text. */
export const chatPreview = ({ preview }: Pick<SessionRow, 'preview'>): string =>
  typeof preview === 'string' ? plainPreview(preview) : '';

/** What a list calls a chat that shows beside it how it begins. */
export const chatTitle = ({ title }: Pick<SessionRow, 'title'>): string => title || tr('Untitled chat');

/** What a list of names calls a chat: its title, else how it begins. */
export const chatName = (row: Pick<SessionRow, 'title' | 'preview'>): string =>
  row.title || chatPreview(row) || chatTitle(row);
