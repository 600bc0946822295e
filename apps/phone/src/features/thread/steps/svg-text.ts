import { fromB64url } from '@ruvo/client/sign-in/base64url';

const SVG_ADDRESS = /^data:image\/svg\+xml(;base64)?,/;

/** Whether the address itself holds a drawing. */
export const isSvg = (address: string) => SVG_ADDRESS.test(address);

/** The drawing that the address holds; null when it holds none that can be read. */
export function svgText(address: string): string | null {
  const [start, isBase64] = SVG_ADDRESS.exec(address) ?? [];
  if (!start) return null;
  const payload = address.slice(start.length);
  try {
    return (isBase64 ? decodeBase64(payload) : decodeURIComponent(payload)) || null;
  } catch {
    return null;
  }
}

const decodeBase64 = (text: string) =>
  new TextDecoder('utf-8', { fatal: true }).decode(fromB64url(text.replace(/\s/g, '')));
