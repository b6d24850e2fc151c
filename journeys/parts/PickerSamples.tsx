import { useState } from 'react';
import { MonthGrid } from '~/ui/calendar/MonthGrid';
import { WeekdayRow } from '~/ui/calendar/WeekdayRow';
import { ColumnsPicker } from '~/ui/pickers/ColumnsPicker';
import { DateWheel } from '~/ui/pickers/DateWheel';
import { PickerColumn } from '~/ui/pickers/PickerColumn';
import { say, Samples } from './Samples';

const nothing = () => undefined;
const HOURS = Array.from({ length: 24 }, (_, hour) => String(hour).padStart(2, '0'));

export function PickerSamples() {
  const [hour, setHour] = useState('09');
  const [start, setStart] = useState('2026-02-27');
  const [end, setEnd] = useState('2026-03-02');
  return (
    <>
      <Samples of="ColumnsPicker with PickerColumn: chosen by a tap">
        <ColumnsPicker title={say('时间', 'Time')} onClose={nothing} onConfirm={nothing}>
          <PickerColumn label={say('小时', 'Hour')} items={HOURS} value={hour} onSelect={setHour} />
          <PickerColumn label={say('分钟', 'Minute')} items={['00', '30']} value="30" onSelect={nothing} />
        </ColumnsPicker>
      </Samples>
      <Samples of="ColumnsPicker with DateWheel: chosen by turning, the end never before the start">
        <ColumnsPicker title={say('自定义时间', 'Custom time')} onClose={nothing} onConfirm={nothing}>
          <DateWheel
            label={say('起始', 'Start')}
            value={start}
            textOf={(date) => date}
            onChange={(date) => {
              setStart(date);
              if (date > end) setEnd(date);
            }}
          />
          <DateWheel
            label={say('结束', 'End')}
            value={end}
            textOf={(date) => date}
            onChange={(date) => {
              setEnd(date);
              if (date < start) setStart(date);
            }}
          />
        </ColumnsPicker>
      </Samples>
      <Samples of="WeekdayRow, MonthGrid: what stands for a day is up to the screen">
        <WeekdayRow names={[...say('一二三四五六日', 'MTWtFSs')]} />
        <MonthGrid month="2026-02">
          {(date, isOutside) => (
            <span style={isOutside ? { color: 'var(--orvex-text-disabled)' } : undefined}>
              {Number(date.slice(8))}
            </span>
          )}
        </MonthGrid>
      </Samples>
    </>
  );
}
