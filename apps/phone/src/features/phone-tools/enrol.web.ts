/** A browser lends the assistant nothing. */
export function enrolPhoneTools() {}
