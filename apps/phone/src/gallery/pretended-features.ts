// Pretended features, for what steps show of others.

import { stepSlots } from '#/features/thread/steps/step-slots';
import './pretended-files';

const LINE = { streaming: false, send() {} };

Object.assign(stepSlots, {
  useChatLine: () => LINE,
  pushSupported: () => true,
  enablePush: async () => ({ ok: true }),
} satisfies Partial<typeof stepSlots>);
