import { useTranslation } from 'react-i18next';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { useWorkBlocked } from '../data/scope/workScope';
import './CreateProjectChooser.css';

type CreationWay = 'manual' | 'conversation';

interface CreateProjectChooserProps {
  visible: boolean;
  onClose: () => void;
  onSelect: (way: CreationWay) => void;
}

export function CreateProjectChooser({ visible, onClose, onSelect }: CreateProjectChooserProps) {
  const { t } = useTranslation();
  const isBlocked = useWorkBlocked();
  const title = t('work.createChoiceTitle');
  const ways: { way: CreationWay; name: string; badge: string; hint: string; action: string }[] = [
    {
      way: 'conversation',
      name: t('work.conversationCreate'),
      badge: t('work.recommendedBadge'),
      hint: t('work.conversationHint'),
      action: t('work.conversationCreateAction'),
    },
    {
      way: 'manual',
      name: t('work.manualCreate'),
      badge: t('work.manualCreateBadge'),
      hint: t('work.manualHint'),
      action: t('work.manualCreateAction'),
    },
  ];
  return (
    <BottomSheet visible={visible && !isBlocked} title={title} onClose={onClose}>
      <SheetHeading title={title} closeLabel={t('work.close')} onClose={onClose} />
      <div className="orvex-work-create-dialog">
        <p>{t('work.createHint')}</p>
        {ways.map(({ way, name, badge, hint, action }) => (
          <button
            type="button"
            key={way}
            className={`orvex-work-create-option ${way === 'conversation' ? 'is-recommended' : ''}`.trim()}
            onClick={() => onSelect(way)}
          >
            <span className="orvex-work-create-option__name">
              <strong>{name}</strong>
              <small>{badge}</small>
            </span>
            <span>{hint}</span>
            <span className="orvex-work-create-option__action">{action} ›</span>
          </button>
        ))}
        <p>{t('work.createAdjustHint')}</p>
      </div>
    </BottomSheet>
  );
}
