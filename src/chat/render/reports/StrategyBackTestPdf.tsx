/*
 * Draws a foldable list of section buttons for a back-test and shows the chosen section in a
 * portal. The keys in buttonList are looked up in backTestSections, which gives each button its
 * colour and texts and, for some, a draw function. A tap calls open, which stores the section,
 * shows the panel and loads the report for _id. Once there is a report, draw gets it; otherwise a
 * status line tells of loading, missing data or failure.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { EnhancedText } from '~/chat/render/text/EnhancedText';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { StepPortal } from '~/chat/render/tree/StepPortal';
import { useStepNote } from '~/chat/render/tree/useStepNote';
import { Icon } from '~/ui/icons/Icon';
import { type BackTestReport, loadBackTestReport } from './backTestReport';
import { PerformanceAttributionTable } from './PerformanceAttributionTable';
import { PortfolioHoldingsPanel } from './PortfolioHoldingsPanel';
import './reports.css';

/**
 * One button and the way its content is drawn; tagKey and labelKey are translation keys. A section
 * without draw still gets its button, and its panel says no_data once a report is there.
 */
interface Section {
  colour: string;
  tagKey: string;
  labelKey: string;
  /** Absent for those that the agent doesn't fill yet. */
  draw?: (report: BackTestReport, isFetching: boolean, question: QuestionInfo) => ReactNode;
}

/**
 * The undefined in the type makes callers deal with keys that have no entry.
 */
const backTestSections: Record<string, Section | undefined> = {
  strategyInstruction: {
    colour: '#f68717',
    tagKey: 'TagStrategy',
    labelKey: '425199',
    // A report without a manual gives an empty text, not undefined.
    draw: ({ metricProject = '' }, _isFetching, { itemContextId }) => (
      <EnhancedText text={metricProject} itemContextId={itemContextId} allowTextSelection />
    ),
  },
  backtestResultAnalysis: { colour: '#2277a2', tagKey: 'TagAnalysis', labelKey: '425200' },
  getDetail: { colour: '#5fbebf', tagKey: 'TagDetail', labelKey: '462123' },
  portfolioHoldings: {
    colour: '#e05d5d',
    tagKey: 'TagHoldings',
    labelKey: 'PortfolioHoldings',
    // Null and a missing list both become an empty one, which leaves the panel with its header and
    // no rows.
    draw: ({ portfolioHoldingsData }) => <PortfolioHoldingsPanel holdings={portfolioHoldingsData ?? []} />,
  },
  performanceAttribution: {
    colour: '#e4c557',
    tagKey: 'TagAttribution',
    labelKey: 'PerformanceAttribution',
    // The only section that uses isFetching: opened again while an earlier report is still held,
    // it shows the loading line in place of the old rows.
    draw: ({ performanceAttributionList }, isFetching) => (
      <PerformanceAttributionTable entries={performanceAttributionList ?? []} loading={isFetching} />
    ),
  },
};

/** Under these marks the host's analytics count taps. */
const tapMark = (id: string, kind: string) => ({ 'data-uc-id': id, 'data-uc-ct': kind });

interface StrategyBackTestPdfProps {
  /**
   * Names the component both for its step note and in the request for its report.
   */
  _id: string;
  /** Keys of the sections to offer. */
  buttonList?: string[];
  collapsed?: boolean;
  _questionInfo?: QuestionInfo;
}

/** The parts of a back-test's report; each opens in the panel over the chat. */
export function StrategyBackTestPdf({
  _id,
  buttonList = [],
  collapsed = true,
  _questionInfo = {},
}: StrategyBackTestPdfProps) {
  const { t } = useTranslation();
  const client = useSelector(({ a2a }: ConversationState) => a2a.a2aClient);
  // The panel is drawn only while visible is true; hiding it resets neither section nor report.
  const { visible, show } = useStepNote({ itemNoteId: _id });
  // given is the collapsed value last taken over. The reader's taps change isCollapsed alone, so a
  // new word from the agent can be told from them.
  const [fold, setFold] = useState({ given: collapsed, isCollapsed: collapsed });
  // The agent's latest word counts more than the reader's older one.
  if (fold.given !== collapsed) setFold({ given: collapsed, isCollapsed: collapsed });
  const [section, setSection] = useState<Section>();
  // Null before the first load and also after a failed one; isFetching tells the two apart.
  const [report, setReport] = useState<BackTestReport | null>(null);
  const [isFetching, setFetching] = useState(false);

  const open = async (chosen: Section) => {
    setSection(chosen);
    // Without this the panel would first open with the failure text, as report is still null.
    setFetching(true);
    show();
    // Loaded anew at each tap, whichever section was chosen. Until the reply is in, an earlier
    // report stays and is passed to draw.
    setReport(await loadBackTestReport(client, _id));
    setFetching(false);
  };

  const { isCollapsed } = fold;
  return (
    <div className="StrategyBackTestPdf">
      <div className={isCollapsed ? undefined : 'answer-collapse-box'}>
        <button
          type="button"
          className="collapse-btn"
          {...tapMark('JE3TJ_q1bv', 'span')}
          aria-expanded={!isCollapsed}
          onClick={() => setFold({ ...fold, isCollapsed: !isCollapsed })}
        >
          {t('ClosureRefLinks')}
          <span {...(isCollapsed ? tapMark('b6arL7AEMH', 'downo') : tapMark('h8mvEB51c0', 'upo'))}>
            <Icon name="down" />
          </span>
        </button>
      </div>
      <div className="answer-main-content" hidden={isCollapsed}>
        {buttonList.map((key) => {
          const offered = backTestSections[key];
          // Keys that the table doesn't know are left out without a message.
          if (!offered) return null;
          const { colour, tagKey, labelKey } = offered;
          return (
            <button
              key={key}
              type="button"
              className="moreItem"
              {...tapMark(key, 'div')}
              onClick={() => void open(offered)}
            >
              <span className="moreItemTag" style={{ color: colour }}>
                {t(tagKey)}
              </span>
              {t(labelKey)}
            </button>
          );
        })}
      </div>
      {visible && (
        <StepPortal key={_id}>
          {report && section?.draw ? (
            section.draw(report, isFetching, _questionInfo)
          ) : (
            <p className="orvex-report-status">
              {t(isFetching ? 'loading' : report ? 'no_data' : 'answerPartFailed')}
            </p>
          )}
        </StepPortal>
      )}
    </div>
  );
}
