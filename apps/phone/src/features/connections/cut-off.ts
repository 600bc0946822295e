import { isRefusal } from '@ruvo/client/calls/errors';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';
import { loadConnection } from './flows/load-connection';

/** Ends what the assistant can do with a service. Fails while it still can. */
export const cutOff = (id: string): Promise<unknown> =>
  sure<unknown>(
    async () => {
      await unlinkAccount(id);
      await ostrel.disconnect(id);
    },
    async () => ((await loadConnection(id))?.state === 'connected' ? undefined : true),
    { again: true },
  );

/** The person's instance holds these links by itself. While one is there, the service isn't cut off. */
async function unlinkAccount(id: string): Promise<void> {
  try {
    if (id === 'whatsapp') await ostrel.whatsappUnlink();
    if (id === 'telegram_account') await ostrel.telegramUnlink();
  } catch (error) {
    if (!isRefusal(error, 404)) throw error;
  }
}
