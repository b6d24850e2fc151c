import { recordOf } from '~/app/base/records/read';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { asText } from '../../records/rowValues';

const PROBE_LIMIT_MS = 5000;

/** The region whose host is the first to answer, in whatever way: a refusal travels as fast as a greeting. */
export async function raceRegions(regions: readonly unknown[]): Promise<string> {
  const probes = regions.map(async (entry) => {
    const { region, domain } = recordOf(entry);
    const options = { method: 'HEAD', mode: 'no-cors', credentials: 'omit' } as const;
    await withTimeLimit(
      (signal) => fetch(`https://${asText(domain)}`, { ...options, signal }),
      PROBE_LIMIT_MS,
    ).catch(() => undefined);
    return asText(region);
  });
  return Promise.race(probes);
}
