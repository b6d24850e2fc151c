// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { castExpertVote, loadExpertVotes } from './expertVoteApi';

const vote = { agentId: 's1', voteCount: 3, isVoted: true };

function answerWith(reply: object): void {
  window.zlobject = {
    shellreq: (command) => (command.includes('getuserinfo') ? JSON.stringify({ loginname: 'ann' }) : 's1'),
  };
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(reply)));
}

it.each([
  ['the seat as asked for', { code: 0, data: vote }, true],
  ['the other state', { code: 0, data: { ...vote, isVoted: false } }, false],
  ['another seat', { code: 0, data: { ...vote, agentId: 's2' } }, false],
  ['a count that is none', { code: 0, data: { ...vote, voteCount: -1 } }, false],
  ['another sign of success', { code: 200, data: vote }, false],
  ['an error', { code: 0, error: 'closed', data: vote }, false],
])('takes a vote as cast when the service confirms %s', async (_name, reply, isCast) => {
  answerWith(reply);
  const outcome = castExpertVote('s1', true);
  await (isCast ? expect(outcome).resolves.toEqual(vote) : expect(outcome).rejects.toThrow());
});

it.each([
  ['no list', null],
  ['a seat twice', [vote, vote]],
  ['a record without its count', [{ agentId: 's1', isVoted: true }]],
])('refuses votes with %s', async (_name, data) => {
  answerWith({ code: 0, data });
  await expect(loadExpertVotes()).rejects.toThrow();
});
