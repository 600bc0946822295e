// How coding tools are let into a store.

import type { AgentCommands } from './store-records';

export const AGENT_TOKEN_RE = /^mrv_sa_[\w-]{43}$/;
/** What is kept of a token, to tell one from another. */
export const AGENT_TOKEN_PREFIX_LEN = 12;
export const AGENT_CONNECTED_WINDOW_MS = 90_000;
export const MAX_ACTIVE_AGENTS = 10;
export const AGENT_SEEN_THROTTLE_MS = 20_000;
export const CODING_TASK_LOST_AFTER_MS = 180_000;

/** What has to be entered in each tool. */
export function agentCommands(base: string, token: string, name = 'morvane-shop'): AgentCommands {
  const url = `${base.replace(/\/$/, '')}/mcp/shopify`;
  return {
    url,
    env: `export MORVANE_SHOP_TOKEN=${token}`,
    claude_code: `claude mcp add --transport http ${name} ${url} --header "Authorization: Bearer ${token}"`,
    codex: `codex mcp add ${name} --url ${url} --bearer-token-env-var MORVANE_SHOP_TOKEN`,
  };
}
