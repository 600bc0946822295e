/** A browser's settings are out of a page's reach. */
export const HAS_APP_SETTINGS = false;

export async function openAppSettings(): Promise<void> {}
