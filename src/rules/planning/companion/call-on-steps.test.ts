/*
 * Checks the panel for calling on a child: `callOnSteps` sorts the week's skills into steps,
 * `openingStep` picks the one to start on, and `skillForChild` picks a skill that suits the
 * child's level. Skills to reteach come from the last session that the children attended, found by
 * `weekOfLastSession`.
 */
import { expect, test } from 'vitest';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { phonemeSkillId, SYNTAX_SKILLS } from '../../course/weekly/lesson-skills.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import {
  callOnSteps,
  openingStep,
  reteachSkills,
  skillForChild,
  skillsForChild,
  spokenSkillLabel,
  weekOfLastSession,
} from './call-on-steps.ts';
import { skillsOfLessons } from './level-lessons.ts';

const week = {
  taught: ['BLEND_CVC', 'CODA_T', 'PHONEME_n', 'TRICKY_THE'],
  reviewed: ['PHONEME_s', 'PHONEME_n'],
};
/**
 * The overlaps are deliberate. PHONEME_n is both taught and reviewed and appears under SOUNDS
 * only; s and t are in the warm-up, so the earlier sounds, read backwards from p, leave p, i and
 * a.
 */
const steps = callOnSteps(week, { reteach: ['PHONEME_t', 'PHONEME_s'], earlier: [...'satip'] });

test('each skill is offered in one step only, earlier sounds from the latest back', () => {
  const offered = steps
    .filter(({ step }) => step !== 'STORY')
    .map(({ step, skills }) => `${step}: ${skills.map(({ skill_id }) => skill_id).join(' ')}`);
  expect(offered).toEqual([
    'WARMUP: PHONEME_s PHONEME_t',
    'SOUNDS: PHONEME_n',
    'BLEND: BLEND_CVC CODA_T',
    'TRICKY: TRICKY_THE',
    'EARLIER: PHONEME_p PHONEME_i PHONEME_a',
  ]);
});

// The set drops repeated labels, so its size falls short if two sounds share one.
test('no two sounds are called alike', () => {
  const labels = PHONEMES.map(({ id }) => spokenSkillLabel(phonemeSkillId(id)));
  expect(new Set(labels).size).toBe(PHONEMES.length);
  expect(labels).toEqual(expect.arrayContaining(['Sound c k', 'Sound th (this)']));
});

// The first level is the child's, the second the other class in the room. When the named step has
// nothing for the child, a skill from another step is given, as with TRICKY_I for a child in F1.
test.each([
  ['F1 learns no sounds, but tricky words', 'L07', ['B1', 'B2'], 'SOUNDS', 'TRICKY_I'],
  ['F2 has some', 'L07', ['B2', 'B1'], 'SOUNDS', 'PHONEME_qu'],
  ['INT has nothing new for weeks', 'L10', ['INT', 'ADV'], 'TRICKY', SYNTAX_SKILLS[0]],
  ['F2 found its last sounds hard', 'L09', ['B1', 'B2'], 'WARMUP', 'PHONEME_ai'],
  ['F2 goes over them again', 'L09', ['B2', 'B1'], 'WARMUP', 'PHONEME_ue'],
] as const)(
  'a child is asked nothing that only the other level learns: %s',
  (_, lesson, levels, name, skill) => {
    const reteach = ['PHONEME_ue'];
    const lessons = levels.map(level => ({ level, lesson, pack: 'SEASON_A' as const }));
    const offered = callOnSteps(skillsOfLessons(lessons), { reteach, earlier: [] });
    const step = offered.find(({ step }) => step === name)!;
    const ofChild = skillsForChild(levels[0], lessons, reteach);
    expect(skillForChild(step, ofChild, false)).toBe(skill);
    // Whoever picks the step means it.
    expect(skillForChild(step, ofChild, true)).toBe(step.skills[0]!.skill_id);
  },
);

// With no scene, or one like CLOSING, the panel opens on the warm-up.
test('the panel opens on the step of the running block when the week has that step', () => {
  const scenes = ['MOVEMENT_BREAK', 'MOD_STORY_ALL', 'CLOSING', null] as const;
  expect(scenes.map(scene => openingStep(steps, scene).step)).toEqual([
    'SOUNDS',
    'STORY',
    'WARMUP',
    'WARMUP',
  ]);
  // Without lesson or skills there is no warm-up step to open, so even its own scene leads to the
  // story.
  const withoutLesson = callOnSteps(null, { reteach: [], earlier: [] });
  expect(openingStep(withoutLesson, 'MOD_WARMUP').step).toBe('STORY');
});

// Ada is marked absent in week 4, so from weeks 4, 5 and 7 alike her last session is that of week
// 3, where the bad ratings are. Seen from week 3 it is week 2, which has none.
test.each([
  ['the week before', 4, ['PHONEME_s']],
  ['after holidays', 7, ['PHONEME_s']],
  ['after a session of another class', 5, ['PHONEME_s']],
  ['after a session in which nothing went badly', 3, []],
])('what went badly at the last session of the children is taught again: %s', (_, week, skills) => {
  const sessions = [
    sessionOfWeek(2, { ada: 'P' }),
    sessionOfWeek(3, { ada: 'P' }),
    sessionOfWeek(4, { ada: 'A', obi: 'P' }),
    sessionOfWeek(week),
  ];
  const attempts = [1, 2, 3, 4].map(n =>
    anAttempt({
      attempt_id: `${n}`,
      skill_id: 'PHONEME_s',
      quiz_context: 'REVIEW_7D',
      rating: 'NEEDS_SUPPORT',
      week_number: 3,
    }),
  );
  const last = weekOfLastSession(sessions, sessionOfWeek(week), new Set(['ada']));
  expect(reteachSkills(attempts, last)).toEqual(skills);
});
