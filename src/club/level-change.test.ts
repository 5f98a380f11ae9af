/*
 * Moves a class from B1 to B2 after two taught sessions and asks many parts of the program which
 * level and lesson they show. The change goes through `updateTeam` and `withLastDay`, and the
 * class and children that come back feed every reader. Past sessions must stay at B1 while the
 * coming one is at B2. All answers are gathered in one object, so a failure shows at once which
 * pages disagree.
 */
import { expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../base/dates.ts';
import { SAMPLE_LESSON } from '../content/sample-lesson.ts';
import { seasonRegistry } from '../content/seasons/registry.ts';
import { updateTeam, withLastDay } from '../rules/club/classes/team-edits.ts';
import { lessonTracksOf } from '../rules/club/move-up/level-history.ts';
import { cellAt, classesContext, classModel } from '../rules/club/overview/class-model.ts';
import { classSoundInput } from '../rules/club/overview/class-sounds.ts';
import { seasonLessonStrip } from '../rules/club/overview/season-strip.ts';
import { gridColumns } from '../rules/club/overview/session-split.ts';
import { LESSON_IDS } from '../rules/model/lesson-ids.ts';
import { lessonsOfLevels } from '../rules/planning/companion/level-lessons.ts';
import { scriptDayOf } from '../rules/print/script-day.ts';
import { aPlacement } from '../testing/assessment/assessments.ts';
import { aChild, aClass, aClub } from '../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../testing/course/plans.ts';
import { sessionReview } from './review/reviewed-session.ts';

const club = aClub();
const TODAY = saturdayOf(4);
/**
 * Given only to the child's notes; `data.assessments` stays empty for the other readers.
 */
const placed = aPlacement({ result: { assigned_level: 'L1' }, assessed_on: saturdayOf(1) });
/**
 * Weeks 2 and 3 take the entries at index 1 and 2 of `LESSON_IDS`, which appear below as L02 and
 * L03. The lesson is keyed by the class and not by a level, so the plan itself does not say which
 * level was taught.
 */
const ended = [2, 3].map(week => {
  const lesson = { pack: 'SEASON_A', lesson: LESSON_IDS[week - 1]! } as const;
  const lessons = { 'station_split-1@class-1': lesson };
  const ended_at = `${saturdayOf(week)}T12:00:00.000Z`;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  return sessionOfWeek(week, { 'child-1': 'P' }, { ended_at, club_plan });
});

// In the first case the change comes three hours after the session's end at 12:00 on the same day.
// In the second, `ended_at` is removed from both sessions and the change comes the next day, so a
// session must count as taught without that stamp.
test.each([
  {
    change: 'on the afternoon of the second session',
    now: `${saturdayOf(3)}T15:00:00.000Z`,
    taught: ended,
  },
  {
    change: 'a day later, though nobody pressed "End session"',
    now: `${dateOfDay(dayNumberOf(saturdayOf(3)) + 1)}T15:00:00.000Z`,
    taught: ended.map(({ ended_at: _, ...open }) => open),
  },
])('what a class was taught stays as it was, on every page: its level changed $change', given => {
  const { now, taught } = given;
  const ada = aChild({ team_id: 'class-1', current_group: 'UGO_A1', group_assigned_at: null });
  const fields = { ...aClass(), level: 'B2' } as const;
  // The children must be taken from the result and not from `ada`, since the save returns its own
  // version of them.
  const saved = updateTeam(aClass(), fields, [], [ada], { now, device_id: 'device-1' });
  if (!saved.ok) throw new Error('The class was not saved');
  const { members } = saved;
  // Needs the saved class, the taught sessions and the moment of the change, so it can run only
  // after the update. The pages below read this `team` and not `saved.team`.
  const team = withLastDay(saved.team, taught, now);

  // One set of records for the grid, strip, review, quiz and sounds, so that they cannot differ
  // because of their input.
  const data = {
    sessions: taught,
    students: members,
    teams: [team],
    assessments: [],
    diagnostics: [],
    plans: [],
    observations: [],
  };
  const context = classesContext(club, TODAY, {
    data,
    teachers: [],
    seasons: seasonRegistry,
    catchUp: null,
  });
  const model = classModel(context, team);
  const strip = seasonLessonStrip({
    facts: context.lessons,
    team,
    week: context.nextWeek,
    now: model.now,
    sessions: context.split,
  });
  // The grid and the strip run on into week 4, where B2 with L04 is due. The child's notes are
  // asked for at 10:00 in weeks 3 and 4, one before the change and one after it, hence B1 and then
  // B2. The quiz belongs to the second taught session, so it stays at B1 with L03.
  expect({
    grid: gridColumns(taught, TODAY, club.start_date).columns.map(
      column => cellAt(context, model, column).lesson,
    ),
    strip: strip.slice(1, 4).map(({ level, lesson, state }) => `${level} ${lesson} ${state}`),
    'big screen, script cards': taught.map(({ class_session_id: session }) => {
      const records = { classSessions: taught, teams: [team], students: members };
      const asked = { session, week: null };
      const day = scriptDayOf(club, records, asked, TODAY, seasonRegistry, SAMPLE_LESSON);
      return day.club?.classes.find(({ key }) => key === 'class-1')?.level;
    }),
    "a child's notes": [3, 4].map(week =>
      lessonTracksOf({ student: members[0]!, sessions: taught, assessments: [placed] })(
        `${saturdayOf(week)}T10:00:00.000Z`,
      ),
    ),
    review: taught.map(session => sessionReview(data, session).classes[0]?.team?.level),
    quiz: lessonsOfLevels(taught[1]!, 'UGO', { ...data, config: club.config }),
    'sounds to teach again, up to': classSoundInput(model).slot?.lesson,
  }).toEqual({
    grid: ['SA-F1-L02', 'SA-F1-L03', 'SA-F2-L04'],
    strip: ['B1 L02 DONE', 'B1 L03 DONE', 'B2 L04 NOW'],
    'big screen, script cards': ['B1', 'B1'],
    "a child's notes": ['B1', 'B2'],
    review: ['B1', 'B1'],
    quiz: [{ level: 'B1', pack: 'SEASON_A', lesson: 'L03' }],
    'sounds to teach again, up to': 'L03',
  });
});
