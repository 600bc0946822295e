import type { ConnectionCard } from '#/features/connections/connection-cards';
import type { ConnectOptions } from '#/features/connections/flows/connector';

/** What can be done about a service. These stay the same functions, so that no card is drawn again for them. */
export interface ServiceActions {
  connect: (card: ConnectionCard, options?: ConnectOptions) => Promise<void>;
  disconnect: (card: ConnectionCard) => Promise<void>;
  /** Asks for a service that isn't available yet. */
  wish: (name: string) => Promise<void>;
  /** Opens or closes what it may do. */
  toggle: (id: string) => void;
}
