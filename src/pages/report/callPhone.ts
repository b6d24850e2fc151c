/** What the phone offers to this page. Which functions there are differs by system and version. */
interface Phone {
  shell_Req: [command: string];
  shellreq: [command: string];
  /** Answered later, through `setQelmRelatedData`. */
  getQelmRelatedData: [page: number, size: number, reportId: string, language?: string];
}

/** Does nothing where the phone lacks the function. */
export function callPhone<Name extends keyof Phone>(name: Name, ...args: Phone[Name]): void {
  const { zlobject } = window as { zlobject?: Partial<Record<Name, (...args: Phone[Name]) => void>> };
  zlobject?.[name]?.(...args);
}
