// What screens show of a store: its health, how freely it is changed, and what may be asked of it.

import { type DomainStatus, shopifyDomainStatus } from '@ruvo/protocol/stores/scopes';
import { normalizeShopDomain, SHOP_DOMAIN_SUFFIX } from '@ruvo/protocol/stores/shop-address';
import type { ShopifyApprovalMode, ShopifyStore } from '@ruvo/protocol/stores/store-records';
import {
  SHOPIFY_APPROVAL_MODES,
  SHOPIFY_PROMPTS,
  SHOPIFY_TOOL_LABELS,
} from '@ruvo/protocol/stores/store-words';
import { fill } from '@ruvo/protocol/values/fill';
import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { ago } from '../organization/ages';

export type StoreTone = 'ok' | 'warn' | 'bad' | 'accent' | 'dim';

/**
 * A name made of spaces trims to an empty string, which `||` passes over in favour of the shop's
 * domain.
 */
export const storeLabel = ({ name, shop }: ShopifyStore) => name?.trim() || shop;

/**
 * The lower rank comes first. Being the default outweighs the state, so a default store that needs
 * attention still gets 0; a disconnected store shares rank 2 with a connected one.
 */
const rankOf = ({ isDefault, state }: ShopifyStore) => {
  if (isDefault) return 0;
  return state === 'needs_attention' ? 1 : 2;
};

/**
 * Sorts a copy, because `sort` reorders its array in place and the caller's list must stay as it
 * is. Labels decide only between equal ranks: a default "Zed" precedes "Beta" that needs
 * attention, and "Beta" precedes a connected "Acme".
 */
export const sortStores = (stores: readonly ShopifyStore[]) =>
  [...stores].sort((a, b) => rankOf(a) - rankOf(b) || storeLabel(a).localeCompare(storeLabel(b)));

/** The store to use when none was chosen. */
export const defaultStore = (stores: readonly ShopifyStore[] | null): ShopifyStore | null =>
  stores?.find(({ isDefault }) => isDefault) ??
  stores?.find(({ state }) => state === 'connected') ??
  stores?.[0] ??
  null;

/**
 * A needed reconnect weighs as much as one missing scope: two missing scopes and a reconnect make
 * 3.
 */
const lacks = ({ needsReconnect, missingScopes }: ShopifyStore) =>
  missingScopes.length + Number(needsReconnect);

/** Whether the platform's page has made a connection, or bettered the one there was: people also just close it. */
export function hasConnected(before: ShopifyStore | undefined, after: ShopifyStore | undefined): boolean {
  if (after?.state !== 'connected') return false;
  // Without a store before, the first test already holds, so `lacks` never gets undefined. A
  // connected store that lacked nothing can't get better, so it passes as it is. Otherwise the
  // count must fall: from 3 to 2 is a success, from 3 to 3 is none.
  return before?.state !== 'connected' || lacks(before) === 0 || lacks(after) < lacks(before);
}

type ShopInput = { kind: 'empty' } | { kind: 'ok'; shop: string } | { kind: 'invalid'; message: string };

export function checkShopInput(text: string, say = fill): ShopInput {
  if (!text.trim()) return { kind: 'empty' };
  const shop = normalizeShopDomain(text);
  if (shop) return { kind: 'ok', shop };
  const example = `acme${SHOP_DOMAIN_SUFFIX}`;
  return { kind: 'invalid', message: say("Use your store's address, like acme or {example}.", { example }) };
}

/**
 * Takes whatever was thrown. Fields that are absent or of the wrong type become 0 and '', which
 * match none of the tests in `connectFailure`; a thrown string thus leads to null there.
 */
export function apiCode(error: unknown): { status: number; code: string } {
  const { status, code } = isRecord(error) ? recordOf(error) : {};
  return {
    status: typeof status === 'number' ? status : 0,
    code: typeof code === 'string' ? code : '',
  };
}

interface ConnectFailure {
  text: string;
  /** A custom app's token is the way that is left. */
  useToken: boolean;
}

