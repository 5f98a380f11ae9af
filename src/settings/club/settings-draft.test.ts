/*
 * Checks the way from a stored club to a draft and back to a config. The first tests do this in
 * memory: what an untouched form keeps, how typed text is read, and which setting is blamed for a
 * bad entry. Others lay a draft over a club that has changed since, or save through real stores
 * and merge two devices. The last ones cover the switch for the big assessments.
 */
import { expect, test } from 'vitest';
import { saveClubSettings } from '../../data/settings/club-settings.ts';
import { buildBundle } from '../../data/sync/bundles.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../rules/assessment/big/assessment-windows.ts';
import { checkClubConfig } from '../../rules/club/club-settings.ts';
import { type ClubConfig, defaultClubConfig } from '../../rules/model/club-config.ts';
import type { Store } from '../../store/store.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aClub } from '../../testing/club/club.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import {
  configWithDraft,
  draftOfClub,
  draftOverClub,
  type NumberKey,
  type SettingsDraft,
  settingOf,
} from './settings-draft.ts';

/**
 * Fills a draft from the config, edits it and writes it back over the same config. Without an
 * edit, the result shows what the round trip alone does.
 */
function saved(stored: Partial<ClubConfig>, edit = (draft: SettingsDraft) => draft): ClubConfig {
  const config = { ...defaultClubConfig(), ...stored };
  return configWithDraft(config, edit(draftOfClub({ ...aClub(), config })));
}

const typed = (key: NumberKey, text: string) =>
  saved({}, draft => ({ ...draft, numbers: { ...draft.numbers, [key]: text } }));

test('an untouched form keeps every setting, and brings an old club up to date', () => {
  const kept = { wave_windows: DEFAULT_WAVE_WINDOWS, bigscreen_template: 'BIGSCREEN_60' } as const;
  // The draft is filled through storageWarnMbOf and seasonStartWeek, so saving it writes their
  // values: a stored 50 becomes 100, and the missing start week becomes 1.
  expect(saved({ ...kept, storage_warn_mb: 50 })).toEqual({
    ...defaultClubConfig(),
    ...kept,
    storage_warn_mb: 100,
    club_season_start_week: 1,
  });
});

// Spaces around a number are ignored, and a decimal may start with its point. A blank becomes null
// for the two targets, which then come from the assessment content.
test.each<[NumberKey, string, number | null]>([
  ['auto_lock_min', ' 12 ', 12],
  ['min_per_student', '2.5', 2.5],
  ['fluency_ref_cwpm', ' ', null],
  ['comp_ref_ratio', '.8', 0.8],
])('%s typed as "%s" is stored', (key, text, value) => {
  expect(typed(key, text)).toMatchObject({ [key]: value });
});

// Two kinds of bad entry: a blank, 0x10 and 0,8 are no decimal numbers and become NaN, though
// Number alone would read 0x10 as 16. 2.5, 21 and 0 are read as numbers and refused by the check
// of their setting.
test.each<[NumberKey, string]>([
  ['auto_lock_min', ''],
  ['auto_lock_min', '2.5'],
  ['auto_lock_min', '0x10'],
  ['imbalance_c_max', ' '],
  ['group_min', '21'],
  ['fluency_ref_cwpm', '0'],
  ['comp_ref_ratio', '0,8'],
])('%s typed as "%s" is refused', (key, text) => {
  // Exactly one setting is blamed; for group_min it is group_size_ref.
  expect(Object.keys(checkClubConfig(typed(key, text)))).toEqual([settingOf(key)]);
});

test('what the adult left alone takes the value that another window has stored since', () => {
  const filled = draftOfClub(aClub());
  // The lock time is the one field that differs from the filled copy, so it alone counts as typed.
  const typed = { ...filled, numbers: { ...filled.numbers, auto_lock_min: '5' } };
  // Stands for what another window has stored since the form was filled.
  const config = { ...aClub().config, fluency_ref_cwpm: 60, wave_windows: DEFAULT_WAVE_WINDOWS };
  const stored = aClub({ name: 'Sunrise', config });
  const draft = draftOverClub(typed, filled, stored);
  expect(draft.name).toBe('Sunrise');
  // The typed 5 stands beside the newer target and weeks, so neither side undoes the other.
  expect(configWithDraft(config, draft)).toMatchObject({ ...config, auto_lock_min: 5 });
});

