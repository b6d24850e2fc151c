import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { IconButton } from '~/ui/controls/IconButton';
import { stripMarkdownAbstract } from './memoryGroups';
import './MemoryCard.css';

interface MemoryCardProps {
  title: string;
  /** In markdown. */
  abstract: string;
  /** Nothing can be deleted now. */
  isLocked: boolean;
  onOpen: () => void;
  onDelete: () => void;
}

/** One thing that the assistant has written down. */
export function MemoryCard({ title, abstract, isLocked, onOpen, onDelete }: MemoryCardProps) {
  const { t } = useTranslation();
  return (
    <Card className="memory-card">
      <button type="button" className="memory-card__open" onClick={onOpen}>
        <strong>{title}</strong>
        {abstract && <span>{stripMarkdownAbstract(abstract).replace(/\n+/g, '\n')}</span>}
      </button>
      <IconButton icon="trash" label={t('MemoryDelete')} disabled={isLocked} onClick={onDelete} />
    </Card>
  );
}
