import { LineIcon } from '~/ui/icons/LineIcon';
import './EditPencil.css';

/** On the edge of what a tap changes. */
export const EditPencil = () => (
  <span className="edit-pencil">
    <LineIcon path="m4 20 1-4.5L16.5 4 20 7.5 8.5 19ZM14 6.5l3.5 3.5" size={12} />
  </span>
);
