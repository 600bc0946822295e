import type { Connection } from '@ruvo/protocol/connections/connection';
import { tr } from './lookup';

/** Names with words of ours. */
const OURS = new Set([
  'telegram_account',
  'stripe',
  'site_logins',
  'custom_api',
  'payment_methods',
  'computers',
]);

/** An outside service, as its users know it: brands are called the same in every language. */
export const serviceName = ({ id, name }: Pick<Connection, 'id' | 'name'>): string =>
  OURS.has(id) ? tr(name) : name;
