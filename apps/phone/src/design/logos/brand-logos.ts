// Logos of outside services that need several colours: our own plain renditions. The art belongs to the services.

/** An element's kind, its attributes and, for a group, what stands in it. */
export type LogoNode = readonly [
  kind: string,
  attributes: Readonly<Record<string, string | number>>,
  children?: readonly LogoNode[],
];

/**
 * One logo as data. `brandLogo` hands it out only if its whole tree can be drawn, `LogoArt` takes
 * the view box and the shape of the drawing from `vb`, and `BrandTile` reads the flags. The flags
 * are 1 or left out, so they are tested for being there and not for a value. `full` and `wide` set
 * the width and `plate` the background, so `plate` goes together with either of them. In a tile of
 * 32 a logo is 32 wide with `full`, 27 with `wide` and 18 with neither.
 */
export interface BrandLogo {
  /** The view box: its least x and y, its width and its height. */
  vb: string;
  /**
   * Painted in order, later nodes over earlier ones, in the units of `vb`: in 'sendgrid' the small
   * square at 8, 8 covers the place where the two large ones overlap. The attributes go to the
   * react-native-svg elements as props, hence `strokeWidth` and not `stroke-width`. The kind is
   * typed as a plain string, so the compiler accepts a kind that has no element. `brandLogo`
   * checks it instead, down through all children: a single node of another kind, such as a 'mask',
   * rules out the whole logo, and the search goes on with the next id.
   */
  nodes: readonly LogoNode[];
  /** Fills its tile. */
  full?: 1;
  /**
   * Gives the logo 0.84 of the tile's side instead of 0.56, so that a flat one doesn't get too low
   * to read. 'autotrader', with a box of 100 by 46 in a tile of 32, is drawn 27 by 12; without the
   * flag it would be 18 by 8. The flag is set by hand and not worked out from `vb`: 'monday' has a
   * box of 100 by 64 and goes without it, which makes it 18 by 12. It has no effect on a logo that
   * also has `full`.
   */
  wide?: 1;
  /** Too dark to stand on a dark tile. */
  plate?: 1;
}

/**
 * Keyed by the id of the service, matched exactly, upper and lower case included. `LOGO_OF` has no
 * entries, so an id finds a logo here only if it is the key itself. `BrandTile` asks for a logo by
 * both of its ids before it asks for any mark: a service with the id 'github' and the icon
 * 'monday' shows the logo of 'monday'. A new entry therefore hides a mark that the same id showed
 * until then. If a key stood here twice, the later entry would replace the earlier one. The key
 * also ends up in the tile's test id.
 */
