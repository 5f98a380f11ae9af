/*
 * Checks that a phone which gets only the roster bundle names the same next story as the laptop
 * that holds all the sessions. Each test describes the past as a row of weeks, which `heldWeeks`
 * turns into sessions with real lesson plans. `nextStories` then asks for the story of the
 * following week twice, once from the full history and once from the sessions in the bundle. One
 * test pins which sessions travel, the other compares both answers over many seeded histories.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../../base/seeded-random.ts';
import { aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aState, SENT } from '../../../testing/sync/states.ts';
import { planClasses } from '../../club/classes/band-rows.ts';
import { storyOfSession, withSessionLessons } from '../../club/classes/session-lessons.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import { buildRosterBundle } from './build-bundles.ts';

const { config } = aClub();
const teams = ['red', 'blue'].map(team_id => aClass({ team_id }));
const classes = planClasses(teams);

/** What became of a Saturday's picture book; `null` where the club didn't meet. */
type Week = Partial<PlanBlock> | 'ONLY_CHECKED_IN' | null;
const USUAL: Week = {};
const HIDDEN: Week = { enabled: false };
const OWN_BOOK: Week = { content: { book: { src: 'LIBRARY', story_id: 'hen' } } };

/**
 * Builds the history from the oldest week to the newest. The order matters, because the lessons of
 * each plan are worked out from the sessions pushed before it.
 */
function heldWeeks(weeks: readonly Week[]): ClassSession[] {
  const sessions: ClassSession[] = [];
  for (const [i, change] of weeks.entries()) {
    // A skipped week leaves no session but still uses up its number, since numbers and dates come
    // from the index.
    if (!change) continue;
    if (change === 'ONLY_CHECKED_IN') {
      // Children were marked present, but the session gets neither an end time nor a plan.
      sessions.push(sessionOfWeek(i + 1, { ada: 'P' }));
      continue;
    }
    const ended_at = `${saturdayOf(i + 1)}T12:00:00.000Z`;
    const session = sessionOfWeek(i + 1, { ada: 'P' }, { ended_at });
    const preset = planFromPreset('club_standard_120', null);
    // The change is laid over the storytelling block only; an empty change leaves the preset's
    // block as it is.
    const blocks = preset.blocks.map(block =>
      block.block_type === 'storytelling' ? { ...block, ...change } : block,
    );
    const plan = { ...preset, blocks };
    const club_plan = withSessionLessons(plan, { config, sessions }, classes, session);
    sessions.push({ ...session, club_plan });
  }
  return sessions;
}

/** The story of the week after on the laptop and on a phone that joined that morning. */
function nextStories(weeks: readonly Week[]) {
  const class_sessions = heldWeeks(weeks);
  const next = sessionOfWeek(weeks.length + 1);
  // The bundle is made on the morning of the next session, so the day to tell the story for is
  // also the day of the bundle.
  const created_at = `${next.session_date}T07:00:00.000Z`;
  const { class_sessions: listed = [] } = buildRosterBundle(aState({ teams, class_sessions }), {
    ...SENT,
    created_at,
  });
  // Config, classes and session are the same for both devices, so a different answer can only come
  // from the list of sessions.
  const storyOf = (sessions: readonly ClassSession[]) =>
    storyOfSession({ config, sessions }, classes, next);
  return { laptop: storyOf(class_sessions), phone: storyOf(listed), listed };
}

test('a phone that joins has the day of the last story, and none of those between', () => {
  const weeks = [USUAL, USUAL, USUAL, OWN_BOOK, HIDDEN, OWN_BOOK];
  const { laptop, phone, listed } = nextStories(weeks);
  // Three usual weeks bring the course to `L04`; the own books and the hidden block after them
  // don't move it on.
  expect([laptop.lesson, phone.lesson]).toEqual(['L04', 'L04']);
  // Week 3 had the last story of the course. Weeks 4 and 5 change nothing about the next one and
  // stay out.
  expect(listed.map(({ week_number }) => week_number)).toEqual([3, 6]);
});

test('a phone that joins tells the same next story as the laptop, whatever was read before', () => {
  for (let seed = 1; seed <= 60; seed += 1) {
    const random = seededRandom(seed);
    const someWeek = (): Week => {
      const story = LESSON_IDS[Math.floor(random() * LESSON_IDS.length)]!;
      // With these five there are nine entries to draw from: a usual week has four chances in
      // nine, and a week with a chosen story, without a meeting, with only a check-in, with a
      // hidden block or with an own book has one each.
      const told = [{ content: { story } }, USUAL, USUAL, USUAL, USUAL];
      const weeks = [null, 'ONLY_CHECKED_IN' as const, HIDDEN, OWN_BOOK, ...told];
      return weeks[Math.floor(random() * weeks.length)] ?? null;
    };
    // Gives 3 to 22 weeks.
    const weeks = Array.from({ length: 3 + Math.floor(random() * 20) }, someWeek);
    const { laptop, phone } = nextStories(weeks);
    // The seed in the message lets a failing history be built again.
    expect(phone, `seed ${seed}`).toEqual(laptop);
  }
});
