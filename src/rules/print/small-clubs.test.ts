/*
 * Plays whole Saturdays of clubs with few classes or few adults and checks what the screen card,
 * the cues and the adults' tasks say in each part. `saturdayOf` builds the plan, starts its run
 * and reads every stop into plain texts, which the tests then match. Most tests set the show,
 * `SHOW`, against a usual lesson such as L09, so that a text is known to come from the show and
 * not from the size of the club. The last test starts from a preset plan instead.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../testing/club/club.ts';
import { aClubDay } from '../../testing/club/club-day.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { taskInPart } from '../club/run/part-tasks.ts';
import type { LessonRef } from '../course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../course/run/plan-run.ts';
import { lessonNumber } from '../model/lesson-ids.ts';
import type { Track } from '../model/tracks.ts';
import { clubViewOf, partsOfClubDay, viewsInPlace } from '../screen/club/club-day.ts';
import { clubPromptOf } from '../screen/club/club-notes.ts';
import { clubSlotOf } from '../screen/club/club-slot.ts';

const SHOW: LessonRef = { pack: 'SEASON_A', lesson: 'L12' };

/**
 * Part 0 of the result is the opening signal, parts 1 and 2 are the group rounds in the order of
 * `turns`, and part 3 is the game. `behind` gives single levels another lesson than the rest, in
 * both rounds.
 */
function saturdayOf(
  levels: readonly Track[],
  lesson: LessonRef,
  adults: 1 | 2,
  turns: readonly ('B1' | 'B2')[] = ['B1', 'B2'],
  behind: Partial<Record<Track, LessonRef>> = {},
) {
  // One class per level, with two children each, so a level left out of `levels` has neither class
  // nor children.
  const teams = levels.map(level => aClass({ team_id: `own-${level}`, level }));
  const students = levels.flatMap(level =>
    [1, 2].map(n => aChild({ student_id: `${level}${n}`, team_id: `own-${level}` })),
  );
  // The level on the left also serves as the block's id, which keeps the lessons of the two rounds
  // apart.
  const rounds = turns.map(left_group =>
    aBlock('station_split', { instance_id: left_group, content: { left_group } }),
  );
  const blocks = [aBlock('silent_signal'), ...rounds, aBlock('learning_game')];
  // Lessons are kept by block and class: for B1 in the first round the key is `B1@own-B1`.
  const ofRounds = rounds.flatMap(({ instance_id }) =>
    levels.map(level => [`${instance_id}@own-${level}`, behind[level] ?? lesson]),
  );
  // One adult is still a plan for two: the staff mode stays, and only the seats T2 and T3 are
  // empty. With two adults no seats are set in the plan.
  const club_plan = aPlan(blocks, {
    staff_mode: '2_ADULTS',
    lessons: { ...Object.fromEntries(ofRounds), 'learning_game-1': lesson },
    ...(adults === 1 && { adults: { T1: 'ada', T2: null, T3: null } }),
  });
  const teachers = [{ teacher_id: 'ada', display_name: 'Ada', seat: 'T1' as const }];
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-04-04T10:00:00.000Z', null);
  const day = aClubDay([], {
    session: { club_plan, timeline_run, week_number: lessonNumber(lesson.lesson) },
    records: { teams, students, teachers },
  });
  // The index of a stop is also used for its segment, so the plan must give one stop for each
  // segment, in the same order.
  const parts = day.run.stops.map((stop, i) => {
    const [own, ofA2] = (['T1', 'T2'] as const).map(seat =>
      taskInPart(partsOfClubDay(day), day.run.pacing.segments[i]!, seat),
    );
    const shown = clubViewOf(day, stop);
    const slot = clubSlotOf(day, shown, null);
    const cues = clubPromptOf(day, shown, null).lines.map(({ text }) => text);
    // A null card means that the slot shows something else, while an empty list is a card without
    // lines. The cues are joined into one text so that a pattern may span several of them.
    return { card: slot.kind === 'CARD' ? slot.card.lines : null, cues: cues.join(' '), own, ofA2 };
  });
  return parts;
}

/**
 * Ignores case, as the words may open a sentence or stand within one.
 */
const BOOKS = /little books .* read them to their families/i;

// Each row has the classes, the part, the lines of the card and a cue. With the usual turns B1 is
// on the left in part 1 and B2 in part 2, so a lone B1 class is free in part 2 and a lone B2 class
// in part 1: then they read to their families.
test.each<[Track[], number, string[] | null, RegExp]>([
  [['B1'], 2, ['Read a little book to your family.'], BOOKS],
  [['B2'], 1, ['Read a little book to your family.'], BOOKS],
  // The Intermediate children get ready in the first round and show in the second.
  [['B2', 'INT'], 1, [], BOOKS],
  [['B1', 'INT'], 2, [], /Clap for the second show/],
  [['B1', 'B2'], 2, null, /Clap for the second show/],
])(
  'in front of the families %s have something to do or to watch in part %i',
  (levels, part, lines, task) => {
    const parts = saturdayOf(levels, SHOW, 2);
    expect(parts[part]).toMatchObject({ card: lines, cues: expect.stringMatching(task) });
    // The card doesn't depend on the number of adults; the cues do, and are compared here for two
    // only.
    expect(saturdayOf(levels, SHOW, 1)[part]?.card).toEqual(lines);
  },
);

test.each([
  ['B1', 2],
  ['B2', 1],
] as const)('one adult alone, too, has books for %s as the only class', (level, part) => {
  for (const adults of [1, 2] as const) {
    expect(saturdayOf([level], SHOW, adults)[part]?.cues).toMatch(BOOKS);
  }
});

