import { recordsOf } from '~/app/base/records/read';
import { callService } from '~/app/net/callService';
import { forAccount } from '~/app/net/forAccount';
import type { ExpertConfig } from './expertRecords';

const configs = forAccount(
  () => (signal) =>
    callService<ExpertConfig[]>({
      signal,
      url: '/api/v0/sk/agent/configs',
      useGlobalController: false,
      read: (data) => recordsOf(data as ExpertConfig[] | null),
    }),
  { minutes: 1 },
);

/** The experts that the user may talk to; several screens ask at the same time. */
export const loadExpertConfigs = (): Promise<ExpertConfig[]> => configs.get();
