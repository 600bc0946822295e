import { useCallback, useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { useKeepScreens } from '#/design/keep-screens';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { FlowPanel } from '#/features/connections/panels/FlowPanel';
import { ConnectSecretSheet } from '#/features/connections/secrets/ConnectSecretSheet';
import { createConnector } from './connector';

interface UseConnectOptions {
  /** A store is connected on a screen of its own. */
  onShopInstall?: () => void;
}

/** Lets a screen connect services. Whatever has begun goes on while the screen lives, also out of sight. */
export function useConnect({ onShopInstall }: UseConnectOptions = {}) {
  const installShop = useRef(onShopInstall);
  useEffect(() => {
    installShop.current = onShopInstall;
  });
  const [connector] = useState(() => createConnector(() => installShop.current?.()));
  useEffect(() => connector.end, [connector]);
  const { busy, flows, secret } = useStore(connector.state);
  useKeepScreens(busy !== null || flows.size > 0);

  const panel = useCallback(
    ({ id }: Pick<ConnectionCard, 'id'>) => {
      const flow = flows.get(id);
      return flow ? <FlowPanel key={flow.host.key} flow={flow} /> : null;
    },
    [flows],
  );

  return {
    connect: connector.connect,
    /** The id of the service whose connect was pressed last, until that has led somewhere. */
    busy,
    /** What to do next for this service, to be shown on its card. */
    panel,
    /** Belongs on the screen once. */
    sheet: secret && <ConnectSecretSheet secret={secret} connector={connector} />,
  };
}
