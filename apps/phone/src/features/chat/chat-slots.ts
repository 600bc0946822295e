// What the chat screen shows of features that come later. Each shows nothing until its feature puts its own in its place,
// which it does before the first chat is drawn: so the hooks among them can be called like any others.

import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { AskedPayments } from '@ruvo/client/payments/place-payments';
import type { Turn } from '@ruvo/client/transcript/turns';
import type { ComponentType, ReactElement } from 'react';
import type { StoreApi } from 'zustand/vanilla';
import type { ChatMetadata } from '#/state/outbox/chat-metadata';
import type { ChatState } from './engine/chat-state';

/** The chat on the screen. It stays the same object while the chat goes on. */
export interface OpenChat {
  /** Changes with every display frame of a reply: listen for no more than you show. */
  view: Pick<StoreApi<ChatState>, 'getState' | 'subscribe'>;
  /** Always sends a new message, also while another one is being edited. */
  send: (text: string) => void;
}

interface ChatProps {
  chat: OpenChat;
}

type Part = ComponentType<ChatProps>;

/** Where in a study set, class or assignment the chat was opened. */
export type StudyPlace = Partial<Record<'setId' | 'classId' | 'assignmentId' | 'mode', string>>;

export interface Study {
  /** Goes with every new message. */
  metadata?: ChatMetadata;
  /** Stands above the composer. It may have to leave out what isn't about the chat. */
  bar?: (isCrowded: boolean) => ReactElement;
}

interface PlacedPayments {
  byTurn: ReadonlyMap<string, AskedPayments>;
  /** Those that no turn holds, to stand after the last one. */
  others?: ReactElement;
}

interface ChatSlots {
  /** Beside the title. */
  Workspace: Part;
  /** Whether it shows anything: then there is little room for others. */
  useHasWorkspace: (row: SessionRow | undefined) => boolean;
  /** At the end of the header. */
  BrowserButton: Part;
  /** Above the conversation. */
  WorkspaceNotices: Part;
  PaymentsElsewhere: Part;
  /** Above the composer. It makes room for who writes. */
  Browser: ComponentType<ChatProps & { hidden: boolean }>;
  useHasBrowser: (chat: OpenChat) => boolean;

  /** Shows a step of the assistant's browser. */
  openBrowser?: (chat: OpenChat, stepId: string) => void;
  usePayments: (chat: OpenChat, turns: Turn[]) => PlacedPayments;
  useStudy: (chat: OpenChat) => Study;
}

const Nothing = () => null;
const NO_PAYMENTS: PlacedPayments = { byTurn: new Map() };
const NO_STUDY: Study = {};

export const chatSlots: ChatSlots = {
  Workspace: Nothing,
  useHasWorkspace: () => false,
  BrowserButton: Nothing,
  WorkspaceNotices: Nothing,
  PaymentsElsewhere: Nothing,
  Browser: Nothing,
  useHasBrowser: () => false,
  usePayments: () => NO_PAYMENTS,
  useStudy: () => NO_STUDY,
};
