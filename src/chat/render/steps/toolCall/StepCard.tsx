import type { ReactNode } from 'react';
import { StepStatusMark } from '~/chat/render/tree/StepStatusMark';
import { ViewActionIcon } from '~/chat/render/tree/ViewActionIcon';
import { pressProps } from '~/ui/touch/pressProps';
import { Icon } from '~/ui/icons/Icon';
import './StepCard.css';

interface StepCardProps {
  name: string;
  /** What the tool was asked to do. */
  params?: ReactNode;
  status: string;
  /** Opens the result, where there is one to see. */
  onOpen?: () => void;
  children?: ReactNode;
}

/** One call of a tool: what, with what, how far. */
export const StepCard = ({ name, params, status, onOpen, children }: StepCardProps) => (
  <div className={`tool-card${onOpen ? ' clickable' : ''}`} {...pressProps(onOpen)}>
    <div className="tool-card-header">
      <span className="tool-icon">
        <Icon name="code" size={16} className="code-icon" />
      </span>
      <div className="tool-info">
        <span className="tool-name">{name}</span>
        {params}
      </div>
      <div className="tool-actions">
        <StepStatusMark status={status} className="tool-status" />
        {onOpen && <ViewActionIcon className="tool-eye" />}
      </div>
    </div>
    {children}
  </div>
);
