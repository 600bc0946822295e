/*
 * Builds the addresses of usage requests and hands them to the api function it is given. The
 * answers are returned unread, as unknown, so callers have to check their shape.
 */
import { type UsageQuery, usageQueryString } from '@ruvo/protocol/account/usage';
import { path } from '../calls/request-options';
import type { ApiRequest } from '../client-options';

export const usageApi = (api: ApiRequest) => ({
  usageSummary(filters: UsageQuery = {}): Promise<unknown> {
    return api(`/v1/usage${usageQueryString(filters)}`);
  },

  usageItems(filters: UsageQuery = {}): Promise<unknown> {
    return api(`/v1/usage/items${usageQueryString(filters)}`);
  },

  orgUsageSummary(filters: UsageQuery = {}): Promise<unknown> {
    return api(`/v1/orgs/current/usage${usageQueryString(filters)}`);
  },

  orgMemberUsage(member: string, filters: UsageQuery = {}): Promise<unknown> {
    return api(path`/v1/orgs/current/usage/members/${member}` + usageQueryString(filters));
  },

  // The member is taken out of the filters because it is added to the query by hand below.
  orgUsageItems({ member, ...filters }: UsageQuery & { member?: string } = {}): Promise<unknown> {
    const query = usageQueryString(filters);
    const url = `/v1/orgs/current/usage/items${query}`;
    if (!member) return api(url);
    // Without filters the query is empty and the member has to open it: "?member=m1". After other
    // filters it follows with "&".
    return api(url + (query ? '&' : '?') + path`member=${member}`);
  },

  /** Today's allowance. */
  planUsage(): Promise<unknown> {
    return api('/v1/usage/plan');
  },
});
