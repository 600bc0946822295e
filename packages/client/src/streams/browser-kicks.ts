/** Why a quiet stream should be tried anew: the network is back, or the user is. */
export type KickReason = 'online' | 'visible';

/** Calls `kick` whenever there is a reason, until the function that it returns is called. */
export type KickSource = (kick: (reason: KickReason) => void) => () => void;

/** Listens to the page. A host without one, such as a phone, has a source of its own. */
export const browserKicks: KickSource = (kick) => {
  const online = () => kick('online');
  const visible = () => {
    if (document.visibilityState === 'visible') kick('visible');
  };
  globalThis.addEventListener?.('online', online);
  globalThis.document?.addEventListener?.('visibilitychange', visible);
  return () => {
    globalThis.removeEventListener?.('online', online);
    globalThis.document?.removeEventListener?.('visibilitychange', visible);
  };
};
