import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import type { Student } from '../../model/student.ts';
import type { Track } from '../../model/tracks.ts';
import { lessonOfClassOnDay } from '../classes/session-lessons.ts';
import { classesContext, classModel } from './class-model.ts';
import { planRowsAt } from './plan-rows-at.ts';

const NGOZI = { teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' } as const;
const inF1 = aChild({ student_id: 'ada', team_id: 'B1', current_group: 'UGO_A1' });
const inF2 = aChild({ student_id: 'obi', team_id: 'B2', current_group: 'UGO_A2' });
const unplaced = aChild({ student_id: 'uche' });

/** Who leads each class in a group round on a day for two. */
function leadsOf(levels: readonly Track[], students: Student[], fields: Partial<LessonPlan>) {
  const club_plan = aPlan([aBlock('station_split')], { staff_mode: '2_ADULTS', ...fields });
  const session = sessionOfWeek(4, {}, { club_plan });
  const teams = levels.map(level => aClass({ team_id: level, level }));
  const others = { assessments: [], diagnostics: [], plans: [], observations: [] };
  const data = { ...others, teams, students, sessions: [session] };
  const read = { data, teachers: [NGOZI], seasons: seasonRegistry, catchUp: null };
  const context = classesContext(aClub(), saturdayOf(4), read);
  return teams.map(team => planRowsAt(context, team, session)?.rows.map(row => row.who));
}

test('on a day with one adult the class page gives no part to a second one', () => {
  const leads = (T2: string | null) =>
    leadsOf(['B1', 'B2'], [inF1, inF2], { adults: { T2, T3: null } });
  expect(leads('obi')).toEqual([['T1'], ['T2']]);
  expect(leads(null)).toEqual([['T1'], ['SELF']]);
});

test('while children of a first day have no level yet, no class counts as empty', () => {
  const inInt = aChild({ student_id: 'temi', team_id: 'INT', current_group: 'ODUM_B' });
  const leads = (...students: Student[]) =>
    leadsOf(['INT'], students, { preset_id: 'week1_baseline' });
  expect(leads(inF1, inInt)).toEqual([['T2', 'T2']]);
  expect(leads(inF1, inInt, unplaced)).toEqual([['SELF', 'SELF']]);
});

test('a check that was done counts on the whole class page before its note says so', () => {
  const observations = [
    aNote({}, { student_ids: ['ada'], trigger: { type: 'TYPE1_TARL' } }, { session_id: 'w2' }),
  ];
  const assessments = [aPlacement({ student_id: 'ada', assessed_on: saturdayOf(3) })];
  const others = { diagnostics: [], plans: [], sessions: [] };
  const team = aClass({ team_id: 'B1', level: 'B1' });
  const data = { ...others, teams: [team], students: [inF1], observations, assessments };
  const read = { data, teachers: [NGOZI], seasons: seasonRegistry, catchUp: null };
  const context = classesContext(aClub(), saturdayOf(4), read);
  expect(context.data.observations).toMatchObject([{ trigger: { status: 'DONE' } }]);
  expect(classModel(context, team).follow).toMatchObject({ done: [{ kind: 'CHECK_DUE' }] });
});

test('a class that was left empty holds up no other one of its level', () => {
  const teams = ['sun', 'moon'].map(id => aClass({ team_id: id, level: 'B1' }));
  const lessons = {
    'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L05' },
    'station_split-1@moon': { pack: 'SEASON_A', lesson: 'L02' },
  } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const last = sessionOfWeek(
    3,
    { ada: 'P' },
    { club_plan, ended_at: `${saturdayOf(3)}T12:00:00Z` },
  );
  const coming = [4, 5, 6].map(week => sessionOfWeek(week));
  const students = [{ ...inF1, team_id: 'sun' }];
  const others = { assessments: [], diagnostics: [], plans: [], observations: [] };
  const data = { ...others, teams, students, sessions: [last, ...coming] };
  const read = { data, teachers: [NGOZI], seasons: seasonRegistry, catchUp: null };
  const { lessons: facts } = classesContext(aClub(), saturdayOf(4), read);
  const given = coming.map(day => lessonOfClassOnDay(facts, classOfTeam(teams[0]!), day)?.lesson);
  expect(given).toEqual(['L06', 'L07', 'L08']);
});
