/*
 * Shows an agent's plan: its introductory text, then its steps, numbered from 1. PlanTaskItem
 * draws each step and gets the whole call, since it needs the state of the answer too.
 */
import { recordOf } from '~/app/base/records/read';
import { isText, stringOf } from '../readJson';
import { StepText } from '../StepText';
import type { ToolCallProps } from '../toolCall/ToolCallProps';
import { type PlanTask, PlanTaskItem } from './PlanTaskItem';
import './OrchestratorPlan.css';

/**
 * 'Search' becomes { title: 'Search' }. A record keeps its other members, but a title that isn't
 * text becomes empty, for which PlanTaskItem shows its label for unnamed steps.
 */
const taskOf = (step: unknown): PlanTask =>
  isText(step) ? { title: step } : { ...recordOf(step), title: stringOf(recordOf(step).title) };

/** How the agent means to go about the question. */
export function OrchestratorPlan(call: ToolCallProps) {
  const { response, steps } = recordOf(call.args);
  return (
    <div className="orchestrator-plan">
      {stringOf(response) && <StepText text={stringOf(response)} _questionInfo={call._questionInfo} />}
      {(Array.isArray(steps) ? steps : []).map((step, index) => (
        <PlanTaskItem key={index} task={taskOf(step)} position={index + 1} call={call} />
      ))}
    </div>
  );
}
