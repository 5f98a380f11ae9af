/*
 * Offers the lessons of the map in two forms with the same props: a list grouped by stage, and a
 * select field. Both mark the lesson on show and the lesson now, take codes and titles from the
 * season and level of the map, and report a choice through onLesson. The list adds tags and
 * assessment marks that the field has no room for.
 */
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import { LESSON_IDS, type LessonId } from '../../rules/model/lesson-ids.ts';
import { lessonMarks } from '../../rules/planning/curriculum/lesson-marks.ts';
import {
  LESSON_KIND_LABELS,
  LESSON_STAGES,
  lessonKind,
} from '../../rules/planning/curriculum/lesson-order.ts';
import { levelPageTitle, levelSubtitle } from '../../rules/planning/curriculum/level-page.ts';
import { pageCode } from '../../rules/planning/curriculum/page-levels.ts';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import type { LessonMap } from './lesson-map.ts';
import styles from './StageList.module.css';

interface LessonChoiceProps {
  map: LessonMap;
  onLesson: (lesson: LessonId) => void;
}

/**
 * The groups and their order come from LESSON_STAGES, while the picker below runs through
 * LESSON_IDS. A lesson has to be in both to be reachable in either form.
 */
export function StageList({ map, onLesson }: LessonChoiceProps) {
  return (
    <nav aria-label="Lessons" class={styles.stages} data-track={map.level}>
      {LESSON_STAGES.map(({ wave, title, lessons }) => (
        <div key={wave} class={styles.stage}>
          <h2>{title}</h2>
          {lessons.map(lesson => (
            <LessonButton key={lesson} map={map} lesson={lesson} onLesson={onLesson} />
          ))}
        </div>
      ))}
    </nav>
  );
}

/** Takes the place of the list where the window is narrow. */
export function LessonPicker({ map, onLesson }: LessonChoiceProps) {
  const { pack, season, level, lessonsNow } = map;
  // Labels are built anew for the level on show, since code, title and lesson now all depend on
  // it. The value stays the bare lesson id, which is what onLesson expects.
  const options = LESSON_IDS.map(lesson => {
    const name = `${pageCode(pack, level, lesson)} · ${levelPageTitle(season, lesson, level)}`;
    // The mark is put into the text because an option cannot hold a pill.
    return { value: lesson, label: lesson === lessonsNow[level] ? `${name} (now)` : name };
  });
  return <SelectField label="Lesson" value={map.lesson} options={options} onValue={onLesson} />;
}

/**
 * Two states can fall on different buttons: aria-pressed marks the lesson being read, and the
 * "Now" pill marks the one the club has reached at this level.
 */
function LessonButton({ map, lesson, onLesson }: LessonChoiceProps & { lesson: LessonId }) {
  const { pack, season, level } = map;
  const isNow = lesson === map.lessonsNow[level];
  // Shared pages carry neither assessment marks nor a kind, since both belong to the lessons of
  // the classes.
  const marks = level === 'SHARED' ? [] : lessonMarks(map.assessments, lesson, pack);
  const kind = level !== 'SHARED' && LESSON_KIND_LABELS[lessonKind(lesson)];
  // The big assessment pill needs isNow as well, because isBigWeek speaks of the club's week and
  // not of a lesson. Without that test it would appear on each button of the list. Marks are keyed
  // by kind, so a lesson shows at most one of each.
  return (
    <button
      type="button"
      class={styles.lesson}
      aria-pressed={lesson === map.lesson}
      data-lesson={lesson}
      onClick={() => onLesson(lesson)}
    >
      <span class={styles.tags}>
        <span class="muted small">{pageCode(pack, level, lesson)}</span>
        {isNow && <StatusPill tone="good">Now</StatusPill>}
        {isNow && map.isBigWeek && <StatusPill tone="careful">Big assessment this week</StatusPill>}
        {kind && <StatusPill>{kind}</StatusPill>}
      </span>
      <b>{levelPageTitle(season, lesson, level)}</b>
      <span class="muted small">{levelSubtitle(season, lesson, level, PHONEMES)}</span>
      {marks.map(mark => (
        <span key={mark.kind} class={styles.mark}>
          {mark.text}
        </span>
      ))}
    </button>
  );
}
