import { nowIso } from '../../base/dates.ts';
import { withField } from '../../base/fields.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore } from '../../store/store.ts';

/** The club settings that have an editor of their own. */
export type EditedSetting = 'club_block_types' | 'club_game_types';

/** Gives the setting's new value: nothing takes it out, the very same value writes nothing. */
export type SettingChange<Key extends EditedSetting> = (
  stored: ClubConfig[Key],
  now: string,
) => ClubConfig[Key];

/** Changes one setting of the club as it is stored now, and leaves the others alone. */
export async function changeClubSetting<Key extends EditedSetting>(
  clubId: string,
  key: Key,
  change: SettingChange<Key>,
): Promise<void> {
  const club = await changeRecord(getStore(), 'cohorts', clubId, stored => {
    const value = change(stored.config[key], nowIso());
    if (value === stored.config[key]) return stored;
    return { ...stored, config: withField(stored.config, key, value) };
  });
  if (!club) throw new Error('This club is no longer on this device.');
}
