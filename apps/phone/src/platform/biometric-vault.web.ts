/**
 * Browser side of the vault: it reports itself unavailable, rejects reads and writes, and lets
 * deletions pass without effect.
 */
const refuse = async (..._: unknown[]): Promise<never> => {
  throw new Error('A browser has no vault.');
};

export const biometricVault = {
  available: async () => false,
  get: refuse,
  set: refuse,
  delete: async () => {},
};
