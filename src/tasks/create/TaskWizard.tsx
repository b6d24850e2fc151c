import type { SkillPreset } from '../centre/readArrival';

interface TaskWizardProps {
  open: boolean;
  initialPreset?: SkillPreset;
  onClose: () => void;
  onSuccess: () => void;
}

export function TaskWizard({ open }: TaskWizardProps) {
  return open ? null : null;
}
