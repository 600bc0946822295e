import type { Connection } from '@ruvo/protocol/connections/connection';
import { tr } from './lookup';

/** What no brand has named. */
const OURS = new Set(['telegram_account', 'site_logins', 'payment_methods', 'computers']);

/** An outside service, as its users know it: brands are called the same in every language. */
export const serviceName = ({ id, name }: Pick<Connection, 'id' | 'name'>): string =>
  OURS.has(id) ? tr(name) : name;
