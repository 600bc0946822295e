import { isRefusal } from '@ruvo/client/calls/errors';
import { ostrel } from '#/state/connection/ostrel';
import { loadConnection } from './flows/load-connection';

/** Ends what the assistant can do with a service. Fails while it still can. */
export async function cutOff(id: string): Promise<void> {
  try {
    await unlinkAccount(id);
    await ostrel.disconnect(id);
  } catch (error) {
    // Only the answer may have got lost, or another device was first.
    const connection = await loadConnection(id).catch(() => undefined);
    if (connection === undefined || connection?.state === 'connected') throw error;
  }
}

/** The person's instance holds these links by itself. While one is there, the service isn't cut off. */
async function unlinkAccount(id: string): Promise<void> {
  try {
    if (id === 'whatsapp') await ostrel.whatsappUnlink();
    if (id === 'telegram_account') await ostrel.telegramUnlink();
  } catch (error) {
    if (!isRefusal(error, 404)) throw error;
  }
}
