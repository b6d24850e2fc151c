import { useEffect, useState } from 'react';
import { watchMeetingSheetResults } from '~/meeting/sheet/meetingSheetResults';
import { openNativeMeetingSheet } from '~/meeting/sheet/openNativeMeetingSheet';
import { mountScreen } from './mountScreen';

function DayScreen() {
  const [days, setDays] = useState('');
  useEffect(
    () =>
      watchMeetingSheetResults((result) => {
        if (result.action === 'date-applied') setDays(`${result.startDate} to ${result.endDate}`);
      }),
    [],
  );
  const choose = () => openNativeMeetingSheet('date', { startDate: '2026-03-02', endDate: '2026-03-03' });
  return (
    <button type="button" onClick={choose}>
      Days {days}
    </button>
  );
}

void mountScreen(<DayScreen />, 'top:80px;left:20px');
