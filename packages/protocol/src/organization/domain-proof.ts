// A DNS record proves that an organization owns a domain.

export const DOMAIN_VERIFY_PREFIX = 'ruvo-verify';
/** Records that were published under it still count. */
const OLDER_PREFIX = 'morvane-verify';

/** No record of the domain proves it. */
export const DNS_TXT_MISSING = 'dns_txt_missing';

export const domainTxtRecord = (token: string) => `${DOMAIN_VERIFY_PREFIX}=${token}`;

/** Each record comes as a DNS lookup gives it: cut into strings. */
export function txtProvesDomain(records: readonly (readonly string[])[], token: string): boolean {
  const accepted = [domainTxtRecord(token), `${OLDER_PREFIX}=${token}`];
  return records.some((strings) => accepted.includes(strings.join('').trim()));
}
