import { useState } from 'react';
import type { SampleQuestion } from '~/chat/experts/expertRecords';

const PAGE_SIZE = 3;

interface QuestionPager {
  /** Those of the present page. */
  visible: SampleQuestion[];
  canPage: boolean;
  /** After the last page comes the first one again. */
  nextPage: () => void;
}

/** An expert's questions, three at a time. It begins anew with another scope and with other questions. */
export function useQuestionPager(questions: readonly SampleQuestion[] = [], scope = ''): QuestionPager {
  const signature = JSON.stringify([scope, questions]);
  const [turned, setTurned] = useState({ signature, page: 0 });
  const pages = Math.max(1, Math.ceil(questions.length / PAGE_SIZE));
  const page = turned.signature === signature ? turned.page : 0;
  return {
    visible: questions.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE),
    canPage: pages > 1,
    nextPage: () => setTurned({ signature, page: (page + 1) % pages }),
  };
}
