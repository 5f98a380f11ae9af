import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { loadReadableAfter } from '../../data/stories/device-stories.ts';
import { clubSkinForWeek } from '../../rules/course/calendar/club-cycles.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { THEME_PACK_IDS, type ThemePackId } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import {
  NOT_YET_DECODABLE,
  type ReadableAfter,
  readableAfterLabel,
} from '../../rules/stories/readable-after.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { session } from '../../shell/session/session.ts';

/** After which lesson children can read the story by themselves. */
export function ReadableLine({ story }: { story: StoryEntry }) {
  const answer = useMemo(() => signal<ReadableAfter | null>(null), [story]);
  useEffect(() => {
    loadReadableAfter(story).then(
      map => {
        answer.value = map;
      },
      (error: unknown) => console.error('Could not work out when a story is readable', error),
    );
  }, [answer]);
  const map = answer.value;
  const label = map && (readableAfterLabel(map, seasonNow(session.cohort)) ?? NOT_YET_DECODABLE);
  return <span data-testid="player-readable">{label ?? '…'}</span>;
}

function seasonNow(club: Cohort | null): ThemePackId {
  if (!club) return 'SEASON_A';
  return clubSkinForWeek(club.config, weekNumberOf(localDate(), club.start_date), THEME_PACK_IDS);
}
