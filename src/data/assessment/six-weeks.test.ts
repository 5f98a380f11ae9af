/*
 * Plays one child's way through the assessment rules, week by week, on a single in-memory store.
 * openClub sets up three children, their sessions and Ada's first placement, and returns helpers
 * that store something or work out a view from what is stored. The one long test depends on its
 * order: notes lead to a skill check, the check to a plan, and later answers to the watch and the
 * move up. A step that isn't written back to the store is invisible to the helpers that follow.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../content/assessment/skill-check-bank.ts';
import { patternNudges } from '../../rules/assessment/notes/nudges.ts';
import type { NoteInput } from '../../rules/assessment/notes/observations.ts';
import {
  completeTriggers,
  sessionTriggerQueue,
  triggerLaunchTarget,
} from '../../rules/assessment/notes/triggers.ts';
import {
  newNextStepPlan,
  pendingPlanOf,
  planCycleStage,
} from '../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../rules/assessment/skill/next-step-suggestion.ts';
import { approvePlan } from '../../rules/assessment/skill/plan-decisions.ts';
import { catchUpGroups } from '../../rules/assessment/sounds/catch-up-groups.ts';
import {
  soundMatrix,
  soundRows,
  studentColumn,
} from '../../rules/assessment/sounds/sound-matrix.ts';
import { lessonSkillsFor, quizContextFor } from '../../rules/assessment/sounds/week-skills.ts';
import { nextAction } from '../../rules/club/children/next-action.ts';
import { moveUpCheckState } from '../../rules/club/move-up/move-up-check.ts';
import { moveUpState } from '../../rules/club/move-up/move-up-state.ts';
import { decidePromotion, promotionRows } from '../../rules/club/move-up/promotions.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { phonemeSkillId } from '../../rules/course/weekly/lesson-skills.ts';
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import { skillsTaughtTo } from '../../rules/planning/companion/score-timings.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { refreshMasteryWatch } from './mastery-watch.ts';
import { loadSoundData } from './sound-data.ts';

const CLUB = aClub();
/**
 * The order matters: Ada's check is taken as the first of the stored checks, and the catch-up
 * group is compared with this list as it stands.
 */
const CHILDREN = ['ada', 'eze', 'obi'];
const SESSIONS = [2, 3, 4, 5, 6].map(week => sessionOfWeek(week, { ada: 'P', obi: 'P', eze: 'P' }));
/**
 * Holds for weeks 2 to 6: week 4 gives index 2. Any other week gives undefined, which the
 * exclamation mark hides from the type checker.
 */
const sessionOf = (week: number) => SESSIONS[week - 2]!;

