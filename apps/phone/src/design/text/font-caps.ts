// How far texts may be enlarged where there is little room.

/** Labels of buttons, chips and segments, pills, badges, values. */
export const CHROME_MAX_SCALE = 1.4;

/** Titles of pages, sections and sheets. */
export const TITLE_MAX_SCALE = 1.3;

/** Titles and subtitles of list rows. */
export const ROW_MAX_SCALE = 1.7;
