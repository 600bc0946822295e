/**
 * Draws a small web page as SVG and packs it into a data URI, so that showing it needs neither
 * network nor file. The encoding matters: a bare # from a colour would end the data and start a
 * fragment.
 */
const PAGE = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 640" font-family="sans-serif">
  <rect width="640" height="640" fill="#fff"/>
  <rect width="640" height="72" fill="#0b5d4b"/>
  <text x="32" y="46" fill="#fff" font-size="26" font-weight="700">Café Olímpia · Öffnungszeiten</text>
  <rect x="32" y="104" width="340" height="220" rx="12" fill="#f3d9b1"/>
  <circle cx="200" cy="214" r="62" fill="#b5651d"/>
  <text x="404" y="140" font-size="22" font-weight="700">Heute 8–18 Uhr</text>
  <text x="404" y="176" font-size="18" fill="#555">Samstag 9–16 Uhr</text>
  <rect x="404" y="208" width="180" height="48" rx="24" fill="#0b5d4b"/>
  <text x="440" y="239" fill="#fff" font-size="18">Tisch buchen</text>
</svg>`;

/** A page's picture as a browser step brings it. */
export const PICTURE = `data:image/svg+xml,${encodeURIComponent(PAGE)}`;
