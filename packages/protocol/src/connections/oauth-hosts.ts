/** Where services ask who signs in. */
export const OAUTH_HOSTS: readonly string[] = [
  'accounts.google.com',
  'login.microsoftonline.com',
  'login.live.com',
  'slack.com',
  'accounts.spotify.com',
  'github.com',
  'api.notion.com',
  'www.notion.so',
  'discord.com',
  'www.dropbox.com',
  'linear.app',
  'todoist.com',
  'zoom.us',
  'auth.atlassian.com',
  'gitlab.com',
  'www.figma.com',
  'www.strava.com',
  'www.reddit.com',
  'account.box.com',
  'app.asana.com',
  'x.com',
  'twitter.com',
  'airtable.com',
  'auth.calendly.com',
  'app.hubspot.com',
  'cloud.ouraring.com',
  'miro.com',
  'www.canva.com',
  'login.salesforce.com',
  'appcenter.intuit.com',
  'login.xero.com',
  'oauth.pipedrive.com',
  'login.mailchimp.com',
  'app.intercom.com',
  'auth.monday.com',
  'app.clickup.com',
  'account.docusign.com',
  'account-d.docusign.com',
  'api.typeform.com',
  'appleid.apple.com',
  'www.linkedin.com',
  'www.facebook.com',
  'connect.stripe.com',
];

/** Whether the address is a known sign-in page, or lies below one. */
export function isOAuthUrl(text: string): boolean {
  try {
    // Text without a scheme, such as "accounts.google.com", makes the constructor throw and so
    // ends in false. Parsing also lower-cases the host, which the comparison relies on.
    const { protocol, hostname } = new URL(text);
    // The dot before both sides makes a match start at a label border: ".eu.login.xero.com" ends
    // with ".login.xero.com", but ".evilx.com" does not end with ".x.com". `hostname` leaves out
    // the port, so a port changes nothing.
    return protocol === 'https:' && OAUTH_HOSTS.some((host) => `.${hostname}`.endsWith(`.${host}`));
  } catch {
    return false;
  }
}
