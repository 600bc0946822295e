import { createPublicKey, verify } from 'node:crypto';

/** Uses Node's own Ed25519 instead of the client's library: a fault in that would otherwise confirm itself. */
export function isSigned(text: string, signature: string, publicKey: string): boolean {
  try {
    const key = createPublicKey({ key: { kty: 'OKP', crv: 'Ed25519', x: publicKey }, format: 'jwk' });
    return verify(null, Buffer.from(text), key, Buffer.from(signature, 'base64url'));
  } catch {
    return false; // not a key, or not a signature
  }
}
