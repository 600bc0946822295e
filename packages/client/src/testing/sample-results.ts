// What the assistant's tools bring back when there is something to look at.

const HOUR_MS = 3_600_000;
/**
 * Adding whole days is exact here because the dates are read in UTC, where no change of clocks can
 * repeat or skip one.
 */
const DAY_MS = 24 * HOUR_MS;
/**
 * Date.UTC counts months from 0, so this is 4 July 2026 at 09:00 UTC. Every hour and day of the
 * forecast is derived from it by index.
 */
const MORNING = Date.UTC(2026, 6, 4, 9);

/**
 * One icon for each hour from 09:00 on, so the tenth stands for 18:00. The length of this list
 * decides how many hours the forecast has.
 */
const HOURS = ['partly', 'clear', 'clear', 'clear', 'partly', 'cloudy', 'rain', 'showers', 'cloudy', 'clear'];

/**
 * Icon, low and high of each day from 4 to 10 July. The const assertion keeps each row a tuple:
 * without it all three would be typed as string or number when taken apart.
 */
const DAYS = [
  ['partly', 17, 26],
  ['clear', 18, 29],
  ['showers', 16, 22],
  ['thunder', 15, 20],
  ['cloudy', 15, 23],
  ['partly', 16, 25],
  ['clear', 17, 27],
] as const;

/**
 * Times are cut out of ISO text: 16 characters leave 2026-07-04T09:00, without seconds or zone,
 * and 10 leave the date. The hourly temperature follows a sine from 22 at index 0 to almost 26 at
 * index 4 and about 20.2 at index 9, the one hour marked as night. The card's date is that of the
 * second daily entry.
 */
export const SAMPLE_WEATHER = {
  ok: true,
  card: { kind: 'weather', date: '2026-07-05' },
  location: { name: 'Lisbon, Portugal', lat: 38.72, lon: -9.14 },
  units: { temp: '°C', wind: 'km/h', precip: 'mm' },
  current: { icon: 'partly', temp: 23.4, feels: 24.1, wind: 14, wind_dir: 'NW', humidity: 61, is_day: true },
  hourly: HOURS.map((icon, index) => ({
    time: new Date(MORNING + index * HOUR_MS).toISOString().slice(0, 16),
    icon,
    temp: 22 + 4 * Math.sin(index / 2.5),
    is_day: index < 9,
  })),
  daily: DAYS.map(([icon, lo, hi], index) => ({
    date: new Date(MORNING + index * DAY_MS).toISOString().slice(0, 10),
    icon,
    lo,
    hi,
  })),
  source: { name: 'Open-Meteo', license: 'CC BY 4.0' },
};

/** Turn by turn, on foot. */
export const SAMPLE_WALK = {
  ok: true,
  link: 'https://maps.example.com/walk',
  apple_link: 'https://maps.example.com/walk?apple',
  card: {
    kind: 'map',
    view: 'route',
    mode: 'walking',
    summary: { duration_min: 24, duration: '24 min', distance_km: 1.8 },
    markers: [
      { role: 'origin', label: 'Praça do Comércio, Lisbon', lat: 38.7075, lon: -9.1364 },
      { role: 'destination', label: 'Castelo de São Jorge, Lisbon', lat: 38.7139, lon: -9.1335 },
    ],
    line: [
      [38.7078, -9.1366],
      [38.7084, -9.1353],
      [38.7096, -9.1358],
      [38.7099, -9.1331],
      [38.7107, -9.1318],
      [38.7118, -9.1309],
      [38.7125, -9.1322],
      [38.7131, -9.1318],
      [38.7137, -9.1334],
    ],
    steps: [
      { text: 'Head north', distance_m: 140, m: { k: 'departOn', dir: 'n', road: 'Rua da Alfândega' } },
      { text: 'Turn right', distance_m: 1530, m: { k: 'turnOnto', turn: 'right', road: 'Rua da Madalena' } },
      { text: 'Climb the steps beside the church', distance_m: 90 },
      { text: 'Arrive', distance_m: 0, m: { k: 'arriveLeft' } },
    ],
  },
};

