/*
 * Follows a first day from preset to printed rows, once for each of two staffings. The plan goes
 * into a session, `scriptDayOf` and `partsDayOf` turn that into its parts, and `dayRows` words
 * them for each seat.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import { aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { planFromPreset } from '../course/plan/plan-from-preset.ts';
import { seatsForStaffMode } from '../model/club-constants.ts';
import { dayRows } from './day-rows.ts';
import { partsDayOf, scriptDayOf } from './script-day.ts';

test.each(['2_ADULTS', '3_ADULTS'] as const)(
  'on a first day with %s each seat has its own tasks',
  staff_mode => {
    const club_plan = planFromPreset('week1_baseline', null, '10:00', staff_mode);
    const session = sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE', club_plan });
    const read = { classSessions: [session], teams: [], students: [] };
    const asked = { session: session.class_session_id, week: null };
    const today = session.session_date;
    const day = scriptDayOf(aClub(), read, asked, today, seasonRegistry, SAMPLE_LESSON);
    for (const seat of seatsForStaffMode(staff_mode)) {
      // With no lesson rows handed in, each part falls back to a task row, which is the text under
      // test.
      const rows = dayRows([], partsDayOf(day)!, seat);
      expect(rows.at(-1)!.doing).toMatch(/^5 min: .*first [A-Z0-9 and]+ lesson/);
      // No label such as `A1:` and no curly bracket may be left in what an adult reads.
      expect(rows.map(({ doing }) => doing).join()).not.toMatch(/A\d:|[{}]/);
    }
  },
);
