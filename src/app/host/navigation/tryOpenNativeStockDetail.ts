import { openStockDetail } from '../hostBridge';

interface SecurityPage {
  code: string;
  /** The list that the security stands in, for the host to page through, and its place there. */
  codes?: readonly string[];
  index?: number;
}

/** Hosts with a security page of their own show that one; false means the application shows its own. */
export const tryOpenNativeStockDetail = ({ code, codes, index }: SecurityPage): boolean =>
  codes?.length ? openStockDetail(codes, index) : openStockDetail(code);
