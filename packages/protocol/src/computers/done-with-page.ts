/** What the assistant is told, in its own language, when the user has finished with a page that it handed over. */
export const DONE_WITH_PAGE = 'Done with the page.';
