import type { AccountLinkFlow } from './account-link-flow';
import type { DeviceCodeFlow } from './device-code-flow';
import type { ExtensionFlow } from './extension-flow';
import type { FlowHost } from './flow-host';
import type { PasteTokenFlow } from './paste-token-flow';
import type { TelegramFlow } from './telegram-flow';

interface InfoFlow {
  kind: 'info';
  host: FlowHost;
  /** The server's own words, or the app's. */
  message: string;
}

/** What a service's card shows under it while the person has something to do elsewhere. */
export type ConnectFlow =
  InfoFlow | TelegramFlow | DeviceCodeFlow | PasteTokenFlow | AccountLinkFlow | ExtensionFlow;
