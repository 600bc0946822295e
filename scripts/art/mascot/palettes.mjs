// The mascot's colours by day and by night. At night it is lit by its own star: calmer whites, a bright edge, and a
// pool of light where the day has a shadow.

const day = {
  fur: ['#A396FF', '#6656F4'],
  limb: ['#8B7DFC', '#5A4BEB'],
  ear: ['#A79BFF', '#7767F7'],
  inner: ['#F1E9FF', '#B8ACFF'],
  cream: ['#FFFBF6', '#F0E4FB'],
  deep: '#3B2DBF',
  light: '#D2CBFF',
  edge: 0,
  eye: ['#150E38', '#4A34B8'],
  line: '#1C1440',
  cheek: '#FF8C84',
  star: ['#FFC2A8', '#FF6B52', '#EF4036'],
  halo: '#FF8A60',
  haloStrength: 0.42,
  ground: '#3A2FA0',
  groundStrength: 0.26,
  // What it holds and stands beside.
  paperLine: '#C9C0FF',
  metal: ['#F4F2FF', '#B9B2E0'],
  dark: ['#3A3170', '#1F1846'],
  sun: ['#FFF0D6', '#FFC9A6'],
  yellow: ['#FFD874', '#F9AE2B'],
  bubble: ['#6FCBFF', '#4E8DF7'],
  card: ['#D6CEFF', '#B4A7FF'],
  accent: '#7A6BFF',
  prism: ['#8B7CFF', '#5EC8FF', '#3FD6A0', '#FFB38A'],
};

const night = {
  ...day,
  fur: ['#A99DFF', '#5A4AE6'],
  limb: ['#8D80FF', '#4C3DD6'],
  ear: ['#B0A5FF', '#6B5BF0'],
  inner: ['#DCD2FF', '#9385F5'],
  cream: ['#F6EFFA', '#D6C8F2'],
  deep: '#21167F',
  edge: 0.55,
  halo: '#FF7A52',
  haloStrength: 0.75,
  ground: '#7F70FF',
  groundStrength: 0.34,
  paperLine: '#7768DD',
  metal: ['#DDD8F8', '#8F86C4'],
  dark: ['#9A8FDA', '#5F54AE'],
  sun: ['#1F1858', '#8A4A86', '#F08A6C'],
  card: ['#6A5CD0', '#3A2E94'],
  accent: '#A79BFF',
};

export const PALETTES = { day, night };
