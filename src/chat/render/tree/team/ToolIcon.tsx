/*
 * Draws the small tool glyph that the team views share.
 */
import { LineIcon } from '~/ui/icons/LineIcon';
import './team.css';

export const ToolIcon = () => (
  <LineIcon
    className="team-icon"
    size={14}
    path="M14.7 3.9a5.4 5.4 0 0 0-5.3 7.4L3.6 17.1a2.4 2.4 0 0 0 3.3 3.3l5.8-5.8a5.4 5.4 0 0 0 7.1-6.6L16.5 11.1 13.5 10.5 12.9 7.5l3.2-3.3a5.4 5.4 0 0 0-1.4-.3Z"
  />
);
