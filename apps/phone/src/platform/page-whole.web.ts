/** Until the page is whole, what several late parts share may be missing: it comes behind the script that starts the app. */
export async function pageWhole(): Promise<void> {
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  // Not every browser tells when its page was whole.
  if (page?.domContentLoadedEventStart || document.readyState === 'complete') return;
  await new Promise((resolve) => {
    for (const event of ['DOMContentLoaded', 'load']) addEventListener(event, resolve, { once: true });
  });
}
