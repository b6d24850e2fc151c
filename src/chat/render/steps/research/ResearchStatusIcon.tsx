import { StepStatusMark } from '~/chat/render/tree/StepStatusMark';
import type { ResearchStatus } from './researchTasks';
import { ClockIcon } from '../stepIcons';

export const ResearchStatusIcon = ({ status }: { status: ResearchStatus }) =>
  status === 'pending' ? <ClockIcon /> : <StepStatusMark status={status} />;
