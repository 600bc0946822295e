import type { Notice, NoticeAnswer } from '#/platform/notice';
import type { PushActionResult } from './push-action';

/** A feature with notifications of its own. */
export interface NoticeOwner {
  /** Whether one that arrives while the app is open shows and rings. Null for what isn't the feature's. */
  shows: (notice: Notice) => Promise<boolean | null>;
  /** Does what was asked for. Null for what isn't the feature's. */
  answer: (answer: NoticeAnswer) => Promise<PushActionResult | null>;
}

const owners = new Set<NoticeOwner>();
export const noticeOwners: ReadonlySet<NoticeOwner> = owners;
export const ownNotices = (owner: NoticeOwner) => void owners.add(owner);
