/** What the dialog shows of a binding; what isn't named is false or empty. */
export interface BindView {
  step?: string;
  failedStep?: string;
  bindUrl?: string;
  isLoading?: boolean;
  isDisconnected?: boolean;
  isBound?: boolean;
  /** It was bound before the dialog opened. */
  canRebind?: boolean;
  showStartBinding?: boolean;
}
