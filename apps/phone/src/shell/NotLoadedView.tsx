import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { MessagePage } from '#/design/surfaces/MessagePage';
import { colors } from '#/design/theme';
import { reloadApp } from '#/platform/reload';
import { useOnline } from '#/state/connection/online';
import { WayOut } from './WayOut';

interface NotLoadedViewProps {
  /** The boundary's name. */
  name: string;
  /** It failed again soon after a retry. */
  retryFailed: boolean;
  onRetry: () => void;
}

/** Stands in the place of a screen that didn't come. It comes by itself once the server can be reached again. */
export function NotLoadedView({ name, retryFailed, onRetry }: NotLoadedViewProps) {
  const online = useOnline();
  const wasOnline = useRef(online);
  useEffect(() => {
    if (online && !wasOnline.current) onRetry();
    wasOnline.current = online;
  }, [online, onRetry]);
  // The server may have a newer app by now, without this one's screens.
  const isStale = online && retryFailed;
  return (
    <View style={{ flex: 1 }}>
      <WayOut screen={name} />
      <MessagePage
        role="alert"
        picture={<IconTile icon="cloud-offline-outline" size={44} color={colors.textDim} />}
        title="This page couldn't be loaded"
        text={
          isStale
            ? "That didn't fix it. Reloading Ruvo AI usually does."
            : 'Check your connection, then try again.'
        }
      >
        {isStale ? (
          <Button title="Reload Ruvo AI" onPress={() => reloadApp('a screen is missing')} />
        ) : (
          <Button title="Try again" onPress={onRetry} />
        )}
      </MessagePage>
    </View>
  );
}
