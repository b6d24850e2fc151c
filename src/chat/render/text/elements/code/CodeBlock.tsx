/*
 * Shows a block of code as a bare sheet, a titled box with a copy button, or a diagram. The text
 * is cleaned once by `codeText`, and that one result feeds each form. The same elements also serve
 * as placeholders, so the code stays readable while the highlighter or the diagram loads.
 */
import { use, useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { lazyComponent } from '~/ui/lazyComponent';
import { Icon } from '~/ui/icons/Icon';
import { codeText } from './codeText';
import { LazyPart } from '~/ui/load/LazyPart';
import { TextScopeContext } from '../TextScope';
import '../sheets.css';
import './CodeBlock.css';
import { CodeSheet } from './CodeSheet';

const HighlightedCode = lazyComponent(() => import('./HighlightedCode').then((m) => m.HighlightedCode));
const Diagram = lazyComponent(() => import('./Diagram').then((m) => m.Diagram));

interface CodeBlockProps {
  code: string;
  language: string;
  /** Lines still arrive: colours come with the last one. */
  isOpen: boolean;
}

export function CodeBlock({ code, language, isOpen }: CodeBlockProps) {
  const { t } = useTranslation();
  const { isDone } = use(TextScopeContext);
  const text = codeText(code);
  const isDiagram = language === 'mermaid';
  // Runs from the first mermaid line on, while the block is still open, so that the loading
  // overlaps with the writing.
  useEffect(() => {
    if (isDiagram) Diagram.preload();
  }, [isDiagram]);
  if (!language) {
    return (
      <CodeSheet>
        <code data-mylink="block">{text}</code>
      </CodeSheet>
    );
  }

  const plain = <code>{text}</code>;
  const box = (
    <div className="orvex-code-box">
      <div className="code-block-title">
        <span className="language-name">{language}</span>
        <span className="copy-code-btn wui-orvex-btn" role="button" tabIndex={0}>
          <Icon name="copy" size={16} />
          {t('Copy')}
        </span>
      </div>
      <pre className="orvex-code-style">
        {isOpen ? (
          plain
        ) : (
          <LazyPart ifFails="placeholder" placeholder={plain}>
            <HighlightedCode code={text} language={language} />
          </LazyPart>
        )}
      </pre>
    </div>
  );
  // An open mermaid block stays a box while the answer grows. Once closed, it is drawn beneath the
  // box, covered until the answer is done. A block still open when the answer ends is drawn as
  // well.
  if (!isDiagram || (isOpen && !isDone)) return box;
  // Doubles as the loading placeholder and as the code that `Diagram` shows until it has a
  // drawing.
  const shown = isDone ? <CodeSheet className="orvex-code-style">{plain}</CodeSheet> : box;
  return (
    <LazyPart ifFails="placeholder" placeholder={shown}>
      <Diagram source={text} code={shown} isCovered={!isDone} />
    </LazyPart>
  );
}