/** Null where the error speaks for itself. */
export function connectFailure(error: unknown): ConnectFailure | null {
  const { status, code } = apiCode(error);
  if (status === 501 || code === 'not_configured') {
    return {
      text: "One-tap connect isn't set up on this server yet. Use a custom app token instead.",
      useToken: true,
    };
  }
  if (status === 401 || status === 403 || code === 'invalid_token') {
    return {
      text: 'Shopify rejected that token. Check that the custom app is installed and that you copied the Admin API access token.',
      useToken: true,
    };
  }
  return null;
}

export interface HealthView {
  tone: StoreTone;
  icon: 'close-circle' | 'warning' | 'checkmark-circle';
  label: string;
  detail: string;
  checked: string;
  /** Connecting it again helps. */
  reconnect: boolean;
  domains: DomainStatus[];
  unknownScopes: boolean;
  missingCount: number;
}

export function healthView(store: ShopifyStore, now = Date.now(), say = fill): HealthView {
  const { state, scopes, missingScopes, needsReconnect, lastCheckAt } = store;
  const time = ago(lastCheckAt, now, say);
  // `reconnect` looks at less than the label does: a connected store with nothing missing and no
  // reconnect due, whose last check failed, reads "Needs attention", yet `reconnect` is false.
  return {
    ...conditionOf(store, say),
    checked: time ? say('Checked {time}', { time }) : say('Never checked', {}),
    reconnect: needsReconnect || state !== 'connected' || missingScopes.length > 0,
    domains: shopifyDomainStatus(scopes),
    unknownScopes: scopes === null,
    missingCount: missingScopes.length,
  };
}

/**
 * The first condition that holds wins, the gravest first. A disconnected store that also lacks
 * permissions is shown as disconnected only.
 */
function conditionOf(
  store: ShopifyStore,
  say: typeof fill,
): Pick<HealthView, 'tone' | 'icon' | 'label' | 'detail'> {
  const { state, needsReconnect, lastCheckOk, lastCheckError, missingScopes } = store;
  if (state === 'disconnected') {
    return {
      label: 'Disconnected',
      icon: 'close-circle',
      tone: 'bad',
      detail: say('Ruvo has no access to this store. Connect it again to use it.', {}),
    };
  }
  // Compares with false itself, so a store with no check result yet isn't taken for a failed one.
  // In the detail, a needed reconnect goes before the check's own error, and an empty error gives
  // way to the general sentence.
  if (state === 'needs_attention' || lastCheckOk === false) {
    return {
      label: 'Needs attention',
      icon: 'warning',
      tone: 'warn',
      detail: needsReconnect
        ? say('Shopify no longer accepts this connection. Reconnect to restore access.', {})
        : lastCheckError || say('The last health check failed. Check again or reconnect.', {}),
    };
  }
  if (needsReconnect || missingScopes.length > 0) {
    return {
      label: 'Needs new permissions',
      icon: 'warning',
      tone: 'warn',
      detail: missingText(missingScopes.length, say),
    };
  }
  return {
    label: 'Connected',
    icon: 'checkmark-circle',
    tone: 'ok',
    detail: say('Ruvo can read and change this store.', {}),
  };
}

function missingText(n: number, say: typeof fill): string {
  // Happens when `needsReconnect` alone led here, with no missing scopes to count.
  if (n === 0) {
    return say('Some permissions are missing, so some requests will fail. Reconnect to grant them.', {});
  }
  return n === 1
    ? say('1 permission is missing, so some requests will fail. Reconnect to grant them.', {})
    : say('{n} permissions are missing, so some requests will fail. Reconnect to grant them.', { n });
}

export const modeRows = (mode: ShopifyApprovalMode) =>
  SHOPIFY_APPROVAL_MODES.map((row) => ({ ...row, selected: row.value === mode }));

