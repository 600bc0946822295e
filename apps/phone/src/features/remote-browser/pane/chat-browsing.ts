// What a chat itself tells of its browser.

import { isBrowserTool } from '@ruvo/client/chats/browser-tools';
import { browserAction } from '@ruvo/client/transcript/browser-steps';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { type ChatState, liveTurn, replyOf } from '#/features/chat/engine/chat-state';

export const isStreaming = ({ doing }: ChatState) => replyOf(doing) !== null;

const runningCalls = ({ doing }: ChatState) =>
  (liveTurn(doing)?.steps ?? []).filter(({ status, name }) => status === 'running' && isBrowserTool(name));

/** In whichever browser. */
export const isBrowsing = (state: ChatState) => runningCalls(state).length > 0;

/** In the assistant's own. */
export const isInOwnBrowser = (state: ChatState) => runningCalls(state).some(isOwn);

const isOwn = ({ name, args }: ToolStep) => browserAction(name, args)?.where === 'cloud';

/** Whether any step of the chat is like that. A turn's steps stay the same list until one of them changes. */
function anyStep(test: (step: ToolStep) => boolean) {
  const known = new WeakMap<ToolStep[], boolean>();
  return ({ turns }: ChatState) =>
    turns.some(({ steps }) => {
      const found = known.get(steps) ?? steps.some(test);
      known.set(steps, found);
      return found;
    });
}

export const hasBrowsed = anyStep(({ name }) => isBrowserTool(name));
export const hasUsedOwnBrowser = anyStep((step) => isBrowserTool(step.name) && isOwn(step));
