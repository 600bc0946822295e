/** What was written into a field while its text was on the way stays. */
export const withoutSent = (text: string, sent: string) =>
  text.startsWith(sent) ? text.slice(sent.length).trimStart() : text;
