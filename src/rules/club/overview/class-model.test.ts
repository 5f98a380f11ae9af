/*
 * Runs the class model from made-up club records to its results, for two rules that need several
 * parts to work together. One is that a check already done closes its follow-up even when the
 * stored note doesn't say so. The other is that a class without children has no say in what the
 * other class of its level is taught next.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import { lessonOfClassOnDay } from '../classes/session-lessons.ts';
import { classesContext, classModel } from './class-model.ts';

const NGOZI = { teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' } as const;
const inF1 = aChild({ student_id: 'ada', team_id: 'B1', current_group: 'UGO_A1' });

// The note asks for a check and the placement of week 3 is the answer to it. The context marks the
// trigger as DONE in its own observations, and the follow-ups of the class are made from those, so
// both are looked at.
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

// Sun has one child and stands at L05, moon has none and stands at L02. The three sessions to come
// must go on from sun's own lesson, with L06, L07 and L08.
test('a class that was left empty holds up no other one of its level', () => {
  const teams = ['sun', 'moon'].map(id => aClass({ team_id: id, level: 'B1' }));
  const lessons = {
    'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L05' },
    'station_split-1@moon': { pack: 'SEASON_A', lesson: 'L02' },
  } as const;
  // The key names block and class, so one block gives the two classes different lessons.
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
