import { createContext, type PropsWithChildren, use, useMemo } from 'react';
import { useConnect } from '#/features/connections/flows/useConnect';
import { showService } from './show-service';

type Connecting = Omit<ReturnType<typeof useConnect>, 'sheet'>;

const Context = createContext<Connecting | null>(null);

/** Connects services for a whole chat: a card that is scrolled away takes nothing with it that has begun. */
export function ConnectInChat({ children }: PropsWithChildren) {
  const { connect, busy, panel, sheet } = useConnect({ onShopInstall: () => showService('shopify') });
  // The chat is drawn anew with every word of an answer.
  const connecting = useMemo(() => ({ connect, busy, panel }), [connect, busy, panel]);
  return (
    <Context value={connecting}>
      {children}
      {sheet}
    </Context>
  );
}

export function useConnectInChat(): Connecting {
  const connecting = use(Context);
  if (!connecting) throw new Error('A service can only be connected inside ConnectInChat.');
  return connecting;
}
