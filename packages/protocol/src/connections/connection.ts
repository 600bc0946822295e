import type { AccessStatus } from './access-scopes';
import type { ConnectKind, CredentialField } from './catalog-entry';

/** An outside service as the server lists it for this person. */
export interface Connection {
  id: string;
  name: string;
  icon?: string;
  kind?: ConnectKind;
  /** "needs_attention" waits for the person. */
  state: string;
  /** Whom it is connected as. */
  account?: string | null;
  unlocks?: string[];
  /** Whether the server offers it at all. */
  configured?: boolean;
  fields?: CredentialField[];
  /** Has to be granted anew. */
  needsReconnect?: boolean;
  access?: AccessStatus[];
  /** Some of what it could read is off. */
  limited?: boolean;
  /** Of a browser extension. */
  browsers?: { online: boolean }[];
}
