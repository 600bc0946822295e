import type { SessionOrigin } from '@ruvo/protocol/account/account-events';

/** Where the secure store keeps the tokens. */
export const TOKENS_KEY = 'ostrel.tokens';
/** Tells there which tokens were sent last to be renewed. */
export const RENEWAL_KEY = 'ostrel.renewal';

// Paths on the edge base.
/** Where the user's instance serves Ruvo's own features. */
export const KNOW = '/u/ostrel-cloud';
export const BROWSER_PATH = `${KNOW}/browser`;
export const SCREENS_PATH = `${KNOW}/screens`;
export const WHATSAPP_LINK_PATH = `${KNOW}/whatsapp/link`;
export const TELEGRAM_LINK_PATH = `${KNOW}/telegram/link`;

// The realtime socket's timing.
export const SOCKET_PING_MS = 20_000;
export const VIEWING_REPEAT_MS = 60_000;
/** The socket renews the access token this long before it expires. */
export const TOKEN_RENEW_AHEAD_MS = 90_000;
export const TOKEN_RENEW_MIN_MS = 5000;

/** The origin of chats that run on the cloud computer. */
export const CLOUD_ORIGIN: SessionOrigin = { kind: 'cloud', deviceId: null, name: 'Ruvo cloud', os: null };

// Account events that tell of chats, workspaces and computers. The app writes them out where it hears them.
export const DEVICE_PRESENCE = 'device.presence';
export const SESSION_ACTIVITY = 'session.activity';
export const SESSION_DELETED = 'session.deleted';
export const SESSION_APPROVAL_MODE = 'session.approval_mode';
export const SESSION_STEERED = 'session.steered';
export const SESSION_WORKSPACE = 'session.workspace';
export const WORKSPACE_UPDATED = 'workspace.updated';
export const WORKSPACE_DELETED = 'workspace.deleted';
export const WORKSPACE_SUGGESTION = 'workspace.suggestion';
