import './DetailHeader.css';
import { useSecurityQuote } from './useSecurityQuote';

/** Below the title: whether the security trades, and when it was last heard of. */
export function DetailHeader({ zoltCode }: { zoltCode: string }) {
  const { code, statusText, quoteTimeText } = useSecurityQuote((quote) => ({
    code: quote.code,
    statusText: quote.statusText,
    quoteTimeText: quote.quoteTimeText,
  }));
  return (
    <p className="detail-header">
      <span>{code ?? zoltCode}</span>
      {statusText && <span>{statusText}</span>}
      {quoteTimeText && <span className="detail-header__time">{quoteTimeText}</span>}
    </p>
  );
}
