/*
 * Chooses the view for a tool call by its name and hands the whole call on to it. The
 * conversational views are loaded lazily, while the card for all other calls is imported directly
 * and is ready at once.
 */
import { useTranslation } from 'react-i18next';
import { lazyComponent } from '~/ui/lazyComponent';
import { ToolCallCard } from './ToolCallCard';
import type { ToolCallProps } from './ToolCallProps';

/**
 * Lazy components are made once at module level. Made inside `ToolCall`, they would be new types
 * on each render and lose their state.
 */
const OrchestratorPlan = lazyComponent(() =>
  import('../dialogue/OrchestratorPlan').then((m) => m.OrchestratorPlan),
);
const ToolLabel = lazyComponent(() => import('../dialogue/ToolLabel').then((m) => m.ToolLabel));
const ClarifyQuestions = lazyComponent(() =>
  import('../dialogue/ClarifyQuestions').then((m) => m.ClarifyQuestions),
);
const SkillRecommendations = lazyComponent(() =>
  import('../dialogue/SkillRecommendations').then((m) => m.SkillRecommendations),
);
const TopicExpound = lazyComponent(() => import('../dialogue/TopicExpound').then((m) => m.TopicExpound));

/** Most calls are steps to look at; some are turns of the conversation, with a view of their own. */
export function ToolCall(call: ToolCallProps) {
  // Only one case needs `t`, but a hook has to run on every render, so it stands before the
  // switch.
  const { t } = useTranslation();
  switch (call.name) {
    case 'orchestrator_tool':
      return <OrchestratorPlan {...call} />;
    case 'label':
      return <ToolLabel {...call} />;
    case 'switch_mode_tool':
      return <p className="tool-switch-mode">{t('switch_to_agent_mode')}</p>;
    case 'clarify_tool':
    case 'skill_clarify_tool':
      return <ClarifyQuestions {...call} />;
    case 'detect_skill':
      return <SkillRecommendations {...call} />;
    case 'topic_expound_tool':
      return <TopicExpound {...call} />;
    // Calls without a name land here too, and the card gives them a default name.
    default:
      return <ToolCallCard {...call} />;
  }
}
