/** Browsers show no notifications. */
export function enrolReminders() {}
