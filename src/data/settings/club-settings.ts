import { checkClubConfig } from '../../rules/club/club-settings.ts';
import { type ClubConfig, normalizeName } from '../../rules/model/club-config.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore, type Store } from '../../store/store.ts';

export type ClubSettingsProblems = Partial<Record<keyof ClubConfig | 'name', string>>;

/**
 * Changes the club as it is stored now: a merge or another window may have brought other settings
 * since the form was filled. Gives what was refused, and writes only when that is nothing.
 */
export async function saveClubSettings(
  clubId: string,
  typedName: string,
  change: (stored: ClubConfig) => ClubConfig,
  store: Store = getStore(),
): Promise<ClubSettingsProblems> {
  const name = normalizeName(typedName);
  const problems: ClubSettingsProblems = name === '' ? { name: 'Enter a name for this club.' } : {};
  const club = await changeRecord(store, 'cohorts', clubId, stored => {
    const config = change(stored.config);
    Object.assign(problems, checkClubConfig(config));
    return Object.keys(problems).length > 0 ? stored : { ...stored, name, config };
  });
  if (!club) throw new Error('This club is no longer on this device.');
  return problems;
}
