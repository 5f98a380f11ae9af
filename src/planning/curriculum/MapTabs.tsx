/*
 * Draws two rows of choices above the lessons: the season and the level. Neither row keeps its own
 * selection; the pressed button follows from what is passed in, and a press only calls back. The
 * level row also tells where the club stands at each level.
 */
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { packChoices } from '../../rules/planning/curriculum/pack-choices.ts';
import {
  PAGE_LEVEL_NAMES,
  PAGE_LEVELS,
  type PageLevel,
  pageCode,
} from '../../rules/planning/curriculum/page-levels.ts';
import type { LessonMap } from './lesson-map.ts';
import styles from './MapTabs.module.css';

export function PackTabs({
  shown,
  onPack,
}: {
  shown: ThemePackId;
  onPack: (pack: ThemePackId) => void;
}) {
  // An unwritten season is marked with aria-disabled rather than disabled, so it can still take
  // focus and show its title. The browser therefore still sends its clicks, and the check of
  // written in onClick is what stops them.
  return (
    <fieldset aria-label="Season of stories" class={styles.packs}>
      {packChoices(seasonRegistry.written, shown).map(({ pack, label, sub, written, selected }) => (
        <button
          key={pack}
          type="button"
          class={styles.tab}
          aria-pressed={selected}
          aria-disabled={!written}
          title={written ? undefined : `${label}: not written yet`}
          data-pack={pack}
          onClick={() => written && onPack(pack)}
        >
          <b>{label}</b> <span>{sub}</span>
        </button>
      ))}
    </fieldset>
  );
}

export function LevelTabs({
  map,
  onLevel,
}: {
  map: LessonMap;
  onLevel: (level: PageLevel) => void;
}) {
  // The small line under a level's name. It uses the season on show, so the code matches the pages
  // that the tab opens.
  const smallLine = (level: PageLevel) => {
    if (level === 'SHARED') return 'Stories, questions';
    // Null when the level has no lesson now in this season, for example while another season is
    // being browsed. A dash then keeps the second line filled.
    const now = map.lessonsNow[level];
    return now ? `Now ${pageCode(map.pack, level, now)}` : '—';
  };
  // aria-pressed compares with map.level, so the pressed tab changes only once the address has led
  // to a new map.
  return (
    <fieldset aria-label="Level" class={styles.levels}>
      {PAGE_LEVELS.map(level => (
        <button
          key={level}
          type="button"
          class={styles.tab}
          aria-pressed={level === map.level}
          data-level={level}
          data-track={level}
          onClick={() => onLevel(level)}
        >
          <b>{PAGE_LEVEL_NAMES[level]}</b> <span>{smallLine(level)}</span>
        </button>
      ))}
    </fieldset>
  );
}
