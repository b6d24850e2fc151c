import { useTranslation } from 'react-i18next';
import './answerActions.css';

export function FromAi() {
  const { t } = useTranslation();
  return <p className="a2a-from-ai">{t('RiskRemind')}</p>;
}
