import { colleagues } from '../services/chat/experts';
import { LEADER } from './workBook';

const leader = {
  id: LEADER,
  code: LEADER,
  name: 'Zolt Orvex',
  display_name: 'Zolt Orvex',
  description: '拆解任务、安排成员并汇总结果。',
  icon: '',
  orchestrator: true,
};

/** Everybody who can be a member; the first one leads every team. */
export const everybody = [leader, ...colleagues];

export const personOf = (code: string) => everybody.find((one) => one.code === code) ?? leader;
