/*
 * Runs the log field builder on four gateway pairs: one name comes out where they agree or only
 * one is set, both where they differ.
 */
import { expect, it } from 'vitest';
import { wsEndpointLogFields } from './endpointLogFields';

it.each([
  ['', undefined, 0, { wsEndpoint: undefined }],
  ['ws://a', undefined, 0, { wsEndpoint: 'ws://a' }],
  ['ws://a', 'ws://a', 0, { wsEndpoint: 'ws://a' }],
  [
    'ws://a',
    'ws://b',
    2,
    {
      wsEndpoint: 'ws://b',
      configuredWsEndpoint: 'ws://a',
      connectedWsEndpoint: 'ws://b',
      backupWsEndpointCount: 2,
    },
  ],
])(
  'names the gateways %s and %s',
  (configuredWsEndpoint, connectedWsEndpoint, backupWsEndpointCount, fields) => {
    // toEqual ignores undefined properties, so the first row would also pass without the
    // wsEndpoint key.
    expect(wsEndpointLogFields({ configuredWsEndpoint, connectedWsEndpoint, backupWsEndpointCount })).toEqual(
      fields,
    );
  },
);
