import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { ShareStatisticsSheet } from './ShareStatisticsSheet';

/** The statistics for whoever knows the sheet by its type alone. */
export const ShareStatisticsBody = ({
  data,
  visible,
  onClose,
  afterClose,
}: SheetBodyProps<{ item?: { shareId: string; name: string } }>) => (
  <ShareStatisticsSheet item={data.item} visible={visible} onClose={onClose} afterClose={afterClose} />
);
