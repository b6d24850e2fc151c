import { type CSSProperties, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { DataCard } from '~/market/cards/registry/DataCard';
import { Icon } from '~/ui/icons/Icon';
import { useTellFacts } from '../../context/SecurityFacts';
import { buildReadingPath } from '../../documents/readingHandoff';
import { usePageRetry } from '~/market/cards/frame/PageRetry';
import type { SectionProps } from '~/market/cards/frame/SectionProps';
import './AiInsightSection.css';
import { hasWords, type InsightCard } from './insightCards';
import { categoryPresentationOf, isImportantNow, isShownHere } from './opportunityCategories';
import { useAiInsightCards } from './useAiInsightCards';

/** "2024-05-06 09:31" gives "05/06 09:31"; "" for what is no time. */
export function publicationTime(publishedAt: string): string {
  const [, year, month, day, hour, minute] =
    /^(\d{4})-?(\d\d)-?(\d\d)[ T](\d\d):?(\d\d)/.exec(publishedAt.trim()) ?? [];
  const date = new Date(Number(year), Number(month) - 1, Number(day));
  const isDay = date.getMonth() === Number(month) - 1 && date.getDate() === Number(day);
  return isDay && Number(hour) < 24 && Number(minute) < 60 ? `${month}/${day} ${hour}:${minute}` : '';
}

interface CardButtonProps {
  card: InsightCard;
  onOpen: (card: InsightCard, category: string) => void;
}

function CardButton({ card, onOpen }: CardButtonProps) {
  const { t } = useTranslation();
  const { category, categoryKey, badge, badgeKey, accent } = categoryPresentationOf(card);
  const name = category || (categoryKey ? t(categoryKey) : t('assetsStockAiInsight'));
  const mark = badge || (badgeKey && t(badgeKey));
  const lines = card.detailItems.length ? card.detailItems : [card];
  const keyword = card.keyword || card.detailItems.map((line) => line.keyword).join('、');
  return (
    <button
      type="button"
      className="ai-insight__card"
      style={{ '--accent': accent } as CSSProperties}
      aria-label={`${name} ${keyword}`}
      onClick={() => onOpen(card, name)}
    >
      <span className="ai-insight__head">
        <b>{name}</b>
        {isImportantNow(card) && <small>{publicationTime(card.publishedAt)}</small>}
        {mark && <em>{mark}</em>}
      </span>
      {lines.map((line, place) => (
        <span key={place} className="ai-insight__line">
          {line.keyword && <b>{line.keyword}</b>}
          {line.conclusion}
        </span>
      ))}
      <span className="ai-insight__more">
        {t('assetsHotTopicViewDetail')}
        <Icon name="next" size={14} />
      </span>
    </button>
  );
}

/** Chances and risks of a share in a few sentences each; a tap shows the reasoning. */
export function AiInsightSection({ zoltCode }: SectionProps) {
  const { t } = useTranslation();
  const { openPage } = useOpenPage();
  const { cards, loading, error, retry } = useAiInsightCards(zoltCode);
  usePageRetry(retry);
  useTellFacts(useMemo(() => (cards.length ? { aiInsights: cards } : undefined), [cards]));
  const shown = cards.filter((card) => isShownHere(card) && (hasWords(card) || card.detailItems.length > 0));
  if (!shown.length && !loading && !error) return null;

  const open = ({ publishedAt, detailItems, conclusion, detailId }: InsightCard, title: string) => {
    const paragraphs = detailItems.flatMap((line) => [line.keyword, line.conclusion]).filter(Boolean);
    const body = paragraphs.join('\n\n') || conclusion;
    const path = buildReadingPath(zoltCode, 'insight', { title, date: publishedAt, body, detailId });
    openPage(path, { independent: true });
  };
  return (
    <DataCard
      title={t('assetsStockAiInsight')}
      state={{ status: shown.length ? 'ready' : error ? 'error' : 'loading', retry }}
      texts={{ empty: 'assetsEmpty', error: 'assetsStockOpportunityLoadError' }}
    >
      {shown.map((card, place) => (
        <CardButton key={place} card={card} onOpen={open} />
      ))}
    </DataCard>
  );
}
