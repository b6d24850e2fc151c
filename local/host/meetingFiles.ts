/** Files that sheets of meetings hand over in pieces; the page underneath reads them under an address of the phone's. */
const ADDRESS = 'orvexapp://localhost/__meeting_recording_file__/';

export interface FileCall {
  method?: string;
  payload?: {
    transferId?: string;
    name?: string;
    type?: string;
    size?: number;
    index?: number;
    base64?: string;
  };
}

interface Transfer {
  name: string;
  type: string;
  size: number;
  pieces: Blob[];
}

const transfers = new Map<string, Transfer>();
const files = new Map<string, Blob>();

/** Fails for pieces out of order or too few of them. The last call hands back where the whole file lies. */
export function collectFile({ method, payload = {} }: FileCall) {
  const { transferId = '', name = '', type = '', size = 0, index, base64 = '' } = payload;
  if (method === 'file-begin') {
    transfers.set(transferId, { name, type, size, pieces: [] });
    return undefined;
  }
  const transfer = transfers.get(transferId);
  if (method === 'file-abort') {
    transfers.delete(transferId);
    return undefined;
  }
  if (!transfer) throw new Error('没有这个文件');
  if (method === 'file-chunk') {
    if (index !== transfer.pieces.length) throw new Error('文件分块顺序有误');
    const bytes = Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0));
    transfer.pieces.push(new Blob([bytes]));
    return undefined;
  }
  transfers.delete(transferId);
  const file = new Blob(transfer.pieces, { type: transfer.type });
  if (file.size !== transfer.size) throw new Error('文件不完整');
  const url = ADDRESS + transferId;
  files.set(url, file);
  return { url, name: transfer.name, type: transfer.type, size: transfer.size };
}

/** No browser knows such addresses. */
export const readCollected =
  (fetchOthers: typeof fetch): typeof fetch =>
  async (input, init) => {
    const address = input instanceof Request ? input.url : String(input);
    if (!address.startsWith(ADDRESS)) return fetchOthers(input, init);
    const file = files.get(address);
    return file ? new Response(file) : new Response(null, { status: 404 });
  };
