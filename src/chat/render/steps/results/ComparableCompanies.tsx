/*
 * Turns the result of a company search into a card with the target on top and the others listed
 * below it. The raw result is unwrapped into a list of records, again only when the result
 * changes, and each record's `target` field then decides where it is drawn. An empty list gives a
 * short notice in place of the card.
 */
import { useMemo } from 'react';
import { isRecord, recordOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { readJson, stringOf } from '../readJson';
import './ComparableCompanies.css';

/** Of the record itself, of its JSON text, or of the JSON text that it wraps. */
function readCompanies(result: unknown): Record<string, unknown>[] {
  const read = recordOf(readJson(result));
  // A truthy `mcp_tool_data` counts as one more layer, and `data` is then taken from inside it:
  // {"mcp_tool_data":"{\"data\":[…]}"} gives the same list as {"data":[…]}.
  const { data } = read.mcp_tool_data ? recordOf(readJson(read.mcp_tool_data)) : read;
  return Array.isArray(data) ? data.filter(isRecord) : [];
}

const CompanyInfo = ({ company }: { company: Record<string, unknown> }) => (
  <div className="company-info">
    <span className="company-name">{stringOf(company.zoltName)}</span>
    <span className="company-code">{stringOf(company.zoltCode)}</span>
  </div>
);

/** The company that a search started from, above those that are like it. */
export function ComparableCompanies({ result }: { result?: unknown }) {
  const companies = useMemo(() => readCompanies(result), [result]);
  if (companies.length === 0) return <div className="comparable-companies-empty">{translate('no_data')}</div>;
  // Without a target the header stays empty and the list holds all companies. The list leaves out
  // records with a truthy `target`, so that this one isn't drawn twice.
  const target = companies.find((company) => company.target);
  return (
    <div className="ComparableCompanies">
      <div className="comparable-companies-header">
        {target && (
          <div className="target-company-item">
            <CompanyInfo company={target} />
            <span className="company-label">{translate('target_company')}</span>
          </div>
        )}
      </div>
      <div className="divider" />
      <div className="header-title">{translate('comparable_companies_title')}</div>
      <div className="comparable-companies-list">
        {companies.map(
          (company, index) =>
            !company.target && (
              <div key={`${index}-${stringOf(company.zoltCode)}`} className="company-item">
                <CompanyInfo company={company} />
              </div>
            ),
        )}
      </div>
    </div>
  );
}
