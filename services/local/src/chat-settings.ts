// What a chat may have of its own: how much the assistant asks, which model answers, when its context is compacted.

import { COMPACTION_LIMIT_MAX, COMPACTION_LIMIT_MIN } from '@ruvo/protocol/account/settings';
import { MODEL_TIERS } from '@ruvo/protocol/chats/model-tiers';
import { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { z } from 'zod';
import type { App } from './app';
import { type Chat, chatsOf } from './chat';
import { chatIn } from './chat-in';
import { ownState } from './own-state';
import { readBody } from './read-body';
import { settingsOf } from './settings';
import type { Account } from './world';

const ModelTier = z.enum(MODEL_TIERS);

/**
 * Null means that the chat has no choice of its own, so the account's setting or the standard
 * applies. Readers therefore fall back with `??` and never copy the account's value in here, which
 * lets a later change of the account reach such chats.
 */
const chosenFor = ownState((_chat: Chat) => ({
  mode: null as ReviewMode | null,
  tier: null as z.infer<typeof ModelTier> | null,
  compactAt: null as number | null,
}));

/**
 * Gives both layers and what comes of them: the chat's own mode wins where it has one. Without a
 * chat, `sessionMode` is null and the account's mode is the effective one.
 */
export function approvalModeOf(account: Account, chat?: Chat) {
  const mode = settingsOf(account).reviewMode;
  const sessionMode = chat ? chosenFor(chat).mode : null;
  return { mode, sessionMode, effective: sessionMode ?? mode };
}

export function chooseApprovalMode(chat: Chat, mode: ReviewMode | null) {
  chosenFor(chat).mode = mode;
}

export function modelOf(chat?: Chat) {
  const choice = chat ? chosenFor(chat).tier : null;
  const standard = 'smart';
  const tiers = MODEL_TIERS.map((id) => ({ id, available: true }));
  return { tiers, default: standard, choice, effective: choice ?? standard };
}

export function chatSettings(app: App) {
  const path = '/u/ostrel-cloud/sessions/:id';

  app.get('/u/ostrel-cloud/approvals', (c) => {
    const { account } = c.var;
    // A missing or unknown session is no error here, unlike with chatIn(): the answer then tells
    // of the account alone.
    return c.json(approvalModeOf(account, chatsOf(account).get(c.req.query('session') ?? '')));
  });

  app.put(`${path}/approval-mode`, async (c) => {
    const chat = chatIn(c);
    // The mode must be sent, but may be null, which clears the chat's own choice.
    chooseApprovalMode(chat, (await readBody(c, z.object({ mode: ReviewMode.nullable() }))).mode);
    chat.account.announce('session.approval_mode', { sessionId: chat.id });
    return c.json(approvalModeOf(chat.account, chat));
  });

  app.get('/u/ostrel-cloud/model', (c) => c.json(modelOf()));

  app.get(`${path}/model`, (c) => c.json(modelOf(chatIn(c))));

  app.put(`${path}/model`, async (c) => {
    const chat = chatIn(c);
    chosenFor(chat).tier = (await readBody(c, z.object({ tier: ModelTier.nullable() }))).tier;
    return c.json(modelOf(chat));
  });

  app.get(`${path}/context`, (c) => c.json(contextOf(chatIn(c))));

  app.put(`${path}/context`, async (c) => {
    const chat = chatIn(c);
    // Takes no null, unlike the mode and the tier: a whole number between the two bounds, both
    // included.
    const Limit = z.int().min(COMPACTION_LIMIT_MIN).max(COMPACTION_LIMIT_MAX);
    chosenFor(chat).compactAt = (await readBody(c, z.object({ compact_at_tokens: Limit }))).compact_at_tokens;
    return c.json(contextOf(chat));
  });
}

const LETTERS_PER_TOKEN = 4;

/**
 * Estimates the size from the length of the stored messages, tool output included, and rounds up:
 * 4,001 letters give 1,001 tokens, and an empty chat gives 0. The limit beside it is the chat's
 * own, or else the account's.
 */
function contextOf(chat: Chat) {
  const letters = chat.messages.reduce((sum, { content }) => sum + content.length, 0);
  return {
    tokens: Math.ceil(letters / LETTERS_PER_TOKEN),
    compact_at_tokens: chosenFor(chat).compactAt ?? settingsOf(chat.account).compactionLimit,
  };
}
