import { answered, fieldsOf, refused, tokenOf } from '../../meetings/withMeetingToken';
import type { Service } from '../../service';

/** Where a session is exchanged for the token that all other calls of the meeting service carry. */
export const service: Service = {
  routes: {
    'POST /RTCWeb/user/loginByMcpSession': (call) => {
      const { loginDevice, deviceTypeId } = fieldsOf(call);
      if (!call.user) return refused(500, 'visa 1003-207: 无效 sessionId');
      if (loginDevice !== 'mcp' || deviceTypeId !== 6) return refused(400, '登录参数错误');
      return answered({ authToken: tokenOf(call) });
    },
  },
};
