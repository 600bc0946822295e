// The vocabulary of usage reports.

/** What usage is counted by. */
export const USAGE_CATEGORIES = [
  'chat',
  'helpers',
  'automations',
  'browser',
  'tools',
  'files',
  'voice',
  'images',
  'other',
] as const;
type UsageCategory = (typeof USAGE_CATEGORIES)[number];

export const USAGE_TIERS = ['smart', 'fast', 'image', 'embed', 'other'] as const;

/** The time that a report may cover. */
export const USAGE_RANGES = ['period', '7d', '30d', '90d', 'this_month', 'last_month'] as const;
type UsageRange = (typeof USAGE_RANGES)[number];

/** Reported but not metered. */
export const UNMETERED_CATEGORIES: readonly UsageCategory[] = ['browser', 'tools', 'voice'];

/** The permission to read an organization's usage, and the roles that have it. */
export const USAGE_READ = 'usage.read';
export const USAGE_ROLE_PERMISSIONS = {
  owner: [USAGE_READ],
  admin: [USAGE_READ],
  billing_admin: [USAGE_READ],
  school_admin: [USAGE_READ],
} as const;

export const isUsageCategory = (value: unknown): value is UsageCategory =>
  USAGE_CATEGORIES.some((category) => category === value);

export const isUsageRange = (value: unknown): value is UsageRange =>
  USAGE_RANGES.some((range) => range === value);

export interface UsageQuery {
  range?: UsageRange;
  tz?: string;
  cursor?: string;
  limit?: number;
}

/** The query of a usage call with its "?", or an empty text. */
export function usageQueryString({ range, tz, cursor, limit }: UsageQuery): string {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries({ range, tz, cursor, limit })) {
    if (value) query.append(name, String(value));
  }
  const text = query.toString();
  return text && `?${text}`;
}
