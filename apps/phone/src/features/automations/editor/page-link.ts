/** The link of the page that somebody has typed or pasted. Null for what leads nowhere in the web. */
export function pageLink(typed: string): string | null {
  const text = typed.trim();
  const link = /^[a-z][a-z\d+.-]*:\/\//i.test(text) ? text : `https://${text}`;
  return /^https?:\/\/[^\s/?#]+\.[^\s/?#]+(?:[/?#]\S*)?$/i.test(link) ? link : null;
}
