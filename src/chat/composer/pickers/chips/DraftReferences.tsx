/*
 * Shows each reference as a translated kind, its title and a button to remove it; without
 * references nothing is drawn. The list belongs to the caller, who is told the position to remove.
 */
import { useTranslation } from 'react-i18next';
import type { AssetReference } from '~/chat/engine/conversation/assetReferences';
import { IconButton } from '~/ui/controls/IconButton';
import './chips.css';

/**
 * Translation keys by reference type; an unlisted type is labelled like 'hot-topic'.
 */
const KIND_LABELS: Record<string, string> = {
  'hot-topic': 'chatFullTextReference',
  'stock-logic': 'chatStockLogicReference',
  'stock-data': 'chatStockDataReference',
  research: 'chatResearchReference',
};

interface DraftReferencesProps {
  references: readonly AssetReference[];
  /**
   * Takes the index in `references`, not an id: the same type and id may occur twice, which is
   * also why the key includes the position.
   */
  onRemove: (position: number) => void;
}

/** Data that a screen has put beside the question. */
export function DraftReferences({ references, onRemove }: DraftReferencesProps) {
  const { t } = useTranslation();
  if (references.length === 0) return null;
  return (
    <div className="orvex-draft-references">
      {references.map(({ type, id, title }, position) => (
        <div key={`${type}-${id}-${position}`} className="orvex-draft-references__item">
          <span title={title}>
            {t(KIND_LABELS[type] ?? 'chatFullTextReference')}
            {title}
          </span>
          <IconButton
            icon="close"
            label={`${t('chatRemoveReference')} ${title}`}
            onClick={() => onRemove(position)}
          />
        </div>
      ))}
    </div>
  );
}
