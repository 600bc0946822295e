import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { Live } from '#/design/text/Live';
import { space } from '#/design/theme';

interface LoadedProps<Data> {
  /** What `useEdu` gives. */
  record: { data: Data | null; error: string | null; loading?: boolean; reload: () => Promise<void> };
  children: (data: Data) => ReactNode;
}

/** A record once it is there, and until then that it is on its way or why it isn't. */
export function Loaded<Data>({ record: { data, error, loading, reload }, children }: LoadedProps<Data>) {
  if (data !== null) return children(data);
  return (
    <View style={styles.waiting}>
      <Live>{error ? <LoadFailed message={error} busy={loading} onRetry={reload} /> : null}</Live>
      {error ? null : <SkeletonRows />}
    </View>
  );
}

interface LoadFailedProps {
  /** In the reader's language, or as the server wrote it. */
  message: string;
  /** It is being tried again. */
  busy?: boolean;
  onRetry: () => void;
}

const LoadFailed = ({ message, busy, onRetry }: LoadFailedProps) => (
  <Empty
    icon="cloud-offline-outline"
    title={message}
    action={<Button kind="secondary" title="Try again" busy={busy} onPress={onRetry} style={styles.button} />}
  />
);

const styles = StyleSheet.create({
  waiting: { padding: space(4) },
  button: { minWidth: 160 },
});
