import {
  addNetworkStateListener,
  type NetworkState as ExpoNetworkState,
  getNetworkStateAsync,
  NetworkStateType,
} from 'expo-network';

/** What the device says of its network; a member that it can't tell is absent. */
export interface NetworkState {
  connected?: boolean;
  /** Whether the internet can be reached. */
  reachable?: boolean;
  /** Such as "WIFI". */
  kind?: string;
}

export const networkState = async (): Promise<NetworkState> => known(await getNetworkStateAsync());

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  const subscription = addNetworkStateListener((state) => listener(known(state)));
  return () => subscription.remove();
}

/** A network of a kind that the phone doesn't know is reported as no connection. */
const known = ({ type, isConnected, isInternetReachable }: ExpoNetworkState): NetworkState =>
  type === NetworkStateType.UNKNOWN
    ? {}
    : { connected: isConnected, reachable: isInternetReachable, kind: type };
