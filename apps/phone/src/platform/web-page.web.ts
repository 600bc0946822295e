/** Shows a web page in a tab of its own, which gets no hold on the app's. */
export async function openWebPage(url: string): Promise<void> {
  window.open(url, '_blank', 'noopener');
}
