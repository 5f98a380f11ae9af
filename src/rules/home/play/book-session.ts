/*
 * Wraps last week's book as a session with a single STORY gate, taking the lesson and steps from
 * the book and the pack, track, week and goal from the current plan.
 */
import type { HomeBook } from '../home-book.ts';
import { type HomeSession, PROMPTS } from '../home-session.ts';
import type { PracticePayload } from '../home-step.ts';

/**
 * Names both the session and its only gate.
 */
const TITLE = 'Last week’s book';

/** Last week's book as a session of one gate. */
export function bookSession(book: HomeBook, plan: PracticePayload): HomeSession {
  return {
    pack: plan.pack,
    pack_title: TITLE,
    track: plan.track,
    lesson: book.lesson,
    week: plan.week,
    goal_min: plan.minutes,
    gates: [
      {
        gate: 'STORY',
        label: TITLE,
        minutes: 5,
        source: 'MINI_BOOK_PAGE',
        title: book.title,
        prompt: PROMPTS.MINI_BOOK_PAGE,
        steps: book.steps,
      },
    ],
    tip: { en: '', ig: '' },
  };
}
