/*
 * Shows a creative's page as a small preview under a button that hands the creative to onOpen. The
 * preview is inert, so nothing inside it takes focus or clicks and the button is the only way in.
 */
import type { CSSProperties } from 'react';
import type { Creative } from '../creativeApi';
import { LinkHtmlPreview } from '../preview/LinkHtmlPreview';
import './CreativeCard.css';

interface CreativeCardProps {
  creative: Creative;
  /** Below its name. */
  description?: string;
  onOpen: (creative: Creative) => void;
  /**
   * Together with style, this reaches the list item through the rest props.
   */
  hidden?: boolean;
  style?: CSSProperties;
}

/** A creative as it looks, only smaller. */
export const CreativeCard = ({ creative, description, onOpen, ...item }: CreativeCardProps) => (
  <li className="creative-card" {...item}>
    <div className="creative-card__page" inert>
      <LinkHtmlPreview compact url={creative.previewUrl} title={creative.name} />
    </div>
    <button type="button" className="creative-card__open" onClick={() => onOpen(creative)}>
      <span className="creative-card__name">{creative.name}</span>
      {description && <span className="creative-card__description">{description}</span>}
    </button>
  </li>
);
