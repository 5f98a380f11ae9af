import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/sample-lesson.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { sessionTimeline } from '../../../rules/club/run/session-timeline.ts';
import { planFromPreset } from '../../../rules/course/plan/plan-edits.ts';
import { startPlanRunAtSegment } from '../../../rules/course/run/plan-run.ts';
import { runningBlock } from '../../../rules/planning/companion/running-block.ts';
import { scriptCards } from '../../../rules/print/script-cards.ts';
import { scriptDayOf, sessionScriptOf } from '../../../rules/print/script-day.ts';
import { clubPromptOf } from '../../../rules/screen/club/club-notes.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { promptedView, promptsDayOf, promptsOfView } from '../prompts/prompts-of-view.ts';
import { timelineRows } from './part-rows.ts';

test('in a club without beginners no page, phone or script card sends an adult to them', () => {
  const club = aClub();
  const { config } = club;
  const plan = planFromPreset('club_standard_120', null);
  const session = sessionOfWeek(
    6,
    {},
    {
      club_plan: plan,
      timeline_run: startPlanRunAtSegment(plan, 1, '2026-02-14T10:00:00.000Z', 'T1'),
    },
  );
  const today = session.session_date;
  const students = [aChild({ current_group: 'UGO_A2' }), aChild({ current_group: 'ODUM_B' })];
  const records = { session, sessions: [session], students, plans: [], teams: [], teachers: [] };
  const day = { config, records, session, timeline: sessionTimeline(session, config)! };
  const clubDay = promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, today);
  const { shown } = promptedView(clubDay, { view: 'P3', part: 1 });
  const prompts = promptsOfView(clubDay, shown, { part: 1, seat: 'T1', scope: 'ALL' });
  const asked = { session: session.class_session_id, week: null };
  const scriptDay = scriptDayOf(
    club,
    { classSessions: [session], teams: [], students },
    asked,
    today,
    seasonRegistry,
    SAMPLE_LESSON,
  );
  const lesson = scriptDay.lessons.B1!;
  const { cards } = scriptCards({
    season: seasonRegistry.seasonOf(lesson.pack),
    lesson_id: lesson.lesson,
    adults: ['A1'],
    template: 'CLUB_120',
    plan: scriptDay.plan,
    session: sessionScriptOf(scriptDay, lesson, null),
    config,
    sample: SAMPLE_LESSON,
  });

  expect({
    page: timelineRows(day, 'T1')[1]?.label,
    prompts: prompts.card?.actions[0]?.text,
    remote: clubPromptOf(clubDay, shown, null).lines[0]?.text,
    phone: runningBlock(session, config, 'T1', session.updated_at, records)?.label,
    script: cards[0]?.rows.find(({ screen_id }) => screen_id === 'P3')?.doing,
  }).toEqual(
    Object.fromEntries(
      ['page', 'prompts', 'remote', 'phone', 'script'].map(place => [
        place,
        'F1: nobody yet, so help another group.',
      ]),
    ),
  );
});
