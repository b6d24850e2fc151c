/** The agent's introduction, as its first answer. */
export function WelcomeBanner() {
  return <div className="welcome-banner" />;
}