export const BRAND_LOGOS: ReadonlyMap<string, BrandLogo> = new Map<string, BrandLogo>([
  [
    'antigravity',
    {
      vb: '0 0 24 24',
      nodes: [
        [
          'mask',
          { id: 'antigravity' },
          [
            [
              'path',
              {
                d: 'M3 21C8 21 9 3 12 3s4 18 9 18',
                fill: 'none',
                stroke: '#FFFFFF',
                strokeWidth: 4,
                strokeLinecap: 'round',
                strokeLinejoin: 'round',
              },
            ],
          ],
        ],
        [
          'g',
          { mask: 'url(#antigravity)' },
          [
            ['rect', { x: 0, y: 0, width: 24, height: 24, fill: '#3186FF' }],
            ['circle', { cx: 16, cy: 7, r: 7, fill: '#FC413D' }],
            ['circle', { cx: 7, cy: 9, r: 6, fill: '#00B95C' }],
          ],
        ],
      ],
    },
  ],
  [
    'autotrader',
    {
      vb: '0 0 100 46',
      wide: 1,
      nodes: [
        [
          'path',
          {
            d: 'M6 34c-3 0-5-2-5-5v-4c0-4 2-6 6-7l13-3 13-9c4-3 8-4 13-4h14c6 0 10 2 14 6l8 8 10 2c5 1 8 4 8 9v2c0 3-2 5-5 5z',
            fill: '#F26B21',
          },
        ],
        ['path', { d: 'M31 15l8-6c2-1 4-2 7-2h4v8zM56 7h5c4 0 7 1 9 3l5 5H56z', fill: '#FFFFFF' }],
        ['circle', { cx: 25, cy: 34, r: 9, fill: '#1D2A44' }],
        ['circle', { cx: 25, cy: 34, r: 3.5, fill: '#FFFFFF' }],
        ['circle', { cx: 75, cy: 34, r: 9, fill: '#1D2A44' }],
        ['circle', { cx: 75, cy: 34, r: 3.5, fill: '#FFFFFF' }],
      ],
    },
  ],
  [
    'bestbuy',
    {
      vb: '0 0 100 64',
      wide: 1,
      plate: 1,
      nodes: [
        [
          'path',
          {
            d: 'M18 3h76a5 5 0 0 1 5 5v48a5 5 0 0 1-5 5H18a5 5 0 0 1-3.5-1.5L2 47a5 5 0 0 1-1-3V20a5 5 0 0 1 1-3L14.5 4.5A5 5 0 0 1 18 3z',
            fill: '#FFE000',
          },
        ],
        ['circle', { cx: 12, cy: 32, r: 4, fill: '#0A0A0A' }],
        [
          'path',
          {
            d: 'M30 11L30 28.4L37 28.4A4.6 4.6 0 0 0 37 19.1L30 19.1M36.1 19.1A4.1 4.1 0 0 0 36.1 11L30 11M57.8 11L47.4 11L47.4 28.4L57.8 28.4M47.4 19.7L56.1 19.7M74.4 13.9A5.8 4.6 0 1 0 69.4 19.7A5.8 4.6 0 1 1 63.9 25.5M81 11L92.6 11M86.8 11L86.8 28.4',
            fill: 'none',
            stroke: '#0A0A0A',
            strokeWidth: 4.5,
            strokeLinecap: 'round',
            strokeLinejoin: 'round',
          },
        ],
        [
          'path',
          {
            d: 'M36 36L36 53.4L43 53.4A4.6 4.6 0 0 0 43 44.1L36 44.1M42.1 44.1A4.1 4.1 0 0 0 42.1 36L36 36M53.4 36L53.4 47.6A5.8 5.8 0 0 0 65 47.6L65 36M70.8 36L76.6 44.7L82.4 36M76.6 44.7L76.6 53.4',
            fill: 'none',
            stroke: '#0A0A0A',
            strokeWidth: 4.5,
            strokeLinecap: 'round',
            strokeLinejoin: 'round',
          },
        ],
      ],
    },
  ],
  [
    'canadian_tire',
    {
      vb: '0 0 100 84',
      wide: 1,
      nodes: [
        [
          'path',
          {
            d: 'M10 22H90L50 78z',
            fill: '#DA291C',
            stroke: '#DA291C',
            strokeWidth: 10,
            strokeLinejoin: 'round',
          },
        ],
        [
          'path',
          {
            d: 'M50 3l4.5 8 5.5-2.7-1.8 11 6.3-5.4 1.8 3.6 8.1-.9-2.7 7.2 3.6 2.7-12.6 9 .9 3.6-11.7-1.8V46h-3.8v-8.7l-11.7 1.8.9-3.6-12.6-9 3.6-2.7-2.7-7.2 8.1.9 1.8-3.6 6.3 5.4-1.8-11L45.5 11z',
            fill: '#00843D',
          },
        ],
      ],
    },
  ],
  [
    'costco',
    {
      vb: '0 0 100 36',
      wide: 1,
      nodes: [
        [
          'path',
          {
            d: 'M17.3 7.5A5.9 7.4 0 1 0 15.3 17.3M28.8 5A5.4 7.4 0 1 0 25.8 19.7A5.4 7.4 0 1 0 28.8 5zM48.4 7.5A4.9 3.9 0 1 0 43.2 12.4A4.9 3.9 0 1 1 37.6 17.3M55.2 5L65 5M60.1 5L57.2 19.7M80 7.5A5.9 7.4 0 1 0 78 17.3M91.5 5A5.4 7.4 0 1 0 88.5 19.7A5.4 7.4 0 1 0 91.5 5z',
            fill: 'none',
            stroke: '#E32A36',
            strokeWidth: 4.2,
            strokeLinecap: 'round',
            strokeLinejoin: 'round',
          },
        ],
        [
          'path',
          {
            d: 'M4 29H60',
            fill: 'none',
            stroke: '#0060A9',
            strokeWidth: 4,
            strokeLinecap: 'round',
            strokeLinejoin: 'round',
          },
        ],
      ],
    },
  ],
  [
    'craigslist',
    {
      vb: '0 0 24 24',
      plate: 1,
      nodes: [
        ['circle', { cx: 12, cy: 12, r: 10, fill: 'none', stroke: '#5A1A9B', strokeWidth: 2.4 }],
        [
          'path',
          {
            d: 'M12 2.5V21.5M12 12L5.3 18.7M12 12l6.7 6.7',
            fill: 'none',
            stroke: '#5A1A9B',
            strokeWidth: 2.4,
            strokeLinecap: 'round',
            strokeLinejoin: 'round',
          },
        ],
      ],
    },
  ],
  [
    'homedepot',
    {
      vb: '0 0 24 24',
      full: 1,
      nodes: [
        ['rect', { x: 0, y: 0, width: 24, height: 24, fill: '#F96302' }],
        [
          'g',
          { transform: 'rotate(-45 12 12)' },
          [
            [
              'path',
              {
                d: 'M3.2 5.3L3.2 10.3M6.5 5.3L6.5 10.3M3.2 7.8L6.5 7.8M9.6 5.3A1.8 2.5 0 1 0 9.6 10.3A1.8 2.5 0 1 0 9.6 5.3zM12.7 10.3L12.7 5.3L14.6 8.3L16.5 5.3L16.5 10.3M20.7 5.3L17.7 5.3L17.7 10.3L20.7 10.3M17.7 7.8L20.2 7.8',
                fill: 'none',
                stroke: '#FFFFFF',
                strokeWidth: 1.3,
                strokeLinecap: 'round',
                strokeLinejoin: 'round',
              },
            ],
            [
              'path',
              {
                d: 'M1.7 12.1L1.7 17.1L2.9 17.1A2.5 2.5 0 0 0 2.9 12.1zM9.3 12.1L6.3 12.1L6.3 17.1L9.3 17.1M6.3 14.6L8.8 14.6M10.3 17.1L10.3 12.1L12.2 12.1A1.4 1.4 0 0 1 12.2 14.9L10.3 14.9M16.4 12.1A1.8 2.5 0 1 0 16.4 17.1A1.8 2.5 0 1 0 16.4 12.1zM19.2 12.1L22.5 12.1M20.9 12.1L20.9 17.1',
                fill: 'none',
                stroke: '#FFFFFF',
                strokeWidth: 1.3,
                strokeLinecap: 'round',
                strokeLinejoin: 'round',
              },
            ],
          ],
        ],
      ],
    },
  ],
  [
    'kijiji',
    {
      vb: '0 0 100 48',
      wide: 1,
      plate: 1,
      nodes: [
        [
          'path',
          {
            d: 'M7 6V36M22 17L8 27L23 36M35 18V36M50 18V37Q50 43 44 43M62 18V36M77 18V37Q77 43 71 43M89 18V36',
            fill: 'none',
            stroke: '#373373',
            strokeWidth: 6.5,
            strokeLinecap: 'round',
            strokeLinejoin: 'round',
          },
        ],
        ['circle', { cx: 35, cy: 7.5, r: 4, fill: '#373373' }],
        ['circle', { cx: 50, cy: 7.5, r: 4, fill: '#F05A4F' }],
        ['circle', { cx: 62, cy: 7.5, r: 4, fill: '#373373' }],
        ['circle', { cx: 77, cy: 7.5, r: 4, fill: '#F05A4F' }],
        ['circle', { cx: 89, cy: 7.5, r: 4, fill: '#373373' }],
      ],
    },
  ],
  [
    'monday',
    {
      vb: '0 0 100 64',
      nodes: [
        [
          'path',
          {
            d: 'M13 50L32 16',
            fill: 'none',
            stroke: '#FF3D57',
            strokeWidth: 19,
            strokeLinecap: 'round',
            strokeLinejoin: 'round',
          },
        ],
        [
          'path',
          {
            d: 'M45 50L64 16',
            fill: 'none',
            stroke: '#FFCB00',
            strokeWidth: 19,
            strokeLinecap: 'round',
            strokeLinejoin: 'round',
          },
        ],
        ['circle', { cx: 85, cy: 49, r: 10.5, fill: '#00CA72' }],
      ],
    },
  ],
  [
    'sendgrid',
    {
      vb: '0 0 24 24',
      nodes: [
        ['rect', { x: 0, y: 8, width: 16, height: 16, fill: '#99E1F4' }],
        ['rect', { x: 8, y: 0, width: 16, height: 16, fill: '#00B2E3' }],
        ['rect', { x: 0, y: 16, width: 8, height: 8, fill: '#1A82E2' }],
        ['rect', { x: 8, y: 8, width: 8, height: 8, fill: '#009DD9' }],
        ['rect', { x: 16, y: 0, width: 8, height: 8, fill: '#1A82E2' }],
      ],
    },
  ],
]);