test('a new name leaves the weeks that another device has set', async () => {
  // An End round that can't come is read as the usual one.
  const wave_windows = { ...DEFAULT_WAVE_WINDOWS, ENDLINE: { from_week: 27, to_week: 28 } };
  // Both devices start from the same club, whose ENDLINE lies beyond the 24 weeks.
  const cohort = aClub({ config: { ...defaultClubConfig(), wave_windows } });
  const phone = await deviceWith({ cohort }, '2026-01-17T10:00:00.000Z');
  const laptop = await deviceWith({ cohort }, '2026-01-17T11:00:00.000Z');
  // Saves as the form does, from a draft filled with the club as that store holds it.
  const save = (store: Store, edit: (draft: SettingsDraft) => SettingsDraft) =>
    saveClubSettings(
      'club-1',
      stored => {
        const { name, ...settings } = edit(draftOfClub(stored));
        return { name, config: configWithDraft(stored.config, settings) };
      },
      store,
    );
  await save(phone, draft => ({
    ...draft,
    numbers: { ...draft.numbers, club_season_start_week: '3' },
    waves: { ...draft.waves, ENDLINE: { from: '23', to: '24' } },
  }));
  // The laptop has not seen the phone's weeks, and its draft still carries the old ones. An empty
  // object means that nothing was refused.
  expect(await save(laptop, draft => ({ ...draft, name: 'Sunrise' }))).toEqual({});
  const [club] = await phone.cohorts.list();
  // The phone's club goes into the laptop's store, so the expected result needs both: the laptop's
  // name and the phone's weeks.
  await merge(laptop, await buildBundle(club!, 'ROSTER', null, phone));
  expect(await laptop.cohorts.list()).toMatchObject([
    {
      name: 'Sunrise',
      config: {
        club_season_start_week: 3,
        wave_windows: { ENDLINE: { from_week: 23, to_week: 24 } },
      },
    },
  ]);
});

test('the course is not put off to a new year, as last year’s big assessments would count for it', async () => {
  // A big assessment in week 12 is what the start week is checked against.
  const store = await deviceWith({
    assessments: [aBigAssessment('L1', 'MIDLINE', { week_number: 12 })],
  });
  // Changes the start week directly, without a draft, so no other setting can cause the refusal.
  const startIn = (club_season_start_week: number) =>
    saveClubSettings(
      'club-1',
      ({ name, config }) => ({ name, config: { ...config, club_season_start_week } }),
      store,
    );
  expect(await startIn(50)).toHaveProperty('club_season_start_week');
  // Reads the store again at each call. In the last check the array's awaits run from left to
  // right, so the read follows the save.
  const stored = async () => (await store.cohorts.get('club-1'))?.config.club_season_start_week;
  expect(await stored()).not.toBe(50);
  // Some clubs test their children weeks before the first lesson.
  expect([await startIn(16), await stored()]).toEqual([{}, 16]);
});

test('big assessments that are switched off leave no weeks, whatever the rows hold', () => {
  // The unreadable row would give NaN weeks, but configWithDraft leaves the stored windows out and
  // adds the draft's just when the switch is on.
  const config = saved({ wave_windows: DEFAULT_WAVE_WINDOWS }, draft => ({
    ...draft,
    wavesOn: false,
    waves: { ...draft.waves, MIDLINE: { from: 'x', to: '' } },
  }));
  expect(config).not.toHaveProperty('wave_windows');
});

test('weeks that stand beside the switch as it is turned on again are the ones that are saved', () => {
  const draft = draftOfClub(aClub());
  const MIDLINE = { from: '8', to: '9' };
  // The changed weeks are in the filled copy too, so they don't count as typed. Taken field by
  // field, they would give way to the club's.
  const switchedOff = { ...draft, waves: { ...draft.waves, MIDLINE } };
  // Here the switch alone differs. While the stored club plans no assessments, draftOverClub
  // passes the weeks on the screen through whole.
  const on = draftOverClub({ ...switchedOff, wavesOn: true }, switchedOff, aClub());
  expect(on).toMatchObject({ wavesOn: true, waves: { MIDLINE } });
});
