// What of the assistant's browser there is to see.

/** The browser is about to open its first tab. */
export const dockStarting = (starting: boolean, tabCount: number) => starting && tabCount === 0;

/** Whoever wants to see the browser sees it live, and otherwise what was done in it. */
export const hasLiveBrowser = (isOpen: boolean, tabCount: number, cloudRunning: boolean) =>
  isOpen || tabCount > 0 || cloudRunning;

/** Without a picture, the replay shows a page only while one may still come. */
export const sheetShowsPage = (pictures: number, liveRunning: boolean) => pictures > 0 || liveRunning;
