import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { Live } from '#/design/text/Live';
import { space } from '#/design/theme';

interface LoadedProps<Data> {
  /** What `useEdu` gives. */
  record: { data: Data | null; error: string | null; reload: () => Promise<void> };
  children: (data: Data) => ReactNode;
}

/** A record once it is there, and until then that it is on its way or why it isn't. */
export function Loaded<Data>({ record: { data, error, reload }, children }: LoadedProps<Data>) {
  if (data !== null) return children(data);
  return (
    <View style={styles.waiting}>
      <Live>
        {error ? (
          <NotLoaded icon="cloud-offline-outline" title={error} onRetry={() => void reload()} />
        ) : null}
      </Live>
      {error ? null : <SkeletonRows />}
    </View>
  );
}

const styles = StyleSheet.create({ waiting: { padding: space(4) } });
