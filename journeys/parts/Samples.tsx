import type { ReactNode } from 'react';
import { getAppLanguage } from '~/i18n/appLanguage';

const isEnglish = getAppLanguage() === 'en-US';

/** Sample texts stand here and nowhere else, so they need no key. */
export const say = (chinese: string, english: string) => (isEnglish ? english : chinese);

interface SamplesProps {
  /** The part's name in the code. */
  of: string;
  /** Side by side, not one below the other. */
  inLine?: boolean;
  children: ReactNode;
}

/** One part in its states. */
export const Samples = ({ of, inLine = false, children }: SamplesProps) => (
  <section style={{ padding: '16px 16px 8px', borderBottom: '1px solid var(--orvex-line)' }}>
    <h3 style={{ margin: '0 0 12px', font: '500 12px monospace', color: 'var(--orvex-text-3)' }}>{of}</h3>
    <div style={inLine ? { display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: 12 } : undefined}>
      {children}
    </div>
  </section>
);
