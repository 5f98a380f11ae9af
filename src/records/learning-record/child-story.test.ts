/*
 * Checks that childStory names a note after the lesson held on that day, with two sessions in one
 * week that belong to different packs.
 */
import { expect, test } from 'vitest';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aChild, aClass, aClub, aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { childStory } from './child-story.ts';

test('a class note names the lesson that the child’s class had that day', () => {
  // Both sessions get week 7 below, so the week alone cannot tell SEASON_A from SEASON_B; the
  // session of the note has to decide.
  const lessons = [
    ['2026-02-18', { pack: 'SEASON_A', lesson: 'L12' }],
    ['2026-02-21', { pack: 'SEASON_B', lesson: 'L01' }],
  ] as const;
  const sessions = lessons.map(([session_date, lesson]) => {
    // The moon class has the same lesson number in a third pack, so picking the wrong class would
    // show in the title.
    const others = { pack: 'SEASON_C', lesson: lesson.lesson } as const;
    const club_plan = aPlan([aBlock('station_split')], {
      lessons: { 'station_split-1@sun': lesson, 'station_split-1@moon': others },
    });
    const ended_at = `${session_date}T12:00:00.000Z`;
    // The date doubles as the session id, which is how the notes below find their session.
    const class_session_id = session_date;
    return aSession({ class_session_id, session_date, week_number: 7, club_plan, ended_at });
  });
  const observations = lessons.map(([day, { lesson }]) =>
    aNote(
      { id: day },
      { student_ids: ['ada'] },
      {
        session_id: day,
        week_number: 7,
        now: `${day}T10:30:00.000Z`,
        lessonOf: () => lesson,
      },
    ),
  );
  const records = {
    sessions,
    teams: [aClass({ team_id: 'sun' }), aClass({ team_id: 'moon', name: 'Moon', level: 'B2' })],
    ...{ observations, assessments: [], diagnostics: [], plans: [], device: {} },
  } as unknown as Parameters<typeof childStory>[1];
  const student = aChild({ student_id: 'ada', team_id: 'sun', current_group: 'UGO_A1' });
  const { entries } = childStory(student, records, [], aClub(), '2026-03-07');
  // The last nine characters are the lesson code, as in SB-F1-L01. The note of 21 February comes
  // before that of 18 February.
  const titles = entries.filter(({ kind }) => kind === 'NOTE').map(({ title }) => title.slice(-9));
  expect(titles).toEqual(['SB-F1-L01', 'SA-F1-L12']);
});
