import { expect, test } from 'vitest';
import { SEASON_PACKS } from '../../../content/seasons/registry.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import { mayHaveBookCircle, withoutBookCircle } from './book-circle.ts';

test.each(SEASON_PACKS)('$pack: without mentors A3 still has both older tables', ({ lessons }) => {
  const texts = lessons.flatMap(lesson =>
    (['P3', 'P4'] as const).flatMap(id => {
      const { teacher_actions, teacher_cues } = screenOf(lesson, id)!;
      return [teacher_actions.A3, teacher_cues!.A3];
    }),
  );
  for (const text of texts) {
    const told = withoutBookCircle(text);
    expect(told).not.toMatch(/Book Circle|its readers| {2}/);
    expect(told).toMatch(/^[A-Z“].*[.!?”)]$/);
    const tables = (task: string) => task.match(/Intermediate|Advanced|Halfway|halfway/g);
    expect(tables(told), text).toEqual(tables(text));
  }
});

test('a club has a Book Circle when a mentor is here, or may still come', () => {
  const students = [
    aChild({ student_id: 'ada', current_group: 'ENYI_C', mentor_since: '2026-01-10' }),
    aChild({ student_id: 'obi' }),
  ];
  const withMarks = (came: Parameters<typeof marks>[0]) =>
    mayHaveBookCircle(students, aSession({ attendance_records: marks(came) }));
  expect([withMarks({}), withMarks({ ada: 'P', obi: 'P' })]).toEqual([true, true]);
  expect(withMarks({ ada: 'A', obi: 'P' })).toBe(false);
  expect(mayHaveBookCircle([students[1]!], aSession())).toBe(false);
});
