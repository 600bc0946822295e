// The kinds of action that Auto mode may take without asking.

export const AUTO_ACTIONS = [
  'quit_close',
  'submit_forms',
  'install',
  'destructive',
  'send_as_you',
  'uploads',
  'payments',
  'passwords',
  'protected_apps',
] as const;
/**
 * Derived from the list, which needs its `as const`: without it this would be plain `string`.
 * Requests carry these keys as text, and `approvalWhat` compares its `autoKey` as an ordinary
 * string, so the compiler won't point out comparisons there that a renamed key leaves behind.
 */
export type AutoAction = (typeof AUTO_ACTIONS)[number];

/** Never allowed automatically, whatever the record says. */
export const ALWAYS_ASK_ACTIONS: readonly AutoAction[] = ['payments'];

interface AutoActionInfo {
  key: AutoAction;
  /**
   * Separate from the always-ask list: "install" is dangerous, yet `alwaysAsks` is false for it.
   */
  dangerous: boolean;
  label: string;
  description: string;
}

/**
 * Has one entry for each key, in the order of `AUTO_ACTIONS`. The type rejects an unknown key but
 * not a missing or repeated one, so a new action needs its entry added by hand. The text for
 * "payments" says that it can't be turned on, which holds only as long as that key stays in
 * `ALWAYS_ASK_ACTIONS`.
 */
export const AUTO_ACTION_INFO: readonly AutoActionInfo[] = [
  {
    key: 'quit_close',
    dangerous: false,
    label: 'Quit apps and close windows',
    description:
      'Quit or force-quit apps on your computer, close windows and documents, log out, restart it or put it to sleep.',
  },
  {
    key: 'submit_forms',
    dangerous: false,
    label: 'Submit forms and sign in on websites',
    description:
      'Click Submit, Sign in, Sign up, Book, Apply, Confirm or Save on websites in your own browser.',
  },
  {
    key: 'install',
    dangerous: true,
    label: 'Install and uninstall software',
    description:
      'Install or uninstall apps and packages: Install buttons, and commands like pip, npm, brew or apt.',
  },
  {
    key: 'destructive',
    dangerous: true,
    label: 'Delete and erase',
    description:
      'Delete files, emails and items, empty the trash, discard changes, overwrite, reset or erase, also from commands (rm -r, git reset --hard, dropping a database).',
  },
  {
    key: 'send_as_you',
    dangerous: true,
    label: 'Send messages as you',
    description:
      'Send emails and messages as you (Mail, WhatsApp, Telegram, Slack, websites), and post or publish.',
  },
  {
    key: 'uploads',
    dangerous: true,
    label: 'Upload files and data to the internet',
    description:
      'Send files or data from your Ruvo computer to other servers (curl, scp, rsync and similar).',
  },
  {
    key: 'payments',
    dangerous: true,
    label: 'Pay and buy',
    description:
      "Ruvo always asks first: every payment is approved by you on your own device with Face ID, fingerprint or passkey, in every mode including Auto. This can't be turned on.",
  },
  {
    key: 'passwords',
    dangerous: true,
    label: 'Type passwords and codes',
    description: 'Type into password, card number, security code and one-time code fields.',
  },
  {
    key: 'protected_apps',
    dangerous: true,
    label: 'Use protected apps',
    description:
      'Use Finder, Terminal, System Settings, Keychain, password managers, App Store, Xcode, Shortcuts and similar apps you allowed.',
  },
];

/**
 * Reads the list on each call, so adding a key there is enough. At present "payments" gives true
 * and "passwords" gives false, although both are marked dangerous.
 */
export const alwaysAsks = (action: AutoAction) => ALWAYS_ASK_ACTIONS.includes(action);
