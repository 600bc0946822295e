import { isRefusal } from '@ruvo/client/calls/errors';
import { ostrel } from './ostrel';

/** For downloads that are made outside the client. */
export function withToken<T>(load: (headers: Record<string, string>) => Promise<T>): Promise<T> {
  const attempt = async () => load(await ostrel.authHeaders());
  return attempt().catch(async (error) => {
    if (!isRefusal(error, 401)) throw error;
    // The token was older than this device's clock says.
    await ostrel.refresh();
    return attempt();
  });
}
