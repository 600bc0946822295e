/** What the device says of its network; a member that it can't tell is absent. */
export interface NetworkState {
  connected?: boolean;
  /** Whether the internet can be reached. */
  reachable?: boolean;
  /** Such as "WIFI". */
  kind?: string;
}

export const networkState = async (): Promise<NetworkState> => ({ connected: navigator.onLine });

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  const changed = () => listener({ connected: navigator.onLine });
  addEventListener('online', changed);
  addEventListener('offline', changed);
  return () => {
    removeEventListener('online', changed);
    removeEventListener('offline', changed);
  };
}
