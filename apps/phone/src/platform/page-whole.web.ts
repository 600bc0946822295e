/** Until the page is whole, what several late parts share may be missing: it comes behind the script that starts the app. */
export async function pageWhole(): Promise<void> {
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  if (page?.domContentLoadedEventStart) return;
  await new Promise((resolve) => addEventListener('DOMContentLoaded', resolve, { once: true }));
}