/** By bus and train. */
export const SAMPLE_RIDE = {
  ok: true,
  card: {
    kind: 'map',
    view: 'route',
    mode: 'transit',
    link: 'https://maps.example.com/ride',
    summary: { duration_min: 65, depart: '08:15', arrive: '09:20', transfers: 1 },
    markers: [
      { role: 'origin', label: 'Alfama, Lisbon', lat: 38.7118, lon: -9.13 },
      { role: 'destination', label: 'Sintra', lat: 38.8029, lon: -9.3817 },
    ],
    legs: [
      { mode: 'walk', duration_min: 6, to: 'Santa Apolónia', depart: '08:15' },
      {
        mode: 'subway',
        route: 'Azul',
        color: '#2f6fd0',
        text_color: '#ffffff',
        headsign: 'Reboleira',
        from: 'Santa Apolónia',
        to: 'Restauradores',
        stops: 4,
        duration_min: 8,
        depart: '08:22',
      },
      {
        mode: 'rail',
        headsign: 'Sintra',
        from: 'Rossio',
        to: 'Sintra',
        stops: 15,
        duration_min: 40,
        depart: '08:41',
      },
    ],
  },
};

/**
 * Markers of places have a number and no label, while the places themselves have no coordinates.
 * The entries differ in what they lack: the second has no hours, the third neither name nor link.
 */
export const SAMPLE_PLACES = {
  ok: true,
  card: {
    kind: 'map',
    markers: [
      { role: 'origin', label: 'Alfama, Lisbon', lat: 38.7118, lon: -9.13 },
      { role: 'place', n: 1, lat: 38.7132, lon: -9.1278 },
      { role: 'place', n: 2, lat: 38.7101, lon: -9.1337 },
      { role: 'place', n: 3, lat: 38.7149, lon: -9.1362 },
    ],
  },
  places: [
    {
      name: 'Taberna da Esquina',
      distance_km: 0.3,
      open_now: true,
      hours_today: '18:00–01:00',
      link: 'https://maps.example.com/1',
    },
    { name: 'O Pátio', distance_km: 0.4, open_now: false, link: 'https://maps.example.com/2' },
    { address: 'Largo da Graça 12, Lisbon', distance_km: 0.7 },
  ],
};

/**
 * The figure vs_new_pct tells how far a price lies below new_price, shipping left out: 980 is 44.5
 * per cent of 2199.99, which gives 55, and 1049.50 gives 52. The last listing has no such figure,
 * and no link, condition or distance. The source that wants a login has no count of what was read.
 */
export const SAMPLE_LISTINGS = {
  ok: true,
  card: {
    kind: 'listings',
    query: 'gravel bike 56 cm',
    near: 'Toronto, Ontario',
    market: { median: 1150, currency: 'CAD', new_price: 2199.99, new_source: 'Velo Example' },
    listings: [
      {
        source: 'kijiji',
        title: 'Gravel bike, 56 cm, carbon fork, hardly ridden',
        price: 980,
        distance_km: 4.2,
        distance_approx: true,
        condition: 'like_new',
        vs_new_pct: 55,
        url: 'https://listings.example.com/1',
      },
      {
        source: 'ebay',
        title: 'Gravel bicycle, size L',
        price: 1049.5,
        shipping: 85,
        location: 'Ottawa',
        condition: 'used',
        vs_new_pct: 52,
        flags: ['Asks to pay outside of the site', 'New account', 'Stock photos'],
        url: 'https://listings.example.com/2',
      },
      { source: 'craigslist', title: 'Bike', price: 1300, location: 'Hamilton' },
    ],
    sources: [
      { id: 'kijiji', status: 'ok', read: 24 },
      { id: 'ebay', status: 'ok', read: 31 },
      { id: 'craigslist', status: 'ok', read: 6 },
      { id: 'facebook', status: 'login_required' },
    ],
  },
};

/**
 * Asking for the location is itself a successful result, so ok is true.
 */
export const sampleLocationAsk = (purpose: 'weather' | 'maps') => ({
  ok: true,
  card: { kind: 'location_ask', purpose },
});
