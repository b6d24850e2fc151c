import { useState } from 'react';
import type { TrendTab } from '~/market/data/trend/loadTrendHistory';
import { TrendChart } from '~/market/data/trend/TrendChart';
import { useStockTrend } from '~/market/data/trend/useStockTrend';
import { mountScreen } from './mountScreen';

const tabs: TrendTab[] = ['minute', '5day', 'day', 'week', 'month', 'year'];
const codes = ['600519.SH', 'CU.SHF'];

/** The price chart with all its tabs. */
function TrendScreen() {
  const [tab, setTab] = useState<TrendTab>('minute');
  const [code, setCode] = useState(codes[0]);
  const trend = useStockTrend(code, tab);
  return (
    <main
      data-status={trend.status}
      data-points={trend.points.length}
      data-days={new Set(trend.points.map(({ day }) => day)).size}
      title={trend.error}
    >
      {[...codes, ...tabs].map((choice) => (
        <button
          key={choice}
          onClick={() =>
            choice.includes('.') ? setCode(choice) : setTab(tabs.find((name) => name === choice)!)
          }
        >
          {choice}
        </button>
      ))}
      <TrendChart {...trend} name={code} zoltCode={code} live={trend.isLive} />
    </main>
  );
}

mountScreen(<TrendScreen />);
