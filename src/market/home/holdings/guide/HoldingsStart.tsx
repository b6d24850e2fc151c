import { type ComponentProps, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import { Spinner } from '~/ui/Spinner';
import { showToast } from '~/ui/showToast';
import { HoldingsPortfolioBuilderLauncher } from '../builder/HoldingsPortfolioBuilderLauncher';
import { findUnfinishedPortfolio, forgetUnfinishedPortfolio } from '../builder/createPortfolioOnce';
import type {
  PortfolioBuilderMode,
  PortfolioBuilderResult,
  PortfolioBuilderRow,
} from '../builder/PortfolioBuilder';
import { WALKTHROUGH_SAMPLE_ROWS } from '../builder/walkthroughSample';
import { useCreatePortfolio } from '../useCreatePortfolio';
import { HoldingsGuide } from './HoldingsGuide';
import { HoldingsPreview } from './HoldingsPreview';
import './HoldingsStart.css';

/** How long the sample seems to be read. */
const PARSING_MS = 1200;
const SIMULATED_CASH = 100_000;

const NAMES: Record<PortfolioBuilderMode, { labelKey: string }> = {
  manual: { labelKey: 'assetsHoldingsManualNameDefault' },
  simulated: { labelKey: 'assetsHoldingsSimulatedNameDefault' },
  walkthrough: { labelKey: 'assetsHoldingsSampleNameDefault' },
};
const NO_ROWS: PortfolioBuilderRow[] = [];

interface GuideOrPreviewProps extends Omit<ComponentProps<typeof HoldingsGuide>, 'onSelect'> {
  onBuild: (mode: PortfolioBuilderMode) => void;
}

/** The guide, or the sample that it leads to. */
function GuideOrPreview({ onBuild, ...guide }: GuideOrPreviewProps) {
  const [isPreview, setIsPreview] = useState(false);
  if (isPreview) return <HoldingsPreview onExit={() => setIsPreview(false)} />;
  return (
    <HoldingsGuide
      {...guide}
      onSelect={(kind) => (kind === 'preview' ? setIsPreview(true) : onBuild(kind))}
    />
  );
}

interface Builder {
  isOpen: boolean;
  mode: PortfolioBuilderMode;
  /** Entered before the page was closed. */
  unfinished?: PortfolioBuilderResult;
}

interface HoldingsStartProps {
  isActive: boolean;
  /** Whether the guide shows. The builder that it has opened stays until it has closed. */
  isShown: boolean;
  /** Whose place the guide takes; with another one it begins anew. */
  portfolioId?: string;
  onCreated: (id: string) => void;
}

/** The guide with everything that it leads to. */
export function HoldingsStart({ isActive, isShown, portfolioId, onCreated }: HoldingsStartProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [isParsing, setIsParsing] = useState(false);
  const [builder, setBuilder] = useState<Builder>({ isOpen: false, mode: 'manual' });
  const { isCreating, create } = useCreatePortfolio((id, isFilled) => {
    if (isFilled) setBuilder((before) => ({ ...before, isOpen: false }));
    onCreated(id);
  });

  useEffect(() => {
    if (!isActive) return;
    void findUnfinishedPortfolio().then((unfinished) => {
      if (!unfinished) return;
      const mode = unfinished.cash === undefined ? 'manual' : 'simulated';
      setBuilder((before) => (before.isOpen ? before : { isOpen: true, mode, unfinished }));
    });
  }, [isActive]);

  useEffect(() => {
    if (!isParsing) return undefined;
    const timer = setTimeout(() => {
      setIsParsing(false);
      setBuilder({ isOpen: true, mode: 'walkthrough' });
    }, PARSING_MS);
    return () => clearTimeout(timer);
  }, [isParsing]);

  const upload = () => {
    void showToast(t('assetsHoldingsGuideUploadTip'), { icon: 'success' });
    dispatch(assetsActions.triggerFileUpload());
  };

  const { isOpen, mode, unfinished } = builder;
  return (
    <>
      {isShown && (
        <GuideOrPreview
          key={portfolioId}
          onBuild={(kind) => setBuilder({ isOpen: true, mode: kind })}
          onUpload={upload}
          onWalkthrough={() => setIsParsing(true)}
        />
      )}
      {isParsing && (
        <div className="holdings-parsing" data-native-overlay="global" role="status">
          <div>
            <Spinner />
            <p>{t('assetsHoldingsWalkthroughParsing')}</p>
          </div>
        </div>
      )}
      <HoldingsPortfolioBuilderLauncher
        visible={isOpen}
        mode={mode}
        initialRows={unfinished?.rows ?? (mode === 'walkthrough' ? WALKTHROUGH_SAMPLE_ROWS : NO_ROWS)}
        nameDefault={unfinished?.name ?? t(NAMES[mode].labelKey)}
        cashDefault={unfinished?.cash ?? SIMULATED_CASH}
        submitting={isCreating}
        onClose={() => {
          forgetUnfinishedPortfolio();
          setBuilder({ ...builder, isOpen: false });
        }}
        onConfirm={create}
      />
    </>
  );
}
