// What a server run by its owner and its clients agree on: discovery, first-run setup and the owner's settings.

import { z } from 'zod';
import { text } from '../values/fields';

export const Edition = z.enum(['cloud', 'self-hosted']);
export type Edition = z.infer<typeof Edition>;

/** Who may sign up. */
export const RegistrationMode = z.enum(['single-user', 'invite-only', 'open']);
export type RegistrationMode = z.infer<typeof RegistrationMode>;

/** Served at "/.well-known/ruvo.json" of the server's origin. */
export const RuvoDiscovery = z.object({
  service: z.literal('ruvo'),
  edition: Edition,
  version: z.string(),
  apiUrl: z.string(),
  edgeUrl: z.string(),
  webUrl: z.string(),
  registrationMode: RegistrationMode,
  needsSetup: z.boolean(),
});
export type RuvoDiscovery = z.infer<typeof RuvoDiscovery>;

export const LlmProvider = z.enum(['openai', 'anthropic', 'gemini', 'openrouter', 'ollama']);
export type LlmProvider = z.infer<typeof LlmProvider>;

/** What the owner sends to configure a provider. */
export const LlmProviderInput = z.object({
  provider: LlmProvider,
  apiKey: text(500).optional(),
  baseUrl: z
    .url({ protocol: /^https?$/ })
    .max(500)
    .optional(),
  model: text(200).optional(),
});
export type LlmProviderInput = z.infer<typeof LlmProviderInput>;

/** What the server tells about a provider, which is never its key. */
export const LlmProviderStatus = z.object({
  provider: LlmProvider,
  configured: z.boolean(),
  /** Where it was set up: in the server's environment or by the owner's settings. */
  source: z.enum(['env', 'settings']),
  baseUrl: z.string().optional(),
  model: z.string().optional(),
});
export type LlmProviderStatus = z.infer<typeof LlmProviderStatus>;

export const SetupInitRequest = z.object({
  setupToken: text(500),
  email: z.email().max(254),
  password: z.string().min(8).max(200),
  name: text(100).optional(),
  registrationMode: RegistrationMode,
  llm: LlmProviderInput.optional(),
  device: z.object({
    name: text(80),
    platform: z.enum(['ios', 'android', 'web', 'desktop']),
    publicKey: z.string(),
  }),
});
export type SetupInitRequest = z.infer<typeof SetupInitRequest>;

export const SelfHostedSettings = z.object({
  registrationMode: RegistrationMode,
  llm: z.array(LlmProviderStatus),
});
export type SelfHostedSettings = z.infer<typeof SelfHostedSettings>;

export const SelfHostedSettingsPatch = z.object({
  registrationMode: RegistrationMode.optional(),
  llm: LlmProviderInput.optional(),
});
export type SelfHostedSettingsPatch = z.infer<typeof SelfHostedSettingsPatch>;

export const SelfHostedUser = z.object({
  id: z.string(),
  email: z.string(),
  name: z.string().optional(),
  role: z.enum(['owner', 'member']),
  createdAt: z.string(),
});
export type SelfHostedUser = z.infer<typeof SelfHostedUser>;
