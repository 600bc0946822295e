/** A browser's settings are out of a page's reach. */
export async function openAppSettings(): Promise<void> {}