/** The club on its laptop; every helper reads what is stored at that moment. */
async function openClub() {
  const { store, setNow } = await memoryStore();
  const ofClub = { cohort_id: CLUB.cohort_id };
  await store.students.putMany(
    CHILDREN.map(id => aChild({ student_id: id, learner_code: id, current_group: 'UGO_A1' })),
  );
  await store.classSessions.putMany(SESSIONS);
  // Ada starts with a placement from week 1; the one stored in week 6 is her second.
  await store.assessments.put(
    aPlacement({ student_id: 'ada', assessed_on: saturdayOf(1), week_number: 1 }),
  );

  const note = (week: number, input: Partial<NoteInput>) => {
    const context = {
      session_id: `w${week}`,
      week_number: week,
      now: `${saturdayOf(week)}T10:00:00.000Z`,
    };
    const student_ids = ['ada'];
    // The id joins week and tags, as in "3 possible_memorisation", so two notes of week 3 with
    // different tags don't overwrite each other.
    return store.liveObservations.put(
      aNote({ id: `${week} ${input.tags}` }, { student_ids, ...input }, context),
    );
  };
  /** What the children list suggests for Ada. */
  const suggestion = async (week: number) => {
    // Everything is read again on every call, so the label follows from the writes made just
    // before.
    const [ada, notes, diagnostics, placements, plans] = await Promise.all([
      store.students.get('ada'),
      store.liveObservations.query(ofClub),
      store.diagnostics.query(ofClub),
      store.assessments.query(ofClub),
      store.nextStepPlans.query(ofClub),
    ]);
    const { advice, needsCloserLook } = moveUpState(ada!, placements, diagnostics);
    return nextAction({
      pending: pendingPlanOf(plans, 'ada'),
      advice,
      needsCloserLook,
      nudges: patternNudges('ada', notes, week, { diagnostics, placements }),
      hasSkillCheck: true,
    }).label;
  };
  const matrix = async () => {
    const { evidence } = await loadSoundData(CLUB.cohort_id, undefined, store);
    return soundMatrix(evidence, CHILDREN, soundRows(), { from: 1, to: 24 });
  };
  const catchUp = async () =>
    catchUpGroups(await matrix(), await store.students.list(), { lesson: 'L03' }).groups;
  /** Ada gives the sounds on her own in class; true when that puts her on the watch. */
  const rate = async (week: number, sounds: readonly string[]) => {
    // Read anew because refreshing the watch or moving up may have changed her record since the
    // last call.
    const ada = (await store.students.get('ada'))!;
    const answered_on = saturdayOf(week);
    const facts = { config: CLUB.config, sessions: SESSIONS, teams: [] };
    const skillsOf = skillsTaughtTo(ada, facts, lessonSkillsFor(CLUB));
    const scores = sounds.map(phonemeSkillId).map(skill_id => {
      // Takes last_taught_at out, so that the rest can be spread into the attempt as its timing
      // fields.
      const { last_taught_at: _, ...timing } = quizContextFor(
        ada,
        skill_id,
        answered_on,
        SESSIONS,
        skillsOf,
      );
      return anAttempt({ student_id: 'ada', skill_id, answered_on, week_number: week, ...timing });
    });
    // The answers must be stored before the refresh, which is handed the store and not the scores.
    await store.quizAttempts.putMany(scores);
    const changed = await refreshMasteryWatch(
      CLUB,
      store,
      answered_on,
      `${answered_on}T11:00:00.000Z`,
    );
    // The refresh returns the children it changed. A child who is already on the watch gives
    // false, as in week 6.
    return changed.includes('ada');
  };
  return { store, setNow, note, suggestion, matrix, catchUp, rate };
}

