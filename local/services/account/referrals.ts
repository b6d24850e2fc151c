import { hasReferralCode, userRecord } from '../../account/userRecords';
import { signedIn, type Service } from '../../service';

const refuse = (code: number, message: string) => ({ code, success: false, message, data: null });

/** Who has invited whom. */
export const service: Service = {
  routes: {
    'GET /api/referral/link': signedIn(({ headers }, { userid }) => ({
      code: 0,
      success: true,
      message: 'success',
      data: `http://${headers.host}/Zolt.A2A.OrvexChat.App/?referralCode=${userRecord(userid).referralCode}`,
    })),
    'POST /api/referral/bind': signedIn(({ body }, { userid }) => {
      const { referralCode } = Object(body) as { referralCode?: unknown };
      const user = userRecord(userid);
      const code = String(referralCode ?? '').toUpperCase();
      if (code === user.referralCode) return refuse(2001, '不能使用自己的邀请码');
      if (!hasReferralCode(code)) return refuse(2002, '邀请码不存在');
      if (user.invitedBy) return refuse(2003, '已绑定过邀请码');
      user.invitedBy = code;
      return { code: 0, success: true, message: 'success', data: true };
    }),
  },
};
