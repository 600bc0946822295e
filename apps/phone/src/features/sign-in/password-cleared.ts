/** Why somebody is asked for a new password without having wished for one. */
export const PASSWORD_CLEARED_LEAD =
  'For your security we removed the password that was set before this email was confirmed. Choose a new one, or keep signing in with email codes.';
