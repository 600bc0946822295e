// A company's knowledge: spaces of documents, and what may be asked of them.

import { z } from 'zod';
import { DateTime, trimmed } from '../values/fields';

export const SPACE_KINDS = ['personal', 'team', 'company', 'restricted', 'shared', 'class'] as const;
/** From the lowest to the highest. */
export const CLASSIFICATION_LEVELS = ['public', 'internal', 'confidential', 'restricted'] as const;
export type Classification = (typeof CLASSIFICATION_LEVELS)[number];
export const SPACE_ROLES = ['reader', 'editor', 'owner'] as const;
/**
 * Each of these also stands in `SOURCE_PROVIDERS`, which is longer. `CreateSourceBody` checks
 * against the longer list, so "gmail" passes there although it isn't named here.
 */
export const SUPPORTED_SOURCE_PROVIDERS = [
  'upload',
  'drive',
  'slack',
  'notion',
  'github',
  'confluence',
  'jira',
  'linear',
  'web',
] as const;
export const SOURCE_PROVIDERS = [
  'drive',
  'sharepoint',
  'slack',
  'notion',
  'confluence',
  'jira',
  'linear',
  'github',
  'gmail',
  'upload',
  'web',
  'zendesk',
  'hubspot',
  'salesforce',
  'meeting',
] as const;
/** Where an answer is read, and so by whom. */
export const ANSWER_CHANNELS = [
  'web',
  'mobile',
  'agent',
  'slack_dm',
  'slack_private',
  'slack_public',
  'mcp',
  'api',
  'teams_dm',
  'teams_private',
  'teams_public',
  'gchat_dm',
  'gchat_private',
  'gchat_public',
] as const;

export const MemoryScope = z.enum(['agent', 'team', 'org']);

/** 0 for the lowest level, and for what is none. */
export const classificationRank = (level: string | null | undefined): number =>
  Math.max(0, (CLASSIFICATION_LEVELS as readonly unknown[]).indexOf(level));

/** Everybody in the company may read along. */
export const isOrgWideOnlyChannel = (channel: string) =>
  ['slack_public', 'teams_public', 'gchat_public'].includes(channel);

/**
 * Goes by the ending alone: "teams_private" and "slack_public" count, "slack_dm" and "web" don't,
 * and null is read as an empty text, which gives false. A new channel for groups must therefore
 * end in `_public` or `_private` to be recognized.
 */
export const isGroupChannel = (channel: string | null | undefined) =>
  /_(?:public|private)$/.test(channel ?? '');

const Level = z.enum(CLASSIFICATION_LEVELS);
const SpaceIds = z.array(z.uuid()).max(50);

export const SpaceMemberInput = z.object({
  principalType: z.enum(['user', 'group', 'org']),
  principalId: z.uuid().nullish(),
  role: z.enum(SPACE_ROLES).default('reader'),
});

/**
 * A personal space can't be made through this body. `classification` and `discoverable` have no
 * default, so whoever reads the result has to handle their absence.
 */
export const CreateSpaceBody = z.object({
  name: trimmed(120),
  kind: z.enum(SPACE_KINDS).exclude(['personal']),
  description: z.string().trim().max(2000).optional(),
  classification: Level.optional(),
  discoverable: z.boolean().optional(),
  members: z.array(SpaceMemberInput).max(500).optional(),
});

/**
 * Has no `kind` or `members`, and the object isn't strict, so either one is dropped without an
 * error when sent. `description` may be null, which stays distinct from leaving it out.
 */
export const PatchSpaceBody = z.object({
  name: trimmed(120).optional(),
  description: z.string().trim().max(2000).nullish(),
  classification: Level.optional(),
  discoverable: z.boolean().optional(),
});

/**
 * Needs at least one member, whereas `CreateSpaceBody` also takes an empty list or none.
 */
export const SpaceMembersBody = z.object({ members: z.array(SpaceMemberInput).min(1).max(1000) });

export const CreateSourceBody = z.object({
  provider: z.enum(SOURCE_PROVIDERS),
  connectionRef: z.string().max(200).nullish(),
  config: z.record(z.string(), z.unknown()).default({}),
});

export const UploadFileBody = z.object({
  name: trimmed(255),
  mime: z.string().max(200).optional(),
  contentBase64: z.string().min(1),
  classification: Level.optional(),
});

/**
 * A `limit` outside 1 to 25 is refused, not cut to fit: 26 fails the whole body.
 */
export const SearchBody = z.object({
  query: trimmed(1000),
  spaceIds: SpaceIds.optional(),
  limit: z.int().min(1).max(25).optional(),
});

/**
 * Shared by `AnswerBody` and `SaveAnswerBody`, so that a question short enough to be asked is also
 * short enough to be saved with its answer.
 */
export const QUESTION_MAX = 2000;

export const AnswerBody = z.object({
  question: trimmed(QUESTION_MAX),
  spaceIds: SpaceIds.optional(),
  channel: z.enum(ANSWER_CHANNELS).optional(),
  audience: z.array(z.uuid()).max(500).optional(),
});

export const REASON_MAX = 500;
export const AccessRequestBody = z.object({
  documentId: z.string().min(1).max(80),
  reason: trimmed(REASON_MAX),
});
export const DecideAccessBody = z.object({ approve: z.boolean() });

/**
 * `n` counts from 1, like the marks in the answer. Several citations may name the same document,
 * and `chunkId` is a whole number, unlike the ids around it.
 */
export const SaveAnswerBody = z.object({
  question: trimmed(QUESTION_MAX),
  answer_md: trimmed(20_000),
  spaceId: z.uuid(),
  citations: z
    .array(z.object({ n: z.int().min(1), documentId: z.uuid(), chunkId: z.int().optional() }))
    .max(50)
    .default([]),
});

/**
 * Both fields are optional, so an empty body is valid and carries no new text. A new text has the
 * same limit as in `SaveAnswerBody`; keep the two equal.
 */
export const VerifyAnswerBody = z.object({
  reviewAt: DateTime.optional(),
  answer_md: trimmed(20_000).optional(),
});

/**
 * Without a `scope`, the result says "agent"; a wider one has to be named.
 */
export const RememberBody = z.object({
  text: trimmed(2000),
  scope: MemoryScope.default('agent'),
  teamId: z.uuid().optional(),
  sourceDocumentIds: z.array(z.uuid()).max(20).optional(),
});
