import { resetUserRecords, userRecord } from '../../account/userRecords';
import { signedIn, type Call, type Service } from '../../service';

const MAX_NAME = 20;
/** Who works for the maker and sees its own skills. */
const INTERNAL_USER = '100417';

const done = (data: unknown = true) => ({ code: 0, success: true, message: 'success', data });
const refuse = (message: string) => ({ code: 1001, success: false, message, data: null });
const fieldsOf = ({ body }: Call) => Object(body) as Record<string, unknown>;
const has = (fields: object, name: string) => Object.hasOwn(fields, name);

/** What users show of themselves, and how the assistant treats them. */
export const service: Service = {
  routes: {
    'GET /api/v0/user/info': signedIn((_call, { userid, phone }) => {
      const { name, avatar, email } = userRecord(userid);
      return done({
        userId: userid,
        name,
        avatar,
        email,
        phone,
        isInternal: userid === INTERNAL_USER ? 1 : 0,
      });
    }),
    'POST /api/v0/user/info/update': signedIn((call, { userid }) => {
      const fields = fieldsOf(call);
      const { name, avatar } = fields;
      if (!has(fields, 'name') && !has(fields, 'avatar')) return refuse('没有要修改的内容');
      if (has(fields, 'name') && (typeof name !== 'string' || !name.trim())) return refuse('用户名不能为空');
      if (typeof name === 'string' && [...name].length > MAX_NAME) return refuse('用户名不能超过20个字符');
      if (has(fields, 'avatar') && (typeof avatar !== 'string' || !avatar)) return refuse('头像地址无效');
      Object.assign(userRecord(userid), {
        ...(has(fields, 'name') && { name }),
        ...(!!avatar && { avatar }),
      });
      return done();
    }),
    'GET /api/v0/user/setting': signedIn((_call, { userid }) => {
      const { memorySwitch, conversationMode } = userRecord(userid);
      return done({ memorySwitch, conversationMode });
    }),
    'POST /api/v0/user/setting/update': signedIn((call, { userid }) => {
      const { memorySwitch, conversationMode, ...others } = fieldsOf(call);
      const isWrong =
        Object.keys(others).length > 0 ||
        (memorySwitch === undefined && conversationMode === undefined) ||
        ![undefined, 0, 1].includes(memorySwitch as number | undefined) ||
        !['undefined', 'string'].includes(typeof conversationMode);
      if (isWrong) return refuse('设置无效');
      Object.assign(userRecord(userid), {
        ...(memorySwitch !== undefined && { memorySwitch }),
        ...(conversationMode !== undefined && { conversationMode }),
      });
      return done();
    }),
  },
  reset: resetUserRecords,
};
