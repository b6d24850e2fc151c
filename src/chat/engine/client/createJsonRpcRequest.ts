import type { JsonRpcRequest } from '../protocol/StreamEvent';

/** A UUID of version 4; the page may run where `crypto.randomUUID` is missing. */
export const randomRequestId = (): string =>
  'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor(Math.random() * 16);
    return (place === 'x' ? digit : (digit % 4) + 8).toString(16);
  });

export const createJsonRpcRequest = <Params>(
  method: string,
  params: Params,
  id: string = randomRequestId(),
): JsonRpcRequest<Params> & { id: string } => ({ jsonrpc: '2.0', method, params, id });
