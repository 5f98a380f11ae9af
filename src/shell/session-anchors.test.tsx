/*
 * Checks the session anchors against a real change of stored sessions: one that ended two days ago
 * and one due tomorrow. Before each test a teacher signs in, both are stored and the anchors are
 * read, so the tests start from 'last' and 'coming'.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { getStore } from '../store/store.ts';
import { aSession } from '../testing/club/club.ts';
import { inDays } from '../testing/days.ts';
import { signInAs } from '../testing/sign-in.ts';
import { sessionAnchors } from './session-anchors.ts';
import { postScreenMessage } from './windows/screen-channel.ts';

const last = aSession({ class_session_id: 'last', session_date: inDays(-2), ended_at: 'x' });
const coming = aSession({ class_session_id: 'coming', session_date: inDays(1) });

beforeEach(async () => {
  await signInAs('TEACHER');
  await getStore().classSessions.putMany([last, coming]);
  await sessionAnchors.refresh('club-1');
});

test('the last and the coming session are at hand, and gone at once when nobody is signed in', async () => {
  expect(sessionAnchors.anchors).toEqual({ current: 'last', next: 'coming' });
  // Not awaited, so this read is still under way when the next refresh clears the anchors; its
  // late answer must be dropped.
  const slow = sessionAnchors.refresh('club-1');
  void sessionAnchors.refresh(null);
  expect(sessionAnchors.anchors).toEqual({ current: null, next: null });
  await slow;
  expect(sessionAnchors.anchors).toEqual({ current: null, next: null });
});

test('the sessions are read again only after a change', async () => {
  const query = vi.spyOn(getStore().classSessions, 'query');
  onTestFinished(() => query.mockRestore());
  await sessionAnchors.reload();
  // The change count is the one noted at the last refresh, so the sessions in memory are used.
  expect(query).not.toHaveBeenCalled();
  expect(sessionAnchors.nextId).toBe('coming');
  await getStore().classSessions.put({ ...coming, ended_at: 'x' });
  await sessionAnchors.reload();
  expect(sessionAnchors.nextId).toBeNull();
});

test('when a running class moves on, its own record is read again', async () => {
  await getStore().classSessions.put({ ...coming, session_name: 'Party' });
  await getStore().classSessions.put(
    aSession({ class_session_id: 'new', session_date: inDays(0) }),
  );
  postScreenMessage({ kind: 'timeline', class_session_id: 'coming' });
  await expect.poll(() => sessionAnchors.next?.session_name).toBe('Party');
  // 'new' is already stored, but the message named a known session, so only that record was read.
  expect(sessionAnchors.id).toBe('last');
  // 'new' is not among the sessions read so far, which leads to a full reload.
  postScreenMessage({ kind: 'timeline', class_session_id: 'new' });
  await expect.poll(() => sessionAnchors.id).toBe('new');
});
