/*
 * Enrols stores and approvals as account records and routes five kinds of account events to the
 * lists they concern. On sign-out it empties the three lists that are not enrolled, so the next
 * account doesn't start with them.
 */
import { enrolRecords } from '#/state/records/enrol-records';
import { onAccountEvent, onSignOut } from '#/state/registries';
import { agents, approvals, changes, onStoreNews, stores, tasks } from './stores-state';

export function enrolStores() {
  enrolRecords(() => stores);
  enrolRecords(() => approvals);
  onAccountEvent('shopify_store', (body) => onStoreNews(body));
  onAccountEvent('shopify_approval', (body) => approvals.hear(body));
  onAccountEvent('shopify_agent', (body) => agents.hear(body));
  onAccountEvent('shopify_coding_task', (body) => tasks.hear(body));
  onAccountEvent('shopify_change', (body) => changes.hear(body));
  onSignOut(function forgetStores() {
    for (const list of [agents, tasks, changes]) list.reset();
  });
}
