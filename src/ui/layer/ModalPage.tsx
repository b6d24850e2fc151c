import type { ComponentProps } from 'react';
import './ModalPage.css';

/** Covers the whole screen until it is dealt with. Takes what `useModal` gives; its class tells its layer. */
export const ModalPage = ({ className, ...section }: ComponentProps<'section'>) => (
  <section {...section} className={`orvex-modal-page ${className}`} />
);
