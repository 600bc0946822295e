/**
 * Asking for a token rejects here, while dropping and listening do nothing.
 */
export async function readPushToken(): Promise<string> {
  throw new Error('Browsers get no push notifications.');
}

export async function dropPushToken(): Promise<void> {}

export const onPushToken = (_listener: (token: string) => void) => () => {};