/** The switch that keeps money moves asking. Only "full_auto" lets it off. */
export function confirmHighRiskView({ approvalMode, confirmHighRisk }: ShopifyStore) {
  // The stored choice is overlooked here, not changed: a store with `confirmHighRisk` false shows
  // true in this mode and false again once it is on "full_auto".
  if (approvalMode !== 'full_auto') {
    return { value: true, recommended: false, hint: 'In this mode money moves always ask.' };
  }
  return {
    value: confirmHighRisk,
    recommended: true,
    hint: confirmHighRisk
      ? 'Refunds, deletes and bulk changes still ask you first.'
      : 'Recommended. Without it, refunds, deletes and bulk changes run without asking.',
  };
}

/** Icons of the contract, as the app's icon font names them. */
const ICONS = {
  'layout-dashboard': 'grid-outline',
  package: 'cube-outline',
  receipt: 'receipt-outline',
  users: 'people-outline',
  megaphone: 'megaphone-outline',
  boxes: 'layers-outline',
  'chart-line': 'stats-chart-outline',
  settings: 'settings-outline',
  store: 'storefront-outline',
  database: 'server-outline',
  pencil: 'create-outline',
  download: 'download-outline',
  history: 'time-outline',
  'undo-2': 'arrow-undo-outline',
  terminal: 'terminal-outline',
} as const;
type StoreIcon = (typeof ICONS)[keyof typeof ICONS] | 'ellipse-outline';

/**
 * `hasOwn` looks at the table's own keys only. With `in`, a name such as "constructor" would yield
 * an inherited function instead of the fallback icon.
 */
export const ionIcon = (name: string): StoreIcon =>
  Object.hasOwn(ICONS, name) ? ICONS[name as keyof typeof ICONS] : 'ellipse-outline';

export interface LauncherRow {
  id: string;
  label: string;
  icon: StoreIcon;
  enabled: boolean;
  /** Why it isn't. */
  reason: string | null;
  prompts: string[];
}

/** What may be asked of a store, as far as its permissions go. */
export function launcherView(
  store: ShopifyStore | null,
  categories = SHOPIFY_PROMPTS,
  say = fill,
): LauncherRow[] {
  const areas = shopifyDomainStatus(store?.scopes ?? null);
  return categories.map(({ id, label, icon, domain, prompts }) => {
    const area = areas.find((known) => known.id === domain);
    // Unknown scopes count as sufficient, as does a category without a domain. Once the scopes are
    // known, a domain that matches no area keeps the row disabled.
    const enabled = store !== null && (!domain || store.scopes === null || area?.ok === true);
    const needed = inSentence(area?.label ?? label, say);
    return {
      id,
      label,
      icon: ionIcon(icon),
      enabled,
      reason: enabled ? null : reasonFor(store, needed, say),
      prompts,
    };
  });
}

/** English names begin small within a sentence; other languages have rules of their own. */
function inSentence(label: string, say: typeof fill): string {
  const own = say(label, {});
  // A `say` that gives the label back unchanged is taken to have no translation, so "Orders"
  // becomes "orders", while a translated name keeps its capitals.
  return own === label ? label.toLowerCase() : own;
}

const reasonFor = (store: ShopifyStore | null, area: string, say: typeof fill) =>
  store
    ? say('Needs permission for {area}. Reconnect to grant it.', { area })
    : say('Connect a store first.', {});

/** With more than one store, the assistant must be told which. */
export const launcherPrompt = (prompt: string, store: ShopifyStore | null, count: number) =>
  store && count > 1 ? `${prompt} (Store: ${store.shop})` : prompt;

export function shopifyToolLabel(tool: string): { label: string; icon: StoreIcon; write: boolean } | null {
  // Takes off one prefix at most, so "mcp_ostrel_x" is looked up as "ostrel_x". The full name is
  // tried second, for a tool that is listed with its prefix.
  const known =
    SHOPIFY_TOOL_LABELS.get(tool.replace(/^(?:mcp|ostrel)_/, '')) ?? SHOPIFY_TOOL_LABELS.get(tool);
  return known ? { label: known.label, icon: ionIcon(known.icon), write: known.write ?? false } : null;
}
