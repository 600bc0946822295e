// How people sign in through their company's own provider.

import { z } from 'zod';
import { trimmed } from '../values/fields';
import { RoleSchema } from './roles';

const WebAddress = z.string().trim().max(2000).pipe(z.url());

/** Under which names the provider sends what is known of a person. */
const Names = z.object({
  email: trimmed(200).optional(),
  name: trimmed(200).optional(),
  groups: trimmed(200).optional(),
});

const provisioning = {
  /** Who signs in for the first time becomes a member. */
  jit: z.boolean().optional(),
  defaultRole: RoleSchema.refine((role) => role !== 'owner', "owner can't be the default role").optional(),
  groupMap: z.record(z.string(), z.uuid()).optional(),
};

export const OidcSsoConfig = z.object({
  ...provisioning,
  issuer: WebAddress,
  clientId: trimmed(500),
  clientSecret: z.string().min(1).max(2000).optional(),
  scopes: z
    .array(
      z
        .string()
        .trim()
        .regex(/^[\x21\x23-\x5B\x5D-\x7E]+$/),
    )
    .max(20)
    .optional(),
  claims: Names.optional(),
});

export const SamlSsoConfig = z.object({
  ...provisioning,
  metadataXml: z.string().max(500_000).optional(),
  metadataUrl: WebAddress.optional(),
  entryPoint: WebAddress.optional(),
  idpIssuer: trimmed(1000).optional(),
  certs: z.array(z.string().max(20_000)).max(5).optional(),
  /** Sign-ins that begin at the provider are accepted. */
  allowIdpInitiated: z.boolean().optional(),
  attributes: Names.optional(),
});

const saving = {
  enforce: z.boolean().default(false),
  /** Keeps another way in while the provider's is enforced. */
  breakGlassUserId: z.uuid().nullish(),
  confirmLockoutRisk: z.boolean().optional(),
};

export const PutSsoBody = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('oidc'), config: OidcSsoConfig, ...saving }),
  z.object({ kind: z.literal('saml'), config: SamlSsoConfig, ...saving }),
]);
