/*
 * Draws a clock for a pending task and leaves the other statuses to StepStatusMark, which never
 * gets 'pending' from here.
 */
import { StepStatusMark } from '~/chat/render/tree/StepStatusMark';
import { Icon } from '~/ui/icons/Icon';
import type { ResearchStatus } from './researchTasks';

export const ResearchStatusIcon = ({ status }: { status: ResearchStatus }) =>
  status === 'pending' ? (
    <Icon name="clock" size={16} className="step-icon" />
  ) : (
    <StepStatusMark status={status} />
  );
