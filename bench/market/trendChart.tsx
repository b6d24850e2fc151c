import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import type { TradeTimeProfile } from '../../src/market/data/calendar/tradeTimeProfile';
import { TrendChart } from '../../src/market/data/trend/TrendChart';
import * as chartStyle from '../../src/market/data/trend/TrendChart.css';
import type { MinutePoint } from '../../src/market/data/trend/trendPoints';
import { addStyle } from './addStyle';

/** A minute as the bench keeps it: seconds, price, average and volume. */
interface Minute {
  t: number;
  p: number;
  v: number;
}

const DAY = 1440;

const clock = (minute: number): string =>
  String(Math.floor(minute / 60) % 24).padStart(2, '0') + String(minute % 60).padStart(2, '0');

/** A market that never closes: the longest line has 1,400 minutes. */
const allDay: TradeTimeProfile = {
  rawTradeInfo: null,
  sessions: [{ start: 0, end: DAY }],
  slots: Array.from({ length: DAY }, (_, minute) => clock(minute)),
  labels: [],
  timezone: null,
};

let start = 0;

const pointOf = ({ t, p, v }: Minute): MinutePoint => ({
  time: clock((t - start) / 60),
  day: '20260105',
  price: p,
  volume: v,
});

let latest: MinutePoint[] = [];
let root: Root;

const draw = () =>
  flushSync(() => root.render(<TrendChart type="minute" points={latest} tradeTimeProfile={allDay} live />));

export const minute = {
  mount(host: HTMLElement, minutes: Minute[]): void {
    addStyle(chartStyle);
    start = minutes[0].t;
    latest = minutes.map(pointOf);
    root = createRoot(host);
    draw();
  },
  /** As a push leaves them: minutes that stand as before are the same objects. */
  push(minutes: Minute[], added: boolean): void {
    latest = [...(added ? latest : latest.slice(0, -1)), pointOf(minutes[minutes.length - 1])];
    draw();
  },
};
