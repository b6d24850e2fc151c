import { useEffect, useRef, useState } from 'react';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { Button } from '~/ui/controls/Button';
import { checkMarketData } from './checkMarketData';
import './HalvoPocPage.css';

/** Pushes go on for as long as the page is open. */
const MOST_LINES = 300;

const atNow = (text: string) => `[${new Date().toLocaleTimeString()}] ${text}`;

function toneOf(line: string): string {
  if (/\] (FAIL|ERROR)/.test(line)) return 'is-bad';
  if (line.includes(' WARN: ')) return 'is-doubtful';
  return / PASS|sessionId=\w| rows=[1-9]/.test(line) ? 'is-good' : '';
}

/** For developers: tries the road of market data on the device at hand, step by step. */
export function HalvoPocPage() {
  const leave = useStepBack();
  const [isRunning, setIsRunning] = useState(false);
  const [lines, setLines] = useState(() => [
    atNow('PoC ready. Start after enabling HALVO_ENABLED=1 and confirming the SDK assets are injected.'),
  ]);
  /** Ends the latest run with its subscription. */
  const stop = useRef(() => {});
  useEffect(() => () => stop.current(), []);

  async function start() {
    stop.current();
    let isOver = false;
    stop.current = () => (isOver = true);
    setIsRunning(true);
    const end = await checkMarketData((text) => {
      if (!isOver) setLines((before) => [...before, atNow(text)].slice(-MOST_LINES));
    });
    if (isOver) return end();
    stop.current = () => {
      isOver = true;
      end();
    };
    setIsRunning(false);
  }

  return (
    <HeaderPage title="Halvo PoC" onBack={leave} className="halvo-poc">
      <Button kind="filled" className="halvo-poc__start" disabled={isRunning} onClick={() => void start()}>
        Start Verification
      </Button>
      <div className="halvo-poc__log">
        <pre>
          {lines.map((line, index) => (
            <span key={index} className={toneOf(line)}>
              {line}
              {'\n'}
            </span>
          ))}
        </pre>
      </div>
    </HeaderPage>
  );
}
