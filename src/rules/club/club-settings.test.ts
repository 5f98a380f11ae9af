/*
 * Checks the limits of the club settings by changing one setting at a time in a sound
 * configuration and comparing the whole answer. As the answer holds refused settings only, an
 * extra or a missing complaint fails the test too.
 */
import { expect, it } from 'vitest';
import { type ClubConfig, defaultClubConfig } from '../model/club-config.ts';
import { checkClubConfig } from './club-settings.ts';

/**
 * Values are typed as unknown so that wrong types, such as the text '10', can be tried as well.
 */
const check = (changes: Partial<Record<keyof ClubConfig, unknown>>) =>
  checkClubConfig({ ...defaultClubConfig(), ...changes } as ClubConfig);

const start = { start_week: 2, start_jolly_group: 4 };
/**
 * Each field is at its upper limit, so raising lesson_no to 13 is enough to have the jump refused.
 */
const jump = { week: 200, season: 20, lesson_no: 12 };

it('a new club has sound settings', () => {
  expect(check({})).toEqual({});
});

// These include edge values: 0 children, a null level in the phonics plan, and empty lists. The
// last row has no check of its own, so anything passes.
it.each<[keyof ClubConfig, unknown]>([
  ['fluency_ref_cwpm', 45],
  ['imbalance_c_max', 0],
  ['phonics_plan', { UGO: start, ODUM: null, ENYI: null }],
  ['bigscreen_template', 'BIGSCREEN_60'],
  ['club_track_lesson_jumps', { WHOLE: [jump], B1: [] }],
  ['club_cycles', []],
  ['rti_cutoffs', { beginner_max_cwpm: 20, next_level_min_comp_ratio: 0.8 }],
  ['club_game_types', 'anything'],
])('%s may be %j', (key, value) => {
  expect(check({ [key]: value })).toEqual({});
});

// An undefined value is refused for a required setting. The phonics plan fails because ENYI is
// missing, which is not the same as null.
it.each<[keyof ClubConfig, unknown, string]>([
  ['auto_lock_min', 0, 'Whole minutes, 1–60.'],
  ['auto_lock_min', 2.5, 'Whole minutes, 1–60.'],
  ['auto_lock_min', '10', 'Whole minutes, 1–60.'],
  ['auto_lock_min', undefined, 'Whole minutes, 1–60.'],
  ['min_per_student', Number.NaN, 'Minutes per child, 0.5–60.'],
  [
    'group_size_ref',
    { min: 20, max: 15 },
    'Whole numbers 1–100, and the smallest size is not above the largest.',
  ],
  [
    'phonics_plan',
    { UGO: start, ODUM: start },
    'Each level starts in week 1–60 at Jolly group 1–7, or does not follow the phonics course.',
  ],
  ['bigscreen_template', 'CLUB_90', 'The 90-minute or the 60-minute big-screen lesson.'],
  ['club_season_start_week', 61, 'A week number, 1–60.'],
  ['club_lesson_jumps', [{ ...jump, lesson_no: 13 }], 'A week, a season and a lesson 1–12.'],
  [
    'club_track_lesson_jumps',
    { MENTOR: [jump] },
    'For each class, a week, a season and a lesson 1–12.',
  ],
  ['rti_cutoffs', {}, 'Words per minute 1–300 and a share between 0.01 and 1.'],
])('%s may not be %j', (key, value, message) => {
  expect(check({ [key]: value })).toEqual({ [key]: message });
});

// The keys come in the order of the table of checks, not in that of the changes.
it('every refused setting is told at once', () => {
  expect(Object.keys(check({ auto_lock_min: 0, hesitation_bar: 1, club_cycles: 3 }))).toEqual([
    'auto_lock_min',
    'hesitation_bar',
    'club_cycles',
  ]);
});
