/*
 * Shows how many hold an A-share and how much of it institutions hold, with a dialog that splits
 * the newest share by kind of institution. Three requests run side by side and
 * combineShareholderData makes one model of them. A model with gaps is shown under a note with a
 * retry, while one that has nothing because something failed is thrown as an error. Other codes
 * load and render nothing.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { getAppLanguage } from '~/i18n/appLanguage';
import {
  loadClosePriceSeries,
  loadInstitutionalInvestors,
  loadShareholderNumbers,
} from '~/market/data/api/cloudCommands';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { SectionProps } from '../../frame/SectionProps';
import { Button } from '~/ui/controls/Button';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import { figureText } from '../../charts/chartParts';
import { DataCard } from '../../registry/DataCard';
import { useCard } from '../../registry/useCard';
import { isAShareCode } from '../margin/marginFinancing';
import { FigureGrid } from '../parts/FigureGrid';
import { PartialNote } from '../parts/PartialNote';
import { InstitutionHoldingChart } from './InstitutionHoldingChart';
import {
  combineShareholderData,
  formatAverageHolding,
  formatHolderCount,
  INSTITUTIONS,
} from './shareholders';
import './ShareholdersSection.css';

const TEXTS = { empty: 'assetsEmpty', error: 'assetsStockDetailShareholderError' };
/**
 * Ends of text keys, one for each entry of INSTITUTIONS; the dialog looks up its row names here.
 */
const ROWS = { total: 'Total', person: 'Person', fund: 'Fund', northbound: 'Northbound' };

/**
 * keeps answers false for a model with a partial failure, the same flag that puts up the note with
 * its retry.
 */
const models = forAccount(
  (code: string) => async (signal) => {
    // All three start as soon as the list is built. Their order must be that in which
    // combineShareholderData takes them apart: numbers, institutions, prices.
    const requests = [
      loadShareholderNumbers(code, undefined, signal),
      loadInstitutionalInvestors(code, undefined, signal),
      loadClosePriceSeries(code, undefined, signal),
    ];
    // allSettled waits for all three and doesn't reject, so one failed request leaves the other
    // two usable.
    const model = combineShareholderData(await Promise.allSettled(requests));
    // Nothing found without any failure isn't an error; such a model goes on and counts as empty
    // through hasData.
    if (!model.hasData && model.partialFailure) throw new Error('SHAREHOLDER_DATA_MISSING');
    return model;
  },
  { minutes: 5, keeps: ({ partialFailure }) => !partialFailure },
);

/**
 * The value is in per cent already and isn't multiplied: 12.346 becomes 12.35%, and 12.3 stays
 * 12.3%.
 */
const percentText = (value: number | undefined) =>
  value === undefined ? NO_VALUE : `${value.toLocaleString(getAppLanguage(), { maximumFractionDigits: 2 })}%`;

/** Who holds a mainland share: how many, and which institutions. */
export function ShareholdersSection({ zoltCode }: Pick<SectionProps, 'zoltCode'>) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  const isEligible = isAShareCode(zoltCode);
  const state = useCard(models, isEligible ? [zoltCode] : null, ({ hasData }) => !hasData);
  // Has to stay below the hooks, which React must meet in the same order on each render even if
  // the code changes.
  if (!isEligible) return null;
  const named = (word: string) => t(`assetsStockDetailShareholder${word}`);
  // Without data each of these is undefined or an empty list, so the parts below leave themselves
  // out with no check of the state.
  const { overview, composition, institutionRows = [], partialFailure } = state.data ?? {};
  // Shared by the dialog's own closing and its button, so both leave isOpen false.
  const close = () => setIsOpen(false);
  return (
    <DataCard title={named('Title')} state={state} texts={TEXTS} hideWhenEmpty>
      {partialFailure && <PartialNote text={named('PartialError')} onRetry={state.retry} />}
      {overview && (
        <FigureGrid
          columns={3}
          figures={[
            { label: named('Count'), value: formatHolderCount(overview.holderCount, getAppLanguage()) },
            {
              label: named('Average'),
              value: formatAverageHolding(overview.averageHolding, getAppLanguage()),
            },
            { label: named('Top10'), value: percentText(overview.top10Ratio) },
          ]}
        />
      )}
      {institutionRows.length > 0 && (
        <>
          {composition && (
            <button
              type="button"
              className="shareholders__composition"
              aria-label={named('Composition')}
              onClick={() => setIsOpen(true)}
            >
              {named('InstitutionTotalValue')}
              <b>{percentText(composition.total)}</b>
              <i aria-hidden="true">?</i>
            </button>
          )}
          <InstitutionHoldingChart rows={institutionRows} />
        </>
      )}
      {composition && (
        <CenterDialog
          popupClassName="shareholders__popup"
          className="shareholders__dialog"
          label={named('Composition')}
          visible={isOpen}
          onClose={close}
          closesBeside
        >
          <h2>{named('DialogTitle')}</h2>
          <dl>
            {INSTITUTIONS.map((institution) => (
              <div key={institution}>
                <dt>{named(ROWS[institution])}</dt>
                <dd>{figureText(composition[institution], '%')}</dd>
              </div>
            ))}
          </dl>
          <Button onClick={close}>{named('GotIt')}</Button>
        </CenterDialog>
      )}
    </DataCard>
  );
}
