/*
 * Checks the two guards on messages between windows: parseScreenMessage lets through only
 * well-formed messages with known fields, and ScreenSendGuard stops a window from echoing what it
 * has just received.
 */
import { describe, expect, test } from 'vitest';
import { parseScreenMessage, type ScreenMessage, ScreenSendGuard } from './screen-message.ts';

/**
 * Complete messages that the rejected cases below spoil one field at a time.
 */
const sound = { kind: 'sound', team: 'UGO', week: 1, phoneme_id: 's' };
const story = { kind: 'story', story_id: 'S1', stage: 'VIEW', page: 0, anchors: [] };

describe('messages between windows', () => {
  test.each([sound, story, { kind: 'timeline', class_session_id: 'C1' }])(
    'a whole message passes: %o',
    message => {
      expect(parseScreenMessage(message)).toEqual(message);
    },
  );

  test('fields that do not belong to a message are left behind', () => {
    const message = { kind: 'hello', screen: 'lesson', extra: 1 };
    expect(parseScreenMessage(message)).toEqual({ kind: 'hello', screen: 'lesson' });
  });

  // The kind “constructor” is a name that every plain object inherits, so looking up a kind must
  // not find inherited properties.
  test.each([
    null,
    'hello',
    7,
    [],
    [{ kind: 'hello', screen: 'lesson' }],
    { kind: 'constructor' },
    { kind: 'hello', screen: 'home' },
    { kind: 'timeline', class_session_id: '' },
    { ...sound, week: 0 },
    { ...sound, week: 1.5 },
    { ...sound, week: '1' },
    { ...story, anchors: ['PLURAL'] },
    { ...story, page: -1 },
    { ...story, story_id: '' },
    { kind: 'elkonin', team: 'UGO', week: 1, state: {} },
  ])('anything else is dropped: %o', message => {
    expect(parseScreenMessage(message)).toBeNull();
  });
});

test('a window does not send back what it has just received', () => {
  const guard = new ScreenSendGuard();
  const received = parseScreenMessage(story) as ScreenMessage;
  guard.receive(received);
  // The same content as a new object with its keys in another order, so neither identity nor key
  // order may decide.
  const same = { anchors: [], page: 0, stage: 'VIEW', story_id: 'S1', kind: 'story' } as const;
  expect(guard.shouldSend(same)).toBe(false);
  // The second argument forces sending even though nothing has changed.
  expect(guard.shouldSend(same, true)).toBe(true);
  // One changed field makes it a new message that has to go out.
  expect(guard.shouldSend({ ...same, page: 1 })).toBe(true);
});
