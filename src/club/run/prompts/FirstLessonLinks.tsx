/*
 * Draws a row of small link buttons, one for each lesson it is given: the button shows the
 * lesson's code and leads to the curriculum page for that lesson, level and season. The track is
 * the key, so the list may hold only one lesson for a track.
 */
import { lessonCode, packLetter } from '../../../rules/model/lesson-codes.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import styles from './Prompts.module.css';
import type { FirstLesson } from './prompts-of-view.ts';

/** To the pages of the lessons that the first day's last card stands for. */
export function FirstLessonLinks({ lessons }: { lessons: readonly FirstLesson[] }) {
  return (
    <p class={styles.buttons}>
      The sounds, words and what to say for each level:{' '}
      {lessons.map(({ track, pack, lesson }) => (
        <LinkButton
          key={track}
          size="small"
          href={href('/curriculum', { lesson, level: track, season: packLetter(pack) })}
          data-testid="prompt-first-lesson"
        >
          {lessonCode(pack, track, lesson)}
        </LinkButton>
      ))}
    </p>
  );
}
