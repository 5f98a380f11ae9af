import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { openRoute } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { WeekAttendancePage } from './WeekAttendancePage.tsx';

test('a child who came on one of two days was here that week; a paused child is listed, not counted', async () => {
  await signInAs('TEACHER');
  const { students, classSessions } = getStore();
  await students.putMany([
    aChild({ student_id: 'ada', display_name: 'Ada' }),
    aChild({
      student_id: 'obi',
      learner_code: 'ZLM-002',
      display_name: 'Obi',
      active: false,
      enrollment_status: 'PAUSED',
    }),
    aChild({ student_id: 'uche', learner_code: 'ZLM-003', display_name: 'Uche' }),
  ]);
  const friday = {
    class_session_id: 'friday',
    session_date: '2026-01-16',
    day_kind: 'FRI',
  } as const;
  await classSessions.putMany([
    aSession({ attendance_records: marks({ ada: 'P', obi: 'P' }) }),
    aSession({ ...friday, attendance_records: marks({ ada: 'A' }, friday.session_date) }),
  ]);
  await arriveAt('/week', { n: 2 });
  mount(<WeekAttendancePage />);
  await expect
    .element(page.getByText('1 present this week · 0 absent · 1 not marked'))
    .toBeVisible();
  const rows = [...document.querySelectorAll('tbody tr')].map(row =>
    [...row.querySelectorAll('th, td')].map(cell => cell.lastChild?.textContent?.trim()),
  );
  expect(rows.map(row => row.slice(1))).toEqual([
    ['Absent', 'Present', 'Present'],
    ['—', 'Present', 'Present'],
    ['—', '—', '—'],
  ]);
  await expect.element(page.getByRole('rowheader', { name: 'Obi ZLM-002 (paused)' })).toBeVisible();

  openRoute('/week', { n: 'abc' });
  await expect.element(page.getByRole('heading', { name: 'Week ? attendance' })).toBeVisible();
  await expect.element(page.getByText('No sessions in this week.')).toBeVisible();
});
