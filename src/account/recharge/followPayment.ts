import { textOf } from '~/app/base/records/read';
import { getOrderPayStatus } from '../service/commerceApi';

export type PaymentStage = 'waiting' | 'processing' | 'success' | 'failed' | 'timeout';

const ASK_EVERY_MS = 2000;
const PENDING = ['PENDING', 'PROCESSING'];
const OVER = ['REFUND', 'INVALID', 'FAILED', 'CLOSED', 'CANCELLED'];

interface Payment {
  orderNo: string;
  limitMs: number;
  tell: (stage: PaymentStage) => void;
}

/** Asks how an order's payment stands until there is an outcome. Returns its end. */
export function followPayment({ orderNo, limitMs, tell }: Payment): () => void {
  let stage: PaymentStage = 'waiting';
  let isLeft = false;

  function reach(next: PaymentStage): void {
    if (isLeft || stage === next) return;
    stage = next;
    if (next !== 'processing') stop();
    tell(next);
  }

  async function ask(): Promise<void> {
    const reply = await getOrderPayStatus(orderNo).catch(() => undefined);
    if (!reply) return;
    // Of what is still on its way after an outcome only the payment itself counts.
    if (reply.paid === true) return reach('success');
    if (stage !== 'waiting' && stage !== 'processing') return;
    const status = textOf(reply.localStatus) || textOf(reply.status);
    if (PENDING.includes(status)) reach('processing');
    if (OVER.includes(status)) reach('failed');
  }

  const asking = setInterval(() => void ask(), ASK_EVERY_MS);
  const limit = setTimeout(() => reach('timeout'), limitMs);
  function stop(): void {
    clearInterval(asking);
    clearTimeout(limit);
  }
  void ask();
  return () => {
    isLeft = true;
    stop();
  };
}
