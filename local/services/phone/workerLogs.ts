/*
 * Takes batches of log records and answers with their number, keeping nothing. The token is
 * checked first, then the head of the batch, then its records.
 */
import { Reply, type Service } from '../../service';

const TOKEN = 'local-log';

/**
 * Object() makes null or a bare number an object without these fields, so such a record fails the
 * check and doesn't throw.
 */
const isRecord = (value: unknown) => {
  const { time, scope, level, message } = Object(value) as Record<string, unknown>;
  return typeof time === 'number' && [scope, level, message].every((text) => typeof text === 'string');
};

/** Where the market-data workers send their log. */
export const service: Service = {
  routes: {
    'POST /wdc/logs': ({ headers, body }) => {
      if (headers['x-wdc-log-token'] !== TOKEN) return new Reply(401, { message: 'The token is wrong.' });
      const { schemaVersion, runtime, app, records } = Object(body) as Record<string, unknown>;
      if (schemaVersion !== 1 || typeof runtime !== 'string' || typeof app !== 'string')
        return new Reply(400, { message: 'This is no log batch.' });
      // One bad record refuses the whole batch. The length needs a test of its own because every()
      // is true of an empty list.
      if (!Array.isArray(records) || records.length === 0 || !records.every(isRecord))
        return new Reply(400, { message: 'A batch has records.' });
      return { taken: records.length };
    },
  },
};
