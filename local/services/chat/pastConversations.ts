/*
 * Fills the phone user's history with a requested number of past conversations, favourites first.
 * Each gets a title from two fixed lists, then an answer from answerAhead, whose task id is filed
 * with the conversation.
 */
import { randomUUID } from 'node:crypto';
import { Reply, type Service } from '../../service';
import { readPhone } from '../../world';
import { answerAhead } from './agent';
import { filePastConversation } from './chatData';

const SECURITIES = ['贵州茅台', '宁德时代', '比亚迪', '招商银行', '中国平安', '五粮液', '美的集团'];
const QUESTIONS = ['现在的估值贵不贵？', '最近为什么涨跌？', '的基本面怎么样？', '的分红怎么样？'];
const MOST = 500;

/** A history to look through. */
export const service: Service = {
  routes: {
    'POST /local/conversations': async ({ body, headers }) => {
      const { favourites = 0, others = 0 } = Object(body) as { favourites?: number; others?: number };
      const count = favourites + others;
      // Negating the whole condition also refuses NaN and texts that are no numbers, since their
      // comparisons are false.
      if (!(favourites >= 0 && others >= 0 && count <= MOST))
        return new Reply(400, { message: `expects up to ${MOST} "favourites" and "others" in all` });
      const { userid } = readPhone().user;
      const file = async (_: unknown, place: number) => {
        const contextId = randomUUID();
        // 7 securities and 4 questions share no divisor, so 28 pairs pass before one repeats:
        // place 7 joins the first security with the fourth question.
        const title = SECURITIES[place % SECURITIES.length] + QUESTIONS[place % QUESTIONS.length];
        const taskId = await answerAhead(title, contextId, `http://${headers.host}`);
        filePastConversation({
          contextId,
          userId: userid,
          title: `${place + 1} ${title}`,
          favoriteFlag: place < favourites,
          taskIds: [taskId],
          minutesAgo: 60 * (place + 1),
        });
      };
      // The reply waits until every conversation is filed.
      await Promise.all(Array.from({ length: count }, file));
      return { count };
    },
  },
};
