import { LoadState } from '../load/LoadState';
import { useLoad } from '../load/useLoad';
import './QrCode.css';
import { QR_RIM, qrDrawing } from './qrDrawing';

interface QrCodeProps {
  text: string;
  /** Says what it leads to. */
  label: string;
  /** Pixels. */
  size?: number;
}

/** A text as a code for cameras. */
export function QrCode({ text, label, size = 160 }: QrCodeProps) {
  const code = useLoad(text, () => qrDrawing(text), { isOnce: true });
  if (!code.data) {
    return (
      <div className="qr-code" style={{ width: size, height: size }}>
        <LoadState of={code} isLine />
      </div>
    );
  }
  const side = code.data.size + 2 * QR_RIM;
  return (
    <svg
      className="qr-code"
      role="img"
      aria-label={label}
      width={size}
      height={size}
      viewBox={`${-QR_RIM} ${-QR_RIM} ${side} ${side}`}
      shapeRendering="crispEdges"
    >
      <path d={code.data.runs.map(({ x, y, length }) => `M${x} ${y}h${length}v1h${-length}z`).join('')} />
    </svg>
  );
}
