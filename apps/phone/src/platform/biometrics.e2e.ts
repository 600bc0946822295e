// Stands in for the browser's twin in builds for journeys, and in no other: the page's own question takes the place of
// the fingerprint.

export const noBiometrics = null;

export const hasScreenLock = async () => true;

export const recognizeOwner = async (promptMessage: string) =>
  window.confirm(`Stand-in for a fingerprint: ${promptMessage}`) ? 'recognized' : 'cancelled';
