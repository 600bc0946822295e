/*
 * Answers "off" without asking anybody, even when told to ask.
 */
import type { NotifyAccess } from './notice';

export const notifyAccess = async (): Promise<NotifyAccess> => 'off';

export const askToNotify = notifyAccess;
