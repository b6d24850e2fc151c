import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { getAppConfig } from '~/app/host/appConfig';
import { SkillBoard } from '~/chat/render/steps/results/SkillBoard';
import { EnhancedText } from '~/chat/render/text/EnhancedText';
import { IconButton } from '~/ui/controls/IconButton';
import { Icon } from '~/ui/icons/Icon';
import './FileViewTree.css';
import { parseSkillFrontMatter, withoutFrontMatter } from './parseSkillFrontMatter';
import { type SkillFileNode, skillFilesIn } from './SkillFileNode';

const MAIN_FILE = 'SKILL.md';

/** Scripts and data stay as they are written: their signs would be taken for headings and lists. */
function shownText({ name, content }: { name: string; content: string }): string {
  if (/\.(md|markdown|txt)$/i.test(name)) return withoutFrontMatter(content);
  const longest = Math.max(2, ...Array.from(content.matchAll(/`+/g), ([ticks]) => ticks.length));
  const fence = '`'.repeat(longest + 1);
  return `${fence}${/\.(\w+)$/.exec(name)?.[1] ?? ''}\n${content}\n${fence}`;
}

interface FileRowsProps {
  nodes: readonly SkillFileNode[];
  /** The path of the file that was read last. */
  chosen: string | undefined;
  className: string;
  onChoose: (path: string) => void;
}

function FolderRow({
  node,
  ...rows
}: { node: SkillFileNode & { type: 'directory' } } & Omit<FileRowsProps, 'nodes' | 'className'>) {
  const [isOpen, setIsOpen] = useState(true);
  return (
    <>
      <button
        type="button"
        className="FileViewTree-node-btn folder"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Icon name="next" size={16} className={`FileViewTree-node-arrow ${isOpen ? 'expanded' : ''}`} />
        {node.name}
      </button>
      {isOpen && node.children.length > 0 && (
        <FileRows {...rows} nodes={node.children} className="FileViewTree-children" />
      )}
    </>
  );
}

const FileRows = ({ nodes, className, ...rows }: FileRowsProps) => (
  <ul className={className}>
    {nodes.map((node) => (
      <li key={node.path} className="FileViewTree-node">
        {node.type === 'directory' ? (
          <FolderRow node={node} {...rows} />
        ) : (
          <button
            type="button"
            className={`FileViewTree-node-btn ${node.path === rows.chosen ? 'active' : ''}`}
            title={node.name}
            onClick={() => rows.onChoose(node.path)}
          >
            <Icon name="file" size={16} />
            {node.name}
          </button>
        )}
      </li>
    ))}
  </ul>
);

/** The files of a skill as a tree, and one of them to read. A skill of one file begins with that. */
export function FileViewTree({ nodes }: { nodes: readonly SkillFileNode[] }) {
  const { t } = useTranslation();
  const files = skillFilesIn(nodes);
  const [chosen, setChosen] = useState(
    () => (files.find(({ name }) => name === MAIN_FILE) ?? files[0])?.path,
  );
  const [isReading, setIsReading] = useState(files.length === 1 && files[0].name === MAIN_FILE);

  if (!isReading) {
    const read = (path: string) => {
      setChosen(path);
      setIsReading(true);
    };
    return (
      <div className="FileViewTree FileViewTree--tree-only">
        <div className="FileViewTree-sidebar">
          <FileRows nodes={nodes} chosen={chosen} className="FileViewTree-list" onChoose={read} />
        </div>
      </div>
    );
  }
  const file = files.find(({ path }) => path === chosen);
  const skill = file?.name === MAIN_FILE ? parseSkillFrontMatter(file.content) : null;
  return (
    <div className="FileViewTree FileViewTree--content-only">
      <div className="FileViewTree-header">
        <IconButton icon="back" label={t('Back')} onClick={() => setIsReading(false)} />
        <h3 className="FileViewTree-title">{file?.name}</h3>
      </div>
      <div className="FileViewTree-content">
        {skill && <SkillBoard skill={skill} lang={getAppConfig().lang} />}
        {file ? (
          <EnhancedText text={shownText(file)} isDone allowTextSelection />
        ) : (
          <p className="FileViewTree-placeholder">{t('skill_file_select_hint')}</p>
        )}
      </div>
    </div>
  );
}
