import { StepStatusMark } from '~/chat/render/tree/StepStatusMark';
import { ClockIcon } from '../stepIcons';
import type { ResearchStatus } from './researchTasks';

export const ResearchStatusIcon = ({ status }: { status: ResearchStatus }) =>
  status === 'pending' ? <ClockIcon /> : <StepStatusMark status={status} />;
