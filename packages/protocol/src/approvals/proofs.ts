// The texts that devices sign with Ed25519, as UTF-8. `ts` is the time in whole Unix seconds.

/** Signed with the device key to renew the access token. */
export const refreshSigningString = (deviceId: string, ts: number) => `refresh:${deviceId}:${ts}`;

/** Signed with the phone's payment key to permit an action of a paired computer. */
export const nodeApprovalProofString = (
  approvalId: string,
  nodeId: string,
  allow: boolean,
  ts: number,
  nonce: string,
) => `node-approval:v1:${approvalId}:${nodeId}:${allow ? 'allow' : 'deny'}:${ts}:${nonce}`;
