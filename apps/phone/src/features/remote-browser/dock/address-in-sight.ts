/** On most phones, so much of it fits beside what else stands in its row. */
const MOST = 24;

/** The address of a page as one line can show it. The end of a site's name tells whose it is, so that is never cut off. */
export const addressInSight = (url: string) =>
  url.replace(/^https?:\/\/(?:[^/?#]*@)?([^/?#]*)/i, (_, site: string) =>
    site.length > MOST ? `…${site.slice(1 - MOST)}` : site,
  );
