export async function readPushToken(): Promise<string> {
  throw new Error('Browsers get no push notifications.');
}

export const onPushToken = (_listener: (token: string) => void) => () => {};
