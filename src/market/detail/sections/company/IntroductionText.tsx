/*
 * Shows a text cut to a few lines and becomes a button only when something is really cut off,
 * which it finds by measuring the drawn element.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import './CompanyIntroductionCard.css';

/** A few lines of a long text; a tap shows all of it. */
export function IntroductionText({ text }: { text: string }) {
  const { t } = useTranslation();
  const place = useRef<HTMLSpanElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [isCut, setIsCut] = useState(false);
  useLayoutEffect(() => {
    // Nothing is measured while open: the full text would no longer count as cut, and the button
    // to close it would vanish.
    if (isOpen) return undefined;
    const measure = () => {
      // Read from the ref each time, since the span is mounted anew when the button comes to wrap
      // it.
      const { scrollHeight = 0, clientHeight = 0 } = place.current ?? {};
      // Both heights are whole, rounded numbers, so a difference of one pixel doesn't count.
      setIsCut(scrollHeight > clientHeight + 1);
    };
    measure();
    window.addEventListener('resize', measure);
    return () => window.removeEventListener('resize', measure);
  }, [isOpen, text]);

  const words = (
    <span ref={place} className={`company-introduction__text${isOpen ? ' is-open' : ''}`}>
      {text}
    </span>
  );
  if (!isCut) return words;
  return (
    <button
      type="button"
      className="company-introduction__more"
      aria-expanded={isOpen}
      onClick={() => setIsOpen(!isOpen)}
    >
      {words}
      <span className="company-introduction__turn">
        {t(isOpen ? 'assetsStockCompanyIntroductionCollapse' : 'assetsStockCompanyIntroductionExpand')}
      </span>
    </button>
  );
}
