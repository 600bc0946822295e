const CONNECT_LINK =
  /^(?:(?:morvane|ostrel):\/\/\/?|https:\/\/[^/]+\/(?:app\/)?|\/(?:app\/)?)connections\/?\?(?:[^#]*&)?connect=([a-z\d_]{1,40})(?:[&#]|$)/i;

/** Where the app goes for a link that connects a service, or null for any other link. */
export function connectPathFor(link: string): string | null {
  const id = CONNECT_LINK.exec(link)?.[1];
  return id ? `/(tabs)/connections?focus=${id.toLowerCase()}` : null;
}
