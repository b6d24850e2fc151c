import { type KeyboardEvent, useMemo, useState } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import type { AnswerStateRef, QuestionInfo } from '../tree/AnswerRenderer';
import { LazyPart } from '~/ui/load/LazyPart';
import { MarkdownText } from './elements/MarkdownText';
import { TextScopeContext } from './elements/TextScope';
import type { AnswerLink } from './sources/AnswerLink';
import { citedAnswer } from './sources/citedAnswer';
import { type TappedFile, useTextTaps } from './taps/useTextTaps';
import './EnhancedText.css';

const TappedFileView = lazyComponent(() => import('./taps/TappedFileView').then((m) => m.TappedFileView));

interface EnhancedTextProps {
  /** Markdown. */
  text?: string;
  /** The numbered sources; citation n refers to the one at n - 1. */
  linkList?: AnswerLink[];
  question?: string;
  questionIndexID?: string | number;
  itemContextId?: string;
  /** Nothing more will come: charts and diagrams are drawn. */
  isDone?: boolean;
  allowTextSelection?: boolean;
  /** A single line end shows as one, as in what people and agents write. Documents only wrap their lines by it. */
  hasLineEnds?: boolean;
  _state?: AnswerStateRef;
  _questionInfo?: QuestionInfo;
}

/** What is pressed in a text isn't made of buttons: the tap handler finds it by its place. */
function pressByKey(event: KeyboardEvent): void {
  const { target, key } = event;
  if ((key !== 'Enter' && key !== ' ') || !(target instanceof HTMLElement)) return;
  if (!target.matches('span[role=button]')) return;
  event.preventDefault();
  target.click();
}

const noQuestion: QuestionInfo = {};
const noLinks: AnswerLink[] = [];

/** The text of answers and documents, with everything in it that can be tapped. */
export function EnhancedText({
  text = '',
  linkList = noLinks,
  question = '',
  questionIndexID = '',
  itemContextId = '',
  isDone = false,
  allowTextSelection = false,
  hasLineEnds = false,
  _state,
  _questionInfo = noQuestion,
}: EnhancedTextProps) {
  const { resourceRepoId, contextId } = _questionInfo;
  const conversation = itemContextId || _questionInfo.itemContextId || contextId || '';
  const fileScopeId = String(resourceRepoId || conversation).trim();
  const scope = useMemo(() => ({ isDone, itemContextId, fileScopeId }), [isDone, itemContextId, fileScopeId]);

  const [file, setFile] = useState<TappedFile | null>(null);
  const onClick = useTextTaps({
    fileScopeId,
    onFile: setFile,
    citedSource: (index) => ({
      viewData: citedAnswer(
        { question, questionIndexID: String(questionIndexID), itemContextId: conversation },
        _state,
      ),
      url: linkList[index - 1]?.url,
    }),
  });

  const classes = [
    'enhanced-text-wrapper',
    allowTextSelection && 'selectable',
    hasLineEnds && 'has-line-ends',
  ];
  return (
    <>
      <div className={classes.filter(Boolean).join(' ')} onClick={onClick} onKeyDown={pressByKey}>
        <TextScopeContext value={scope}>
          <MarkdownText text={text} />
        </TextScopeContext>
      </div>
      {file && (
        <LazyPart ifFails="placeholder">
          <TappedFileView
            file={file}
            itemContextId={itemContextId}
            fileScopeId={fileScopeId}
            questionInfo={{
              questionIndexID: String(questionIndexID),
              ..._questionInfo,
              itemContextId: conversation,
            }}
            state={_state}
            onClose={() => setFile(null)}
          />
        </LazyPart>
      )}
    </>
  );
}
