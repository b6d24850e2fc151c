/*
 * Serves research reports to the phone: the ids of one security's reports, a single report with
 * its html, and a page of the others that go with it. Both routes that take an id look it up
 * through the same helper and answer 404 when it finds nothing.
 */
import { findReport, reportsOn, type ResearchReport } from '../../market/researchReports';
import { findSecurity } from '../../market/securities';
import { Reply, type Call, type Service } from '../../service';

/**
 * The number is an index into a report's pairs of texts: "en" takes the second, anything else or
 * nothing the first.
 */
const languageOf = ({ query }: Call): 0 | 1 => (query.get('lang') === 'en' ? 1 : 0);

const found = ({ params }: Call) => findReport(params.id);
const missing = ({ params }: Call) => new Reply(404, { message: `There is no report ${params.id}.` });

/**
 * The date's first twelve characters are split up: 202510301530 becomes 2025-10-30 15:30. A
 * shorter date matches nothing and stays as it is.
 */
const row = (
  { id, title, date, category, researchers, medals, broker }: ResearchReport,
  language: 0 | 1,
) => ({
  id,
  title: title[language],
  date: date.replace(/(....)(..)(..)(..)(..)/, '$1-$2-$3 $4:$5'),
  className: category[language],
  researcherName: researchers[language],
  goldMedalList: medals,
  sitename: broker[language],
});

/** Where the phone gets the reports that it shows in a page of their own. */
export const service: Service = {
  routes: {
    /** For whoever only wants to see one. */
    'GET /local/host/reports': () => {
      // If the security isn't found, the answer is an empty list, not an error.
      const security = findSecurity('600519.SH');
      return security ? reportsOn(security).map(({ id }) => id) : [];
    },
    'GET /local/host/reports/:id': (call) => {
      const report = found(call)?.report;
      return report
        ? { id: report.id, reads: report.reads, html: report.html[languageOf(call)] }
        : missing(call);
    },
    'GET /local/host/reports/:id/related': (call) => {
      // A missing parameter becomes 0 and a word NaN; the check below is a negated comparison
      // because NaN has to fail it too. Page 2 of size 10 is then the others at 10 to 19.
      const [page, size] = ['page', 'size'].map((name) => Number(call.query.get(name)));
      if (!(page >= 1 && size >= 1)) return new Reply(400, { message: 'page and size are needed' });
      const others = found(call)?.others;
      return others
        ? others.slice((page - 1) * size, page * size).map((report) => row(report, languageOf(call)))
        : missing(call);
    },
  },
};
