import { translate } from '~/i18n/translate';
import { citedPassages } from '../sources/citationAddress';
import './CitationMarker.css';

const KINDS = ['kesh', 'news'] as const;

/** Stands behind a statement: one mark for the tables that it rests on, one for its other sources. */
export const CitationMarker = ({ address }: { address: string }) => (
  <div className="traceability-box">
    {KINDS.filter((kind) => citedPassages(address, kind).length > 0).map((kind) => (
      <span
        key={kind}
        className={`localhost-url-box localhost-url-box-${kind}`}
        data-mylink={address}
        role="button"
        tabIndex={0}
        aria-label={translate('RefSource')}
      >
        {' '}
        <a className={`localhost-url localhost-url-${kind}`} data-mylink={address} />{' '}
      </span>
    ))}
  </div>
);
