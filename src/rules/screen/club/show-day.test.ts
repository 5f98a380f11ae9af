/*
 * Checks what adults are told, and what the big screen holds, around the lesson where families
 * come to a show, when one class is at a different lesson from the rest. saturdayOf builds a plan
 * with a lesson for each class in each split round, starts a run and hands the day to partsOf,
 * which turns every stop into its slot and its joined cue texts. The tests then compare those
 * texts with the cards and game words in the slots. The last test builds its day by hand, because
 * there one class has no lesson.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { planClasses } from '../../club/classes/band-rows.ts';
import { withSessionLessons } from '../../club/classes/session-lessons.ts';
import { GAME_TYPE_IDS } from '../../course/games/club-game/game-type-record.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { type ClubDay, clubViewOf } from './club-day.ts';
import { clubPromptOf } from './club-notes.ts';
import { clubSlotOf } from './club-slot.ts';
import type { GameSlot, WarmUpSlot } from './stage-slot.ts';

/**
 * The lower-case level serves as team_id, and the single child of each class reuses it as
 * student_id, so lesson keys such as “B1@b1” can be written from the track alone.
 */
const teams = TRACKS.map(level => aClass({ team_id: level.toLowerCase(), name: level, level }));
const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));

/** A Saturday on which one class is at another lesson than the others. */
function saturdayOf(most: LessonRef, other: Track, its: LessonRef, game?: string) {
  // Without a game the content stays an empty object, so the block names no game at all instead of
  // carrying an undefined one.
  const content = game === undefined ? {} : { game };
  const blocks = [
    aBlock('silent_signal'),
    ...(['B1', 'B2'] as const).map(left_group =>
      aBlock('station_split', { instance_id: left_group, content: { left_group } }),
    ),
    aBlock('learning_game', { content }),
  ];
  // Keys are the round's instance_id, “@” and the class. With other = INT, both “B1@int” and
  // “B2@int” get its, and the remaining classes get most in both rounds.
  const ofGroups = ['B1', 'B2'].flatMap(round =>
    teams.map(({ team_id, level }) => [`${round}@${team_id}`, level === other ? its : most]),
  );
  // The game is played by everyone together, so it has one entry without a class, and that entry
  // follows the majority.
  const lessons: LessonPlan['lessons'] = {
    ...Object.fromEntries(ofGroups),
    'learning_game-1': most,
  };
  const club_plan = aPlan(blocks, { lessons });
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-04-04T10:00:00.000Z', null);
  const day = aClubDay([], { session: { club_plan, timeline_run }, records: { teams, students } });
  // This relies on one stop per block in plan order: warm-up, two split rounds, game. Another
  // block in the plan would shift these names.
  const [warmUp, first, second, played] = partsOf(day);
  return { warmUp: warmUp!, rounds: [first!, second!], game: played! };
}

/**
 * Goes through all stops of the run, not just the one where it stands, so a run started at segment
 * 0 still yields the texts of the later parts.
 */
const partsOf = (day: ClubDay) =>
  day.run.stops.map(stop => {
    const shown = clubViewOf(day, stop);
    const cues = clubPromptOf(day, shown, null).lines.map(({ text }) => text);
    return { slot: clubSlotOf(day, shown, null), cues: cues.join(' ') };
  });

const lesson = (id: LessonId, pack: ThemePackId = 'SEASON_A'): LessonRef => ({ pack, lesson: id });

/**
 * Two rows per track put that class one or two lessons behind L12; the extra row has INT already
 * in the next season.
 */
const OUT_OF_STEP = [
  ...TRACKS.flatMap(track => (['L10', 'L11'] as const).map(its => ({ track, its: lesson(its) }))),
  { track: 'INT', its: lesson('L01', 'SEASON_B') },
] as const;

test.each(OUT_OF_STEP)('one show for all, also with $track at $its.lesson', ({ track, its }) => {
  const show = saturdayOf(lesson('L12'), track, its);
  expect(show.warmUp.cues).toMatch(/Welcome!.*each family copies its child’s nine/);
  expect((show.warmUp.slot as WarmUpSlot).ui.flashcards).toHaveLength(42);
  expect(show.game.cues).toMatch(/wait for every family.*Nine caps for each family/);
  // Each tier must hold exactly the nine words that the cue promises with “Nine caps for each
  // family”.
  for (const words of Object.values((show.game.slot as GameSlot).ui.tiers)) {
    expect(words).toHaveLength(9);
  }

  // The reverse case: the majority has begun the next season and just one class is at L12, so no
  // part may speak of families.
  const after = saturdayOf(lesson('L01', 'SEASON_B'), track, lesson('L12'));
  // The texts of all four parts are joined, so a single negative match covers the whole day;
  // “famil” catches both “family” and “families”.
  const told = [after.warmUp, ...after.rounds, after.game].map(({ cues }) => cues).join(' ');
  expect(told).not.toMatch(/famil/);
});

test('newcomers play at the show with words that they can read', () => {
  const { game } = saturdayOf(lesson('L12'), 'B1', lesson('L02'));
  expect(game.cues).toContain('Nine caps for each family');
  // The words are joined before matching, so one letter outside these six in any B1 word fails the
  // test, and so does an empty list.
  expect((game.slot as GameSlot).ui.tiers.B1.join('')).toMatch(/^[satipn]+$/);
});

test.each(THEME_PACK_IDS)(
  '%s: the families hear of the show, whichever game comes before it',
  pack => {
    // The undefined entry stands for a game block that names no game; the others name each known
    // type in turn.
    for (const game of [undefined, ...GAME_TYPE_IDS]) {
      // With L11 the INT class is in step with the others, with L10 it is one lesson behind; the
      // announcement is due in both cases.
      for (const its of ['L11', 'L10'] as const) {
        const { cues } = saturdayOf(lesson('L11', pack), 'INT', lesson(its, pack), game).game;
        // Splitting on a sentence gives two pieces only if it occurs exactly once, so a missing
        // and a repeated announcement both fail. The second argument names the game in the failure
        // message.
        expect(cues.split('Next time: our show. Bring your families!'), game).toHaveLength(2);
      }
    }
  },
);

test('a class that goes without a lesson on the show day holds nobody up', () => {
  const two = teams.slice(0, 2);
  const blocks = [aBlock('silent_signal'), aBlock('station_split'), aBlock('learning_game')];
  // The week before has both classes at L11, which gives withSessionLessons an earlier session to
  // work from.
  const before = sessionOfWeek(
    11,
    {},
    {
      club_plan: aPlan(blocks, {
        lessons: { 'station_split-1@b1': lesson('L11'), 'station_split-1@b2': lesson('L11') },
      }),
    },
  );
  const session = sessionOfWeek(12);
  // The null entry says that b1 has no lesson this time, whereas b2 has no entry and is left for
  // withSessionLessons to settle.
  const club_plan = withSessionLessons(
    aPlan(blocks, { lessons: { 'station_split-1@b1': null } }),
    { config: aClub().config, sessions: [before] },
    planClasses(two),
    session,
  );
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-03-28T10:00:00.000Z', null);
  const day = aClubDay([], {
    session: { ...session, club_plan, timeline_run },
    records: { teams: two, students: students.slice(0, 2), sessions: [before] },
  });
  // Three blocks give three stops here; the split in the middle is skipped because only the
  // warm-up and the game address the families.
  const [warmUp, , game] = partsOf(day);
  expect([warmUp?.cues, game?.cues]).toEqual([
    expect.stringMatching(/Families/),
    expect.stringMatching(/family/),
  ]);
});
