/** Of the platform's addresses for shops. */
export const SHOP_DOMAIN_SUFFIX = '.myshopify.com';

/** Begins the tokens that a custom app gets. */
export const ADMIN_TOKEN_PREFIX = 'shpat_';
const ADMIN_TOKEN = /^(?:shpat_|shpca_|shppa_)[A-Za-z0-9]{16,}$/;

const SHOP = new RegExp(`^[a-z0-9][a-z0-9-]{0,60}${SHOP_DOMAIN_SUFFIX.replaceAll('.', '\\.')}$`);

/** What somebody typed, as a shop's domain: "acme", a whole domain, or a link to it. Null for anything else. */
export function normalizeShopDomain(typed: string): string | null {
  const text = typed.trim().toLowerCase();
  const host = text.includes('://') ? hostOf(text) : text;
  const [name = ''] = host.split(/[/?]/, 1);
  if (!name) return null;
  const domain = name.includes('.') ? name : name + SHOP_DOMAIN_SUFFIX;
  return SHOP.test(domain) ? domain : null;
}

function hostOf(link: string): string {
  try {
    return new URL(link).hostname;
  } catch {
    return '';
  }
}

/** Only a hint: others may work, too. */
export const looksLikeAdminToken = (text: string) => ADMIN_TOKEN.test(text.trim());
