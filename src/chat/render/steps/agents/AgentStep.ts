/** One step of a sub-agent. */
export interface AgentStep {
  id?: string;
  /** "tool-call"; anything else is a note. */
  type?: string;
  /** Of the tool. */
  name?: string;
  args?: unknown;
  argsDisplay?: string;
  result?: unknown;
  status?: string;
  /** ISO date and time, as is `endTime`. */
  startTime?: string;
  endTime?: string;
}
