/** What stands in for a page's title: the part of its address that names the server, port included. */
export const hostOf = (url: string) => /^[a-z][a-z\d+.-]*:\/\/([^/?#]*)/i.exec(url)?.[1] ?? url;
