const EVERY_MS = 5000;

interface Questions<Answer> {
  ask: () => Promise<Answer>;
  isOver: (answer: Answer) => boolean;
  /** Hears how it goes on. */
  tell: (answer: Answer) => void;
  isWanted: () => boolean;
  /** The service may be away for a while: a question without an answer is asked again. */
  isPatient?: boolean;
}

/** Asks, and some seconds after each answer again, until one says that it is over. Nothing once nobody wants to know. */
export async function askUntil<Answer>({
  ask,
  isOver,
  tell,
  isWanted,
  isPatient = false,
}: Questions<Answer>): Promise<Answer | undefined> {
  while (isWanted()) {
    try {
      const answer = await ask();
      if (!isWanted()) break;
      tell(answer);
      if (isOver(answer)) return answer;
    } catch (failure) {
      if (!isPatient) throw failure;
    }
    await new Promise((resolve) => {
      setTimeout(resolve, EVERY_MS);
    });
  }
  return undefined;
}
