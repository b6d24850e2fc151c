import { LineIcon } from '~/ui/icons/LineIcon';

/** On what a tap changes. */
export const EditPencil = () => (
  <LineIcon path="m4 20 1-4.5L16.5 4 20 7.5 8.5 19ZM14 6.5l3.5 3.5" size={12} />
);
