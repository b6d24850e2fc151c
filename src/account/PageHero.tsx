import './PageHero.css';

/** What a screen offers, above everything else on it. */
export const PageHero = ({ title, text }: { title: string; text: string }) => (
  <header className="page-hero">
    <h1>{title}</h1>
    <p>{text}</p>
  </header>
);
