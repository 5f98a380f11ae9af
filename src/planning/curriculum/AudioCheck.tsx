/*
 * Shows a dialog with the sounds and words of one lesson, whether each has a recording, and a
 * button to hear it. The checklist is built from the lesson, its alert and the clips recorded by
 * adults, and gives both the rows and the counts above them. A button hands its item to the
 * `audition` that the caller passes in, and `AuditionLine` in the foot reports on that same
 * object.
 */
import { useRecordedClips } from '../../media/audio/use-recorded-clips.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import { recordingsChecklist } from '../../rules/planning/curriculum/lesson-recordings.ts';
import { levelPageTitle } from '../../rules/planning/curriculum/level-page.ts';
import { pageCode } from '../../rules/planning/curriculum/page-levels.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { AuditionLine } from '../audition/AuditionLine.tsx';
import type { Audition } from '../audition/audition.ts';
import { SoundButton } from '../audition/SoundButton.tsx';
import styles from './AudioCheck.module.css';
import type { LessonMap } from './lesson-map.ts';

interface AudioCheckProps {
  map: LessonMap;
  audition: Audition;
  onClose: () => void;
}

/** Every sound and word that the lesson plays, to listen to before class. */
export function AudioCheck({
  map: { pack, season, level, lesson },
  audition,
  onClose,
}: AudioCheckProps) {
  // Looked up by lesson within the season, so the checklist also covers what the alert of this
  // lesson adds.
  const alert = season.red_alerts[lesson];
  const clips = useRecordedClips();
  // `recorded` is a count here, but inside the rows below the same name is the flag of a single
  // item. Rows are keyed by kind and key together, because a sound and a word may be written
  // alike: 'SOUND:a' and 'WORD:a' stay apart. When `missing` is 0, the sentence ends with a full
  // stop and the hint about Settings goes away.
  const { items, recorded, missing } = recordingsChecklist(lesson, alert, PHONEMES, clips);
  return (
    <Dialog
      title={`Audio check · ${pageCode(pack, level, lesson)} ${levelPageTitle(season, lesson, level)}`}
      size="wide"
      data-testid="audio-check-dialog"
      onClose={onClose}
      actions={
        <div class={styles.foot}>
          <AuditionLine audition={audition} />
          <Button data-testid="audio-check-close" onClick={onClose}>
            Close
          </Button>
        </div>
      }
    >
      <b>
        {recorded} of {items.length} recorded
        {missing > 0 ? `; ${missing} still need a recording.` : '.'}
      </b>
      <p class="muted">
        Listen before class so the three adults say each sound the same short, clean way.
        {missing > 0 && ' An admin can record the others in Settings › Recordings.'}
      </p>
      <ul class={styles.items}>
        {items.map(({ kind, key, label, recorded }) => (
          <li key={`${kind}:${key}`}>
            <SoundButton
              clipKey={`${kind.toLowerCase()}:${key}`}
              label={label}
              recorded={recorded}
              testid="audio-check-item"
              onclick={() =>
                kind === 'SOUND'
                  ? audition.sound({ id: key, label, recorded })
                  : audition.word(key, recorded)
              }
            />
            <span class="muted small">{kind === 'SOUND' ? 'Sound' : 'Word'}</span>
            <StatusPill tone={recorded ? 'good' : 'alert'}>
              {recorded ? 'Recorded' : 'No recording yet'}
            </StatusPill>
          </li>
        ))}
      </ul>
    </Dialog>
  );
}
