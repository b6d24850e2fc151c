import { StatusPanel } from '~/ui/StatusPanel';
import { cloudErrorText } from '../store/cloudErrorText';

interface LibraryFailureProps {
  error: unknown;
  onRetry?: () => void;
  /** For what lies over a screen and has no other way out yet. */
  onClose?: () => void;
}

/** What went wrong in the library, and the way on. Its texts are Chinese in every language. */
export const LibraryFailure = ({ error, onRetry, onClose }: LibraryFailureProps) => (
  <StatusPanel
    role="alert"
    title={cloudErrorText(error)}
    actions={[
      ...(onRetry ? [{ label: '重试', onClick: onRetry, primary: true }] : []),
      ...(onClose ? [{ label: '关闭预览', onClick: onClose }] : []),
    ]}
  />
);
