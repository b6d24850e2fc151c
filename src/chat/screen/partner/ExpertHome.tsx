import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { ExpertIntroCard } from '~/work/experts/ExpertIntroCard';
import { type ExpertConfig, toExpert } from '~/chat/experts/expertRecords';
import { loadExpertConfigs } from '~/chat/experts/loadExpertConfigs';
import type { FillInput } from '../sending/SendQuestion';
import { resolveActiveExpert } from './resolveActiveExpert';

interface ExpertHomeProps {
  fillInput: FillInput;
  /** Shown when nobody knows the expert. */
  otherwise: ReactNode;
}

/** The chosen expert greets the user. */
export function ExpertHome({ fillInput, otherwise }: ExpertHomeProps) {
  const locale = useAppLanguage();
  const activeSubAgent = useSelector(({ a2a }: ConversationState) => a2a.activeSubAgent);
  const selectedExpertMeta = useSelector(({ a2a }: ConversationState) => a2a.qaContextInfo.expertMeta);
  const [configs, setConfigs] = useState<ExpertConfig[]>();
  useEffect(() => {
    let isOver = false;
    loadExpertConfigs()
      .catch(() => [])
      .then((list) => isOver || setConfigs(list));
    return () => {
      isOver = true;
    };
  }, [activeSubAgent]);
  const expert = useMemo(() => {
    const experts = configs?.map((config) => toExpert(config, locale));
    return resolveActiveExpert({ experts, activeSubAgent, selectedExpertMeta, locale });
  }, [configs, activeSubAgent, selectedExpertMeta, locale]);

  if (!expert) return configs ? otherwise : null;
  const take = (question: string) => {
    trackEvent('chat.mode.expert.sample-question.click', { expertName: expert.canonicalName, question });
    fillInput(question);
  };
  return <ExpertIntroCard expert={expert} onQuestionClick={take} />;
}
