// The address under which Firebase reaches this phone.

/** May take as long as it likes, and fails in builds without push. */
export const readPushToken = async (): Promise<string> =>
  String((await (await import('expo-notifications')).getDevicePushTokenAsync()).data);

/** Nobody who knows the address reaches this phone any more. Fails without a connection. */
export const dropPushToken = async (): Promise<void> =>
  (await import('expo-notifications')).unregisterForNotificationsAsync();

/** Firebase gives out another one now and then. */
export function onPushToken(listener: (token: string) => void): () => void {
  const subscription = import('expo-notifications').then(({ addPushTokenListener }) =>
    addPushTokenListener(({ data }) => listener(String(data))),
  );
  return () => void subscription.then((one) => one.remove());
}
