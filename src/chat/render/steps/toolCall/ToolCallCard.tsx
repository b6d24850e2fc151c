/*
 * Draws a tool call as a step card with its name, status and arguments, and a sheet for its
 * result. The status, worked out from the whole call, drives the rest: the marquee, the plan's
 * entries and whether a tap is possible. A tap needs both a completed call and a result worth
 * showing. The plan stands inside the card, the sheet beside it.
 */
import { useMemo, useState } from 'react';
import { sendUserAction } from '~/app/host/tracking/sendUserAction';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { DataSearchMarquee } from '../DataSearchMarquee';
import { getToolDisplayName } from '../getToolDisplayName';
import { hasResultToShow } from '../results/toolResults';
import { toolCallStatus } from '../stepStatus';
import { StepCard } from './StepCard';
import { TodoList } from './TodoList';
import { toolArgumentText } from './toolArguments';
import type { ToolCallProps } from './ToolCallProps';
import { ToolResultSheet } from './ToolResultSheet';

const RESULT_OPENED = '922607540094';

/** One call of a tool. Once it has ended with something to see, a tap opens that. */
export function ToolCallCard(call: ToolCallProps) {
  useAppLanguage();
  const { name = 'ToolCall', args, argsDisplay, result } = call;
  const status = toolCallStatus(call);
  // Looks through the result again only when it or the name changes, not when the sheet opens or
  // closes.
  const hasResult = useMemo(() => hasResultToShow(result, name), [result, name]);
  /** Undefined until the first tap: most results are never looked at. */
  const [isSheetOpen, setIsSheetOpen] = useState<boolean>();

  // After the first tap the state only moves between true and false. The sheet therefore stays
  // mounted when closed and learns of it through `visible`.
  const openResult = () => {
    sendUserAction(RESULT_OPENED);
    setIsSheetOpen(true);
  };
  // Empty for the data search, whose questions are drawn by the marquee instead.
  const params = toolArgumentText(name, args, argsDisplay);
  // The arguments come from the agent unchecked, so anything but a list counts as no plan, and an
  // empty list draws none.
  const todos = name === 'write_todos' && Array.isArray(args?.todos) ? args.todos : [];
  return (
    <div className="ToolCall">
      <StepCard
        name={getToolDisplayName(name, args)}
        status={status}
        onOpen={status === 'completed' && hasResult ? openResult : undefined}
        params={
          name === 'data_search_tool' ? (
            <DataSearchMarquee
              className="tool-params tool-questions-marquee"
              args={args}
              isRunning={status === 'running'}
            />
          ) : (
            params && (
              <span className="tool-params" title={params}>
                {params}
              </span>
            )
          )
        }
      >
        {todos.length > 0 && <TodoList todos={todos} callStatus={status} />}
      </StepCard>
      {isSheetOpen !== undefined && (
        <ToolResultSheet call={call} visible={isSheetOpen} onClose={() => setIsSheetOpen(false)} />
      )}
    </div>
  );
}
