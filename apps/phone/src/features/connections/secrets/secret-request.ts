import type { CredentialField } from '@ruvo/protocol/connections/catalog-entry';
import type { ConnectionCard } from '#/features/connections/connection-cards';

/** A service asks for something that goes into the vault. */
export interface SecretRequest {
  /** The server's name for it. */
  id: string;
  card: ConnectionCard;
  fields: readonly CredentialField[];
  /** False while its sheet closes. */
  isOpen: boolean;
}