// Part 0 comes before the groups, while the adult is alone with everybody. On a usual day the same
// part is for checking in and the bottle caps.
test('one adult alone has the families make the cards for the game of the show', () => {
  const parts = saturdayOf(['B1', 'B2'], SHOW, 1);
  expect(parts[0]?.cues).toMatch(/^Alone today: .*a big sheet.*Each family copies/);
  const usual = saturdayOf(['B1', 'B2'], { ...SHOW, lesson: 'L09' }, 1);
  expect(usual[0]?.cues).toMatch(
    /^Alone today: check the children in and put out the bottle caps\./,
  );
});

// The sentence about who listens or shows depends on which other classes there are, hence a row
// for each combination and part.
test.each<[Track[], number, RegExp]>([
  [['B1', 'B2'], 1, /F2 sit with the families and listen\./],
  [['B1', 'B2', 'INT'], 2, /F1 sit with the families and listen\. INT show theirs after F2\./],
  [['B1', 'INT'], 2, /: F1 sit with the families and listen\. [^.]* read/],
  [['B2', 'INT'], 1, /: F2 read little books .* to their families\./],
  [['INT', 'ADV'], 1, /: ADV choose what they will show\./],
  [['INT', 'ADV'], 2, /: INT show theirs after ADV\./],
])(
  'with one adult alone nobody of %s is sent away from the show in part %i',
  (levels, part, told) => {
    const parts = saturdayOf(levels, SHOW, 1);
    expect(parts[part]?.cues).toMatch(told);
    expect(parts[part]?.cues).not.toContain('build words');
    expect(parts[part]?.own).not.toContain('Start the others');
    // The same club at L09 does start the others first, which shows that the texts missing above
    // are missing because of the show.
    const usual = saturdayOf(levels, { ...SHOW, lesson: 'L09' }, 1);
    expect(usual[part]?.cues).toMatch(/^Alone today: start the others first\./);
    expect(usual[part]?.own).toMatch(/^Start the others/);
  },
);

// Both orders of the rounds must give the same: the older children choose in the first round and
// read to the families in the second, whichever young class is on the left.
test.each([[['B1', 'B2'] as const], [['B2', 'B1'] as const]])(
  'with two adults the older children read to the families, too (%j)',
  turns => {
    const all: Track[] = ['B1', 'B2', 'INT', 'ADV'];
    const show = saturdayOf(all, SHOW, 2, turns);
    const usual = saturdayOf(all, { ...SHOW, lesson: 'L09' }, 2, turns);
    // `ofA2` is the task of the adult in seat T2 and `cues` is what the screen's notes say, so
    // both must tell the same.
    for (const text of ['ofA2', 'cues'] as const) {
      expect(show[1]?.[text]).toMatch(/in pairs: let them choose what they will read/);
      expect(show[2]?.[text]).toMatch(/; then let them read theirs to the families/);
      expect(`${show[1]?.[text]} ${show[2]?.[text]}`).not.toContain('red cap');
      expect(usual[1]?.[text]).toMatch(/INT and ADV work in pairs.*; a red cap means go and help/);
    }
    // With a class that still has its cards, they stay at their tables.
    const late = { ADV: { ...SHOW, lesson: 'L09' } } as const;
    // Only ADV is at L09 here. One class with cards is enough to bring back the cards and the red
    // cap for the round.
    const mixed = saturdayOf(all, SHOW, 2, turns, late);
    expect(mixed[1]?.cues).toMatch(/Card #9A \(ADV\).*; a red cap means go and help/);
  },
);

test('pairs that work by themselves call for help with what somebody brings', () => {
  const lesson: LessonRef = { pack: 'SEASON_A', lesson: 'L03' };
  const parts = saturdayOf(['B1', 'B2'], lesson, 1);
  // Both rounds must say it. Neither class here is an older one, so the signal is a raised hand;
  // with INT added below it is a red cap.
  expect([parts[1]?.cues, parts[2]?.cues]).toEqual(
    Array(2).fill(expect.stringContaining('A raised hand means go and help.')),
  );
  const older = saturdayOf(['B1', 'B2', 'INT'], lesson, 1);
  expect(older[1]?.cues).toContain('A red cap means go and help.');
});

test.each(['3_ADULTS', '2_ADULTS'] as const)(
  'the first day of older children ends with their cards (%s)',
  staff_mode => {
    const club_plan = planFromPreset('week1_baseline', null, '10:00', staff_mode);
    const timeline_run = startPlanRunAtSegment(club_plan, 4, '2026-01-10T10:00:00.000Z', null);
    const teams = [aClass({ team_id: 'sun', level: 'INT' })];
    const students = [1, 2].map(n => aChild({ student_id: `s${n}`, team_id: 'sun' }));
    const day = aClubDay([], {
      session: { club_plan, timeline_run, week_number: 1 },
      records: { teams, students },
    });
    // The last stop puts three views in one place, so P3 has to be asked for by name to get to the
    // cards.
    const last = day.run.stops.at(-1)!;
    expect(viewsInPlace(day, last)).toEqual(['CUSTOM', 'P1', 'P3']);
    const cards = clubViewOf(day, last, 'P3');
    expect(clubSlotOf(day, cards, null).kind).toBe('CARD');
    expect(clubPromptOf(day, cards, null).lines[0]?.text).toMatch(/#1A/);
  },
);
