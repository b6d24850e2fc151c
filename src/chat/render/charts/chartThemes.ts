/**
 * Turns short colour lists into themes for the chart library. The listed keys and the lookup in
 * chartTheme are both built with keyOf, so each listed key finds its look; CoWcbChart registers
 * them all when it loads. A look needs only its series colours, parted by single spaces, and
 * chartTheme fills in the rest.
 */
interface Look {
  /** Series colours in order. */
  colours: string;
  /**
   * Transparent when absent, so what lies behind the chart shows through.
   */
  background?: string;
  text?: string;
  /**
   * For axis lines and ticks, and at half strength for split lines; #c8ccd4 when absent.
   */
  line?: string;
}

/** What agents ask for by name, in the catalogue's order. */
const LOOKS: Record<string, Look> = {
  '1_10': { colours: '#1f6f9f #f08a24 #54b6b6 #d9595b #46568c #dcbf4c #5c9c6d #8a6a50' },
  '1_26': { colours: '#2e5aac #7ea6e0 #f2a65a #c94c4c #6bb38a #9b7ac4 #d8b24a #5f6f82' },
  '1_3': { colours: '#c23b32 #2f5d86 #7fb2a6 #e39a3c #8a5a83 #5d8f4e #d6c077 #55606e' },
  '1_85': { colours: '#0c8599 #ffb02e #5b7bd5 #ec6a5c #3fa66b #a56cc1 #c7a34b #70808f' },
  '4_1': { colours: '#174a7c #d0463b #e8a33d #4f9d8a #8d6cab #6e93c4 #b8b04a #7a6a5e' },
  chalk: {
    colours: '#f7a6a0 #8fd6e8 #f3dc8c #a7e3b1 #d9b3ec #f5c08e #9fb8f0 #e6e6da',
    background: '#26342f',
    text: '#f1f1e6',
    line: '#8da39a',
  },
  dark: {
    colours: '#4f8cff #7bd88f #ffc857 #ff6f61 #5fd3e8 #b58cf2 #ff9f5a #9aa7b8',
    background: '#14181f',
    text: '#e4e8ef',
    line: '#4a5464',
  },
  essos: { colours: '#8b3a3a #c4603c #dd9a4b #e8c170 #7c8a5c #4f7374 #a36a7c #5c4a42' },
  infographic: { colours: '#d1343f #27727b #f4c13c #e87c25 #8fc640 #4aa3a2 #8a5fa8 #5a6b7b' },
  macarons: { colours: '#3cc3c0 #b5a0da #63b0ec #fdb487 #8e9cb5 #d689a4 #95c285 #dfb25e' },
  'purple-passion': {
    colours: '#9b7be0 #c9a0ea #e088b6 #7f95e6 #f0b8cf #6d5aa8 #a6c8f0 #d8d0ec',
    background: '#4d4766',
    text: '#f6f3ff',
    line: '#8a83a8',
  },
  roma: { colours: '#d9202b #28405c #52806a #a9513c #e3a23f #6e7f92 #b58e62 #7c1f2b' },
  shine: { colours: '#c2122f #e76a20 #2f9c4c #1788c2 #8247a3 #e2b51f #16a79c #6a7583' },
  vintage: {
    colours: '#c8786a #5f9490 #84a888 #6a634f #b6927c #8f8f84 #d3b27c #7a5c61',
    background: '#fbf5e9',
    line: '#b9ae97',
  },
  'zolt.standard': { colours: '#2277a2 #f68717 #5fbebf #e05d5d #4a588e #e4c557 #63a074 #906f54' },
};

/**
 * CoWcbChart cuts off the same start and ending to get the name back, so the two must change
 * together.
 */
const keyOf = (name: string) => `./${name}.theme.json`;

/**
 * Keeps the order of LOOKS, as none of its names is a plain whole number; a name such as 7 would
 * move to the front.
 */
export const chartThemeKeys = Object.keys(LOOKS).map(keyOf);

/** A theme as the chart library takes it. A key that isn't in the catalogue is an error. */
export function chartTheme(key: string) {
  // Searching the listed names, rather than reading LOOKS directly, keeps out inherited ones such
  // as toString.
  const name = Object.keys(LOOKS).find((known) => keyOf(known) === key);
  if (!name) throw new Error(`Cannot find module '${key}'`);
  const { colours, background = 'transparent', text = '#333', line = '#c8ccd4' } = LOOKS[name];
  const textStyle = { color: text };
  const axis = {
    axisLine: { lineStyle: { color: line } },
    axisTick: { lineStyle: { color: line } },
    axisLabel: { color: text },
    splitLine: { lineStyle: { color: line, opacity: 0.5 } },
  };
  // The four kinds of axis share one object, so a write into one would show in the others.
  return {
    color: colours.split(' '),
    backgroundColor: background,
    textStyle,
    title: { textStyle, subtextStyle: textStyle },
    legend: { textStyle },
    categoryAxis: axis,
    valueAxis: axis,
    timeAxis: axis,
    logAxis: axis,
  };
}
