/*
 * Shows the files an answer delivers, sorted into tabs by kind and folded after the first few. The
 * tree is flattened into a list, each file gets a category from its title, and the counts per
 * category decide which tabs exist. The list below receives the files of the active tab. Tab and
 * folding are derived anew on each render, so they stay valid while the set of files changes.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { AnswerStateRef, QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { Tabs } from '~/ui/controls/Tabs';
import { Icon } from '~/ui/icons/Icon';
import { AnswerFileList } from './AnswerFileList';
import { type FileNode, filesOfTree } from './filesOfTree';
import './PresentFiles.css';

const EXTENSIONS = {
  document: 'pdf doc docx ppt pptx txt md markdown rtf odt html htm',
  table: 'xlsx xls csv',
  image: 'png jpg jpeg gif webp svg bmp',
};

type Category = keyof typeof EXTENSIONS | 'other';

/**
 * Gives the order of the tabs, and also the order in which a name is tested. "other" accepts every
 * name, so it has to stay last.
 */
const CATEGORIES: readonly Category[] = ['document', 'table', 'image', 'other'];

function categoryOf(name: string): Category {
  // Takes what follows the last dot, in lower case: "Report.Final.PDF" gives "pdf", while "README"
  // gives "" and ends up in "other".
  const [, extension = ''] = /\.([^.]*)$/.exec(name.toLowerCase()) ?? [];
  const isListed = (category: Category) =>
    category === 'other' || (!!extension && EXTENSIONS[category].split(' ').includes(extension));
  // Can't be undefined, since "other" matches whatever the rest refuse.
  return CATEGORIES.find(isListed)!;
}

/** The style hides the others. */
const SHOWN_FIRST = 3;

interface PresentFilesProps {
  /** A folder, whose files may lie in folders of their own. */
  presentFiles?: FileNode;
  _questionInfo?: QuestionInfo;
  _state?: AnswerStateRef;
}

/** The files that an answer delivers, by kind. */
export function PresentFiles({ presentFiles, _questionInfo, _state }: PresentFilesProps) {
  const { t } = useTranslation();
  const [chosen, setChosen] = useState<Category | 'all'>();
  const [isExpanded, setIsExpanded] = useState(false);
  const unnamed = t('a2a_present_files_unknown_name');
  const files = useMemo(
    () =>
      filesOfTree(presentFiles).map(({ name, path = '' }) => {
        const title = name || path || unnamed;
        // The category comes from the title, not the path: a file named "Summary" at
        // "out/summary.pdf" counts as "other". The path serves as the title just when there is no
        // name.
        return { name: title, url: path, category: categoryOf(title) };
      }),
    [presentFiles, unnamed],
  );
  // Stays below the hooks, which have to run in the same order on each render.
  if (!files.length) return null;

  const counts = CATEGORIES.map((id) => ({
    id,
    count: files.filter(({ category }) => category === id).length,
  }));
  // Two documents and one image give document 2, image 1 and all 3. With a single category there
  // are just two tabs, both with the same files, so the bar is left out.
  const tabs = [...counts.filter(({ count }) => count > 0), { id: 'all' as const, count: files.length }];
  // Falls back to the first tab when nothing is chosen yet or the chosen category has no files any
  // more. That is a real category, because there is at least one file.
  const active = (tabs.find(({ id }) => id === chosen) ?? tabs[0]).id;
  const inTab = active === 'all' ? files : files.filter(({ category }) => category === active);
  // Five files leave 2 for the toggle's label. With three or fewer this is zero or negative, and
  // the toggle doesn't appear.
  const rest = inTab.length - SHOWN_FIRST;

  return (
    <section className={`PresentFiles${isExpanded ? ' is-expanded' : ''}`}>
      <header className="PresentFiles-header">
        <Icon name="file" size={18} />
        <h3 className="PresentFiles-title">{t('a2a_present_files_title')}</h3>
        <span className="PresentFiles-count">{t('a2a_present_files_count', { count: inTab.length })}</span>
      </header>
      {tabs.length > 2 && (
        <Tabs
          label={t('a2a_present_files_title')}
          tabs={tabs.map(({ id, count }) => ({
            id,
            label: `${t(`a2a_present_files_category_${id}`)} ${count}`,
          }))}
          chosen={active}
          onChoose={(id) => {
            setChosen(id);
            // Another tab starts folded again.
            setIsExpanded(false);
          }}
        />
      )}
      {/* All of them: a picture that is shared shows the folded ones, too. */}
      <AnswerFileList files={inTab} _questionInfo={_questionInfo} _state={_state} />
      {rest > 0 && (
        <button
          type="button"
          className="PresentFiles-toggle"
          aria-expanded={isExpanded}
          onClick={() => setIsExpanded(!isExpanded)}
        >
          {isExpanded ? t('a2a_present_files_show_less') : t('a2a_present_files_show_more', { count: rest })}
          <Icon name="down" size={16} className="PresentFiles-arrow" />
        </button>
      )}
    </section>
  );
}
