import { use } from 'react';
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
  if (!language) {
    return (
      <CodeSheet>
        <code data-mylink="block">{text}</code>
      </CodeSheet>
    );
  }

  const plain = <code>{text}</code>;
  if (language === 'mermaid' && isDone) {
    return (
      <LazyPart
        ifFails="placeholder"
        placeholder={<CodeSheet className="orvex-code-style">{plain}</CodeSheet>}
      >
        <Diagram source={text} />
      </LazyPart>
    );
  }
  return (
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
}
