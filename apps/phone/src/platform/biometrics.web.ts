/**
 * Browser side of owner recognition: both checks reject with the reason that is exported here.
 */
export const noBiometrics = "Do this in the Ruvo app: a browser can't check that it's you.";

const refuse = async (..._: unknown[]): Promise<never> => {
  throw new Error(noBiometrics);
};

export const hasScreenLock = refuse;
export const recognizeOwner = refuse;
