// Pretended features, for what steps show of others.

import { stepSlots } from '#/features/thread/steps/step-slots';
import { pushSlots } from '#/state/push-slots';
import './pretended-files';

const LINE = { streaming: false, send() {} };

stepSlots.useChatLine = () => LINE;
Object.assign(pushSlots, {
  supported: () => true,
  enable: async () => ({ ok: true }),
} satisfies Partial<typeof pushSlots>);
