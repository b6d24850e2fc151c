/*
 * Shows a block of code in one of three forms: a bare `pre` when it names no language, a drawn
 * diagram for mermaid once the answer is done, and otherwise a titled box with a copy button.
 * Diagram and colouring load lazily, and the plain code holds their place until then.
 */
import { Suspense, use } from 'react';
import { translate } from '~/i18n/translate';
import { lazyComponent } from '~/ui/lazyComponent';
import { codeText } from './codeText';
import { CopyIcon } from './textIcons';
import { TextScopeContext } from './TextScope';
import './CodeBlock.css';

const HighlightedCode = lazyComponent(() => import('./HighlightedCode').then((m) => m.HighlightedCode));
const Diagram = lazyComponent(() => import('./Diagram').then((m) => m.Diagram));

interface CodeBlockProps {
  code: string;
  language: string;
  /** Lines still arrive: colours come with the last one. */
  isOpen: boolean;
}

export function CodeBlock({ code, language, isOpen }: CodeBlockProps) {
  const { isDone } = use(TextScopeContext);
  const text = codeText(code);
  if (!language) {
    return (
      <pre>
        <code data-mylink="block">{text}</code>
      </pre>
    );
  }

  const plain = <code>{text}</code>;
  // Waits for the whole answer, not just for this block: a closed mermaid block in a growing text
  // falls through to the titled box below and goes to the highlighter like other code.
  if (language === 'mermaid' && isDone) {
    return (
      <Suspense fallback={<pre className="orvex-code-style">{plain}</pre>}>
        <Diagram source={text} />
      </Suspense>
    );
  }
  return (
    <div className="orvex-code-box">
      <div className="code-block-title">
        <span className="language-name">{language}</span>
        <span className="copy-code-btn wui-orvex-btn" role="button">
          <CopyIcon />
          {translate('Copy')}
        </span>
      </div>
      <pre className="orvex-code-style">
        {isOpen ? (
          plain
        ) : (
          <Suspense fallback={plain}>
            <HighlightedCode code={text} language={language} />
          </Suspense>
        )}
      </pre>
    </div>
  );
}
