import type { NoticeAnswer } from './notice';

/** Browsers show none of the app's notifications. */
export const onNoticeAnswer = (_listener: (answer: NoticeAnswer) => void) => () => {};
