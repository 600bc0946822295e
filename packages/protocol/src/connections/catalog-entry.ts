export type ConnectKind =
  /** The service's own sign-in page. */
  | 'oauth'
  /** The person's login to the service's web sites. */
  | 'site_account'
  /** A form whose values are stored as secrets. */
  | 'secret'
  /** Links the person's own messaging account. */
  | 'qr_link'
  | 'extension'
  | 'shop_install'
  | 'telegram_bot'
  | 'paste_token'
  | 'device_code'
  /** Nothing to connect: the data stays on the phone. */
  | 'device_only'
  | 'node_pair';

/** Which outgoing requests need a write option. */
export interface AccessRule {
  /** HTTP methods, in upper case. */
  m: readonly string[];
  /** Any host when absent. */
  h?: string;
  /** Matches the request's path. */
  p: RegExp;
}

/** A piece of access that can be granted by itself. */
export interface AccessOption {
  id: string;
  scopes: readonly string[];
  /** Lets the assistant change things. */
  write?: boolean;
  rules?: readonly AccessRule[];
}

export interface CredentialField {
  /** The value's key when the form is sent. */
  name: string;
  label: string;
  /** Masked while it is typed. */
  secret: boolean;
}

/** An outside service that the assistant can be connected to. */
export interface CatalogEntry {
  id: string;
  name: string;
  icon: string;
  auth: ConnectKind;
  /** What connecting it gives the assistant. */
  unlocks: readonly string[];
  /** Asked for on every connect. */
  scopes?: readonly string[];
  access?: readonly AccessOption[];
  /** A granted scope, and the scopes that it includes. */
  implies?: Readonly<Record<string, readonly string[]>>;
  /** What the server needs to offer it. */
  requires?: string;
  help?: string;
  category?: 'shopping' | 'social';
  /** The web origins that its login belongs to. */
  sites?: readonly string[];
  fields?: readonly CredentialField[];
}
