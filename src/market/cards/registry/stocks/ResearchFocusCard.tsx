import { useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import { layoutWordCloud } from './layoutWordCloud';
import { type CloudWord, type ResearchFocus, researchFocus } from './researchFocus';
import './ResearchFocusCard.css';

const TEXTS = { empty: 'assetsStockResearchFocusEmpty', error: 'assetsStockResearchFocusError' };
const hasNothing = ({ questions, keywords }: ResearchFocus) => !questions.length && !keywords.length;

function textMeasure(area: HTMLElement) {
  const context = document.createElement('canvas').getContext('2d');
  const { fontFamily } = getComputedStyle(area);
  return (text: string, fontSize: number) => {
    if (!context) return undefined;
    context.font = `400 ${fontSize}px ${fontFamily}`;
    return context.measureText(text).width;
  };
}

function WordCloud({ keywords, ariaLabel }: { keywords: readonly CloudWord[]; ariaLabel: string }) {
  const area = useRef<HTMLDivElement>(null);
  const [layout, setLayout] = useState<ReturnType<typeof layoutWordCloud>>();
  useLayoutEffect(() => {
    const place = area.current;
    if (!place) return undefined;
    const measure = textMeasure(place);
    let width = 0;
    const observer = new ResizeObserver(() => {
      if (Math.abs(place.clientWidth - width) < 1) return;
      width = place.clientWidth;
      setLayout(layoutWordCloud(keywords, measure, width));
    });
    observer.observe(place);
    return () => observer.disconnect();
  }, [keywords]);
  return (
    <div
      ref={area}
      className="word-cloud"
      role="img"
      aria-label={ariaLabel}
      aria-description={keywords.map(({ keyword }) => keyword).join(', ')}
      style={{ height: layout?.height || 260 }}
    >
      {layout?.words.map(({ keyword, rank, x, y, fontSize, contentWidth }) => (
        <span
          key={keyword}
          className={`is-rank-${Math.min(rank, 5)}`}
          style={{ left: x, top: y, width: contentWidth, fontSize }}
        >
          {keyword}
        </span>
      ))}
    </div>
  );
}

/** What institutions asked a company about lately. */
export function ResearchFocusCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(researchFocus, [zoltCode], hasNothing);
  const { questions = [], keywords = [] } = state.data ?? {};
  const isEmpty = state.status === 'empty';
  return (
    <DataCard
      cardKey={cardKey}
      className={`orvex-assets-stock-detail__research-focus${isEmpty ? ' is-empty' : ''}`}
      title={title}
      meta={isEmpty && t(TEXTS.empty)}
      state={isEmpty ? { ...state, status: 'ready' } : state}
      texts={TEXTS}
    >
      {questions.length > 0 && (
        <dl className="research-focus">
          <dt>{t('assetsStockResearchFocusFirst')}</dt>
          <dd>{questions[0]}</dd>
          <dt>{t('assetsStockResearchFocusSecond')}</dt>
          <dd>{questions[1] ?? NO_VALUE}</dd>
        </dl>
      )}
      {keywords.length > 0 && (
        <WordCloud keywords={keywords} ariaLabel={t('assetsStockResearchFocusKeywords')} />
      )}
    </DataCard>
  );
}
