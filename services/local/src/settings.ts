/*
 * Serves an account's settings and takes changes to them, either to all of them or to the
 * notification part. Both ways write to the object that `settingsOf` gives for the account, and
 * answer with the state after the change.
 */
import { applyNotifyPatch, NotifyPrefPatch } from '@ruvo/protocol/account/notify-prefs';
import { DEFAULT_SETTINGS, Settings } from '@ruvo/protocol/account/settings';
import { normalizeAutoAllow } from '@ruvo/protocol/approvals/auto-allow';
import { partialPatch } from '@ruvo/protocol/values/partial-patch';
import type { App } from './app';
import { ownState } from './own-state';
import { readBody } from './read-body';
import type { Account } from './world';

const SettingsPatch = partialPatch(Settings);

/**
 * The copy is shallow: nested values are still those of `DEFAULT_SETTINGS`. Replace them, as the
 * routes below do with `notify`, and never change them in place.
 */
export const settingsOf = ownState((_account: Account): Settings => ({ ...DEFAULT_SETTINGS }));

export function settings(app: App) {
  app.get('/v1/settings', (c) => c.json(settingsOf(c.var.account)));

  app.patch('/v1/settings', async (c) => {
    const patch = await readBody(c, SettingsPatch);
    // Replaces whole top-level fields: a nested value in the patch takes the place of the stored
    // one.
    const saved = Object.assign(settingsOf(c.var.account), patch);
    saved.autoAllow = normalizeAutoAllow(saved.autoAllow);
    return c.json(saved);
  });

  app.get('/v1/settings/notify', (c) => c.json(settingsOf(c.var.account).notify));

  app.patch('/v1/settings/notify', async (c) => {
    const { account } = c.var;
    const saved = settingsOf(account);
    saved.notify = applyNotifyPatch(saved.notify, await readBody(c, NotifyPrefPatch));
    account.announce('settings.notify', saved.notify);
    return c.json(saved.notify);
  });

  // The instance keeps a copy of the settings; here there is only one.
  app.post('/u/ostrel-cloud/settings/refresh', (c) => c.body(null, 204));
}
