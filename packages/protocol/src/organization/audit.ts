// The organization's log of what was done, and where it is copied to.

import { z } from 'zod';
import { DateTime, text } from '../values/fields';

/**
 * The union below spells out the same four kinds by itself, so a new kind has to be added in both
 * places.
 */
export const AUDIT_EXPORT_KINDS = ['s3', 'splunk', 'datadog', 'webhook'] as const;

/** As a query: numbers may come as texts. */
export const AuditQuery = z.object({
  actor: z.string().max(200).optional(),
  action: z.string().max(100).optional(),
  userId: z.uuid().optional(),
  from: DateTime.optional(),
  to: DateTime.optional(),
  cursor: z.coerce.number().int().positive().optional(),
  limit: z.coerce.number().int().min(1).max(500).default(100),
});

const Target = z.url();

/**
 * The kind picks which config is checked, and an unknown kind is refused. Defaults are filled in
 * while parsing: an "s3" config without a region comes out with "auto". Only "datadog" can do
 * without an address, as its site has a default; the other three must name theirs. A webhook's
 * secret needs 16 to 500 characters.
 */
export const AuditExportBody = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('s3'),
    config: z.object({
      endpoint: Target,
      bucket: text(255),
      region: text(40).default('auto'),
      prefix: z.string().max(200).default('morvane-audit'),
      accessKeyId: text(200),
      secretAccessKey: text(500),
    }),
  }),
  z.object({
    kind: z.literal('splunk'),
    config: z.object({
      url: Target,
      token: text(500),
      index: z.string().max(100).optional(),
      sourcetype: z.string().max(100).default('morvane:audit'),
    }),
  }),
  z.object({
    kind: z.literal('datadog'),
    config: z.object({
      site: z.string().max(60).default('datadoghq.com'),
      apiKey: text(200),
      url: Target.optional(),
      service: z.string().max(60).default('morvane-audit'),
    }),
  }),
  z.object({
    kind: z.literal('webhook'),
    config: z.object({ url: Target, secret: z.string().min(16).max(500) }),
  }),
]);
