import { userRecord } from '../../account/userRecords';
import { signedIn, type Call, type Service } from '../../service';

interface Mail {
  to: string;
  code: string;
  /** Who has asked for it. */
  userId: string;
  /** A code serves once, and only until the next one is sent. */
  isSpent: boolean;
}

let mails: Mail[] = [];

const done = { code: 0, success: true, message: 'success', data: true };
const refuse = (message: string) => ({ code: 1002, success: false, message, data: null });
const fieldsOf = ({ body }: Call) => Object(body) as { email?: unknown; verifyCode?: unknown };
const isAddress = (value: unknown): value is string =>
  typeof value === 'string' && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(value);

/** Addresses that users prove to be theirs. Nothing leaves the machine: GET /local/mails shows what was sent. */
export const service: Service = {
  routes: {
    'POST /api/v1/users/email/bind/send-code': signedIn((call, { userid }) => {
      const { email } = fieldsOf(call);
      if (!isAddress(email)) return refuse('邮箱地址无效');
      for (const mail of mails) if (mail.userId === userid) mail.isSpent = true;
      const code = String(100_000 + Math.floor(900_000 * Math.random()));
      mails.push({ to: email, code, userId: userid, isSpent: false });
      return done;
    }),
    'POST /api/v1/users/email/bind': signedIn((call, { userid }) => {
      const { email, verifyCode } = fieldsOf(call);
      const mail = mails.find(
        ({ to, code, userId, isSpent }) =>
          !isSpent && userId === userid && to === email && code === verifyCode,
      );
      if (!mail) return refuse('验证码错误或已失效');
      mail.isSpent = true;
      userRecord(userid).email = mail.to;
      return done;
    }),
    'GET /local/mails': () => mails.map(({ to, code, isSpent }) => ({ to, code, isSpent })),
  },
  reset: () => {
    mails = [];
  },
};
