import type { ConnectionCard } from '#/features/connections/connection-cards';

/** What a flow knows of the service that it connects, and of the screen to which it belongs. */
export interface FlowHost {
  /** Two flows never share it. */
  key: string;
  card: ConnectionCard;
  /** Aborts when the flow is over, at the latest with its screen. What arrives after that is dropped. */
  signal: AbortSignal;
  /** Takes the flow away. The server hears nothing of it. */
  close: () => void;
  /** The same once the service is connected: what has changed with it is loaded. */
  finish: () => void;
  /** Begins anew. */
  retry: () => void;
}