test('Ada’s six weeks: noticed in class, checked, helped with two sounds, moved up', async () => {
  const { store, setNow, note, suggestion, matrix, catchUp, rate } = await openClub();

  // Week 2 and 3: two adults notice the same thing.
  await note(2, { tags: ['blending_slow'] });
  // One note is not enough for a skill check to be suggested; the second, a week later and with
  // another tag, is.
  expect(await suggestion(2)).toBe('View profile');
  await note(3, { tags: ['possible_memorisation'] });
  expect(await suggestion(3)).toBe('Skill check →');

  // One asks for a skill check next week; until then nobody is told again.
  const trigger = { type: 'TYPE2_EGRA', mode: 'QUEUE_NEXT_WEEK' } as const;
  const asked = await note(3, { tags: ['coda_vowel_added'], trigger });
  // The queued check silences the suggestion, although there is now one more note than when it was
  // made.
  expect(await suggestion(3)).toBe('View profile');
  expect(sessionTriggerQueue([asked], sessionOf(3))).toEqual([]);

  // Week 4: the check is on the list, and three children turn out to miss two sounds.
  expect(sessionTriggerQueue([asked], sessionOf(4))).toMatchObject([
    { student_id: 'ada', rolled: true },
  ]);
  // The note's tag decides which part of the skill check opens ready to fill in.
  expect(triggerLaunchTarget(asked, 'week 4').query).toMatchObject({ prefill: 'subtest3_blend' });
  const { items } = skillCheckBank.forms[0]!.sounds;
  // The check records wrong answers by position, so the sounds are turned into their places on the
  // form. A sound that is not on the form would give -1.
  const missed = ['t', 'p'].map(sound => items.findIndex(({ grapheme }) => grapheme === sound));
  setNow(`${saturdayOf(4)}T10:30:00.000Z`);
  // The three checks are alike but for Ada's, which names the note that asked for it. That link is
  // what completes the trigger below.
  const [check] = await store.diagnostics.putMany(
    CHILDREN.map(student_id =>
      aSkillCheck({
        id: `check of ${student_id}`,
        student_id,
        week_number: 4,
        assessed_on: saturdayOf(4),
        ...(student_id === 'ada' && { trigger_observation_id: asked.id }),
        parts: {
          subtest2_sounds: { wrong: missed },
          subtest3_blend: { wrong: [5, 6, 7, 8, 9, 10, 11] },
        },
      }),
    ),
  );
  const [done] = await store.liveObservations.putMany(completeTriggers([asked], [], [check!]));
  expect(done!.trigger).toMatchObject({ status: 'DONE', linked_assessment_id: 'check of ada' });
  // A finished check stays on the list of its own week, so the adults see it done, and is gone the
  // week after.
  expect(sessionTriggerQueue([done!], sessionOf(4))).toHaveLength(1);
  expect(sessionTriggerQueue([done!], sessionOf(5))).toEqual([]);

  // The check suggests a plan, which the lead approves.
  const next = suggestNextStep(check!, { first_name: 'Ada', track: 'B1' });
  // Asks that both sounds are among those to flash; others may be there too.
  expect(next.targeted_items.phonemes_to_flash).toEqual(expect.arrayContaining(['t', 'p']));
  const at = `${saturdayOf(4)}T10:35:00.000Z`;
  const plan = await store.nextStepPlans.put(
    newNextStepPlan(check!, next, { id: 'plan', created_at: at }),
  );
  // A plan that waits for a decision comes before the other suggestions.
  expect([planCycleStage(plan), await suggestion(4)]).toEqual(['PLAN', 'Review plan']);
  const approved = approvePlan(plan, 'teacher-1', at);
  // Approval can be refused. Throwing its error fails the test with the reason and lets the type
  // checker rely on the plan below.
  if (!approved.ok) throw new Error(approved.error);
  // Without this write the suggestion would still see the plan as waiting and say "Review plan".
  await store.nextStepPlans.put(approved.plan);
  expect([planCycleStage(approved.plan), await suggestion(4)]).toEqual([
    'PRACTISE',
    'View profile',
  ]);
  // All three miss the same two sounds, so they form one group.
  expect(await catchUp()).toEqual([{ sounds: ['t', 'p'], students: CHILDREN, tracks: ['B1'] }]);

  // Week 5: Ada gives every sound of the first group, weeks after its lessons, and comes on the watch.
  const adasSound = async () => studentColumn(await matrix(), 'ada').get('p');
  const firstGroup = JOLLY_GROUPS[0]!;
  expect(await rate(5, firstGroup)).toBe(true);
  expect(await adasSound()).toBe('SEEN_ONCE');
  // Ada has now given the sounds, which leaves Eze and Obi, and the two of them are not made a
  // group.
  expect(await catchUp()).toEqual([]);

  // Week 6: she still knows them, reads words by now and passes the made-up words.
  expect(await rate(6, firstGroup)).toBe(false);
  // The same sounds on a second Saturday take her from SEEN_ONCE to SECURE.
  expect(await adasSound()).toBe('SECURE');
  const placement = aPlacement({
    assessment_id: 'placement-2',
    student_id: 'ada',
    week_number: 6,
    assessed_on: saturdayOf(6),
    result: { assigned_level: 'L2' },
  });
  await store.assessments.put(placement);
  // The new placement alone brings up the move; the made-up words are checked separately below.
  expect(await suggestion(6)).toBe('Ready → F2?');
  const madeUpWords = aSkillCheck({
    student_id: 'ada',
    purpose: 'MOVE_UP_CHECK',
    assessed_on: saturdayOf(6),
    parts: { subtest3_blend: { wrong: [0] } },
  });
  // One wrong item still passes. This check is handed over directly and not stored.
  expect(moveUpCheckState([madeUpWords], 'ada', saturdayOf(6)).state).toBe('PASSED');

  // The lead moves her up, and the same sounds don't bring her back onto the list.
  const ada = (await store.students.get('ada'))!;
  // One child goes in, so the first row is hers.
  const [row] = promotionRows([ada], [placement], SESSIONS, SPLIT_BASE_4_TRACKS);
  const decided = decidePromotion({
    student: ada,
    row: row!,
    decision: 'APPROVED',
    reason: 'Reads words on her own',
    week: 6,
    cohortStart: CLUB.start_date,
    now: `${saturdayOf(6)}T12:00:00.000Z`,
    layout: SPLIT_BASE_4_TRACKS,
  });
  if (!decided.ok) throw new Error(decided.error);
  // The decision returns a changed student and stores nothing itself. The next rating reads her
  // from the store and must find her in the new group.
  await store.students.put(decided.student);
  expect(await rate(6, ['s'])).toBe(false);
  // The watch entry for group 1 is still on her record after the move while her flags are empty,
  // and a further answer to one of its sounds changes neither.
  expect(await store.students.get('ada')).toMatchObject({
    current_group: 'UGO_A2',
    active_flags: [],
    mastery_watch: { jolly_group: 1 },
  });
});
