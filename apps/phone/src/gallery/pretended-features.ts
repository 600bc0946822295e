// Pretended features, for what steps show of others.

import { stepSlots } from '#/features/thread/steps/step-slots';
import './pretended-files';

Object.assign(stepSlots, {
  pushSupported: () => true,
  enablePush: async () => ({ ok: true }),
} satisfies Partial<typeof stepSlots>);
