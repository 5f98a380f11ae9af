/*
 * Draws the lesson page around one derived map object. The club's records are read first,
 * lessonMap joins them with the address and the stored level, and the tabs, lists and detail draw
 * from the result. A choice of season, level or lesson goes through goTo, which rewrites the
 * address instead of setting local state, and the map is then derived from that address again. The
 * detail and the audio check share one audition, which is cleared whenever the place changes or
 * the check opens or closes.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { loadClasses, loadClub } from '../../data/load-club.ts';
import { hasWaveWindows } from '../../rules/assessment/big/assessment-windows.ts';
import { packLetter } from '../../rules/model/lesson-codes.ts';
import { levelLessonOr } from '../../rules/planning/curriculum/page-levels.ts';
import { preference } from '../../shell/preference.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href, replaceRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { createAudition } from '../audition/audition.ts';
import { AboutMap } from './AboutMap.tsx';
import { AudioCheck } from './AudioCheck.tsx';
import styles from './Curriculum.module.css';
import { LessonDetail } from './LessonDetail.tsx';
import { type LessonMap, lessonMap } from './lesson-map.ts';
import { LevelTabs, PackTabs } from './MapTabs.tsx';
import { LessonPicker, StageList } from './StageList.tsx';

const NO_RECORDS = { classSessions: [], students: [], teams: [] };

const lastLevel = preference('qv-map-level', text => text);

/**
 * The two reads do not depend on each other, so they run side by side, and if either fails the
 * whole load fails. The result has the same shape as NO_RECORDS, so the page can use one in place
 * of the other.
 */
async function loadLessonsTaken(clubId: string) {
  const [{ classSessions }, classes] = await Promise.all([
    loadClub(clubId, ['classSessions']),
    loadClasses(clubId),
  ]);
  return { classSessions, ...classes };
}

/** The twelve lessons of a season for each level, to read and prepare from. */
export function Curriculum() {
  const club = session.cohort;
  const clubId = club?.cohort_id;
  const records = useRecords(
    async () => (clubId ? await loadLessonsTaken(clubId) : NO_RECORDS),
    [clubId],
  );
  // Read once per mount. The effect below writes the level back on each change, and that write
  // must not feed into the map that is already on show.
  const storedLevel = useMemo(lastLevel.read, []);
  const audition = useMemo(createAudition, []);
  const isChecking = useSignal(false);

  // Records win if there are any. A failed read counts as an empty club, so the lessons still show
  // under the alert, and null is left to mean that the read is still going on.
  const read = records.value ?? (records.failure ? NO_RECORDS : null);
  const sessions = read?.classSessions ?? null;
  const map = lessonMap({
    club,
    sessions,
    students: read?.students ?? [],
    teams: read?.teams ?? [],
    today: localDate(),
    query: router.query,
    storedLevel,
  });
  // Also remembers a level that came from the address, not only one picked on a tab.
  useEffect(() => lastLevel.write(map.level), [map.level]);

  // Takes only what changes and fills in the rest from the map on show: goTo({ lesson }) keeps
  // season and level. The audition is cleared before the comparison, so choosing the place already
  // shown clears it too but leaves the address alone.
  function goTo(place: Partial<Pick<LessonMap, 'pack' | 'level' | 'lesson'>>) {
    const { pack, level, lesson } = { ...map, ...place };
    audition.clear();
    if (pack === map.pack && level === map.level && lesson === map.lesson) return;
    // The current season is left out of the address. An address without a season then follows the
    // club into its next season, while one with a letter stays on that season.
    const season = pack === map.currentPack ? undefined : packLetter(pack);
    replaceRoute('/curriculum', { lesson, level, season });
  }

  function showAudioCheck(isOpen: boolean) {
    audition.clear();
    isChecking.value = isOpen;
  }

  // Hidden while the sessions are being read, because the season could still change. After a
  // failed read sessions is an empty array, which is truthy, so the buttons do appear.
  const actions = sessions && (
    <>
      <Button icon="sound" data-testid="audio-check" onClick={() => showAudioCheck(true)}>
        Audio check
      </Button>
      <PackTabs shown={map.pack} onPack={pack => goTo({ pack })} />
    </>
  );
  // A change of level passes through levelLessonOr with that level's lesson now and the lesson on
  // show, since levels can be at different lessons. The other choices change one value and keep
  // the rest.
  return (
    <div class={styles.page}>
      <PageHeader
        title="Lessons"
        lede="Seasons take turns: A → B → C → A, 12 sessions each."
        actions={actions}
        underTabs
      />
      {records.failure && <Alert tone="alert">{records.failure}</Alert>}
      {!(club && hasWaveWindows(club.config)) && <NoBigAssessments />}
      {/* Until the sessions are read, the lesson to open on is not known. */}
      {sessions === null ? (
        <Loading />
      ) : (
        <>
          <LevelTabs
            map={map}
            onLevel={level =>
              goTo({ level, lesson: levelLessonOr(level, map.lessonsNow, map.lesson) })
            }
          />
          <div class={styles.map}>
            <div class={styles.picker}>
              <LessonPicker map={map} onLesson={lesson => goTo({ lesson })} />
            </div>
            <div class={styles.stages}>
              <StageList map={map} onLesson={lesson => goTo({ lesson })} />
            </div>
            <div class={styles.detail}>
              <LessonDetail
                map={map}
                audition={audition}
                isChecking={isChecking.value}
                onLesson={lesson => goTo({ lesson })}
              />
            </div>
            <AboutMap />
          </div>
        </>
      )}
      {isChecking.value && (
        <AudioCheck map={map} audition={audition} onClose={() => showAudioCheck(false)} />
      )}
    </div>
  );
}

function NoBigAssessments() {
  const place = 'Settings › Club › Big assessment weeks';
  const settings = href('/settings/cohort', { section: 'waves' });
  return (
    <p class="muted small">
      Big assessments are not planned — turn them on in <Link href={settings}>{place}</Link>.
    </p>
  );
}
