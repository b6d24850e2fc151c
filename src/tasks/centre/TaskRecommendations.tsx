import { useTranslation } from 'react-i18next';
import { Icon, type IconName } from '~/ui/icons/Icon';
import { ListRow } from '~/ui/controls/ListRow';
import type { RecommendedTaskPreset } from '../create/RecommendedTaskForm';
import './TaskRecommendations.css';

interface Recommendation {
  icon: IconName;
  titleKey: string;
  descriptionKey: string;
  /** What the task does; without it one starts from nothing. */
  promptKey?: string;
  time?: string;
}

const RECOMMENDATIONS: Record<'scheduled' | 'alert', Recommendation[]> = {
  scheduled: [
    {
      icon: 'research',
      titleKey: 'TaskRecommendIndustry',
      descriptionKey: 'TaskRecommendIndustryPrompt',
      promptKey: 'TaskRecommendIndustryPrompt',
      time: '22:00',
    },
    {
      icon: 'file',
      titleKey: 'TaskRecommendCompany',
      descriptionKey: 'TaskRecommendCompanyPrompt',
      promptKey: 'TaskRecommendCompanyPrompt',
      time: '06:00',
    },
    { icon: 'add', titleKey: 'CreateScheduledTask', descriptionKey: 'TaskRecommendCreateDesc' },
  ],
  alert: [
    {
      icon: 'stock',
      titleKey: 'TaskRecommendStock',
      descriptionKey: 'TaskRecommendStockDesc',
      promptKey: 'TaskRecommendStockPrompt',
    },
    {
      icon: 'research',
      titleKey: 'TaskRecommendSector',
      descriptionKey: 'TaskRecommendSectorDesc',
      promptKey: 'TaskRecommendSectorPrompt',
    },
  ],
};

interface TaskRecommendationsProps {
  type: 'scheduled' | 'alert';
  onCreate: (preset?: RecommendedTaskPreset) => void;
  /** Takes a text for the chat, where alerts are made. */
  onAskOrvex: (prompt: string) => void;
}

/** Stands where the first task will. */
export function TaskRecommendations({ type, onCreate, onAskOrvex }: TaskRecommendationsProps) {
  const { t } = useTranslation();
  const choose = ({ titleKey, promptKey, time = '' }: Recommendation) => {
    if (!promptKey) onCreate();
    else if (type === 'alert') onAskOrvex(t(promptKey));
    else onCreate({ id: titleKey, name: t(titleKey), content: t(promptKey), time });
  };
  return (
    <div className="task-recommendations">
      <p className="task-recommendations__intro">
        {t(type === 'alert' ? 'TaskRecommendAlertIntro' : 'TaskRecommendScheduledIntro')}
      </p>
      {RECOMMENDATIONS[type].map((card) => (
        <ListRow
          key={card.titleKey}
          className="task-recommendations__card"
          picture={<Icon name={card.icon} />}
          title={t(card.titleKey)}
          description={t(card.descriptionKey)}
          value={<Icon name="next" size={18} />}
          onClick={() => choose(card)}
        />
      ))}
      {type === 'alert' && <p className="task-recommendations__hint">{t('TaskRecommendAlertHint')}</p>}
    </div>
  );
}
