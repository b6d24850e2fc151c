import { LineIcon } from '~/ui/icons/LineIcon';
import './AgentIcon.css';

/** A rising line, a scale and a hand that shakes another one: what the kinds of agents are about. */
const paths: Partial<Record<string, string>> = {
  501: 'M3 17l6-6 4 4 8-9M15 6h6v6',
  502: 'M12 4v16M7 20h10M5 8h14M5 8l-3 6h6zM19 8l-3 6h6z',
  503: 'M12 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8zM4 21a8 8 0 0 1 16 0M16 15l2 2 4-4',
};
const usual = 'M5 8h14v11H5zM12 8V4M9 13h.01M15 13h.01M2 12v3M22 12v3';

/** The sign of a kind of agents. */
export const AgentIcon = ({ businessCode, size = 46 }: { businessCode: unknown; size?: number }) => (
  <span className="orvex-agent-icon" style={{ width: size, height: size }}>
    <LineIcon path={paths[String(businessCode)] ?? usual} size={size * 0.55} />
  </span>
);
