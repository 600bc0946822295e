/** Starts the app anew, as if it had been closed and opened. */
export async function reloadApp(_reason: string): Promise<void> {
  location.reload();
}
