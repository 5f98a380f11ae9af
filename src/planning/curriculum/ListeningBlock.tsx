/*
 * Lists the sounds that are new at this level and the sound pairs of the lesson's red alert, each
 * as a button that plays through the shared audition. Which of them have a recording comes from
 * the clips hook and sets both the look of a button and the count in the card's corner.
 */
import { useRecordedClips } from '../../media/audio/use-recorded-clips.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import { pairRecordings } from '../../rules/planning/curriculum/lesson-recordings.ts';
import { levelSoundLabels } from '../../rules/planning/curriculum/level-page.ts';
import { PAGE_LEVEL_NAMES } from '../../rules/planning/curriculum/page-levels.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { AuditionLine } from '../audition/AuditionLine.tsx';
import type { Audition } from '../audition/audition.ts';
import { RecordingsLegend, SoundButton } from '../audition/SoundButton.tsx';
import type { LessonMap } from './lesson-map.ts';

interface ListeningBlockProps {
  map: LessonMap;
  audition: Audition;
  /**
   * True while the audio check is open. It shows the status of the same audition, which would
   * otherwise stand on the page twice.
   */
  hidesStatus: boolean;
}

export function ListeningBlock({ map, audition, hidesStatus }: ListeningBlockProps) {
  const { season, level, lesson } = map;
  const clips = useRecordedClips();
  // Joins each sound with its recording here, so that the count and the buttons work from the same
  // answer.
  const sounds = levelSoundLabels(lesson, level, PHONEMES).map(sound => ({
    ...sound,
    recorded: clips.sound(sound.id),
  }));
  // With three recordings among five sounds this reads "3 of 5 recorded". Without new sounds it is
  // false, so the card shows no count instead of "0 of 0". Pairs are not counted.
  const count = sounds.length > 0 && (
    <span class="muted">
      {sounds.filter(({ recorded }) => recorded).length} of {sounds.length} recorded
    </span>
  );
  // The pairs come from the red alert and not from the new sounds, so they can appear under the
  // line that says there are none. The prefixes sound: and pair: keep the two sorts of clip key
  // apart, and left and right together tell one pair from another.
  return (
    <Card title="New sounds · listen" actions={count}>
      <div class="row">
        {sounds.length === 0 && <p>No new sounds for {PAGE_LEVEL_NAMES[level]} this lesson.</p>}
        {sounds.map(sound => (
          <SoundButton
            key={sound.id}
            clipKey={`sound:${sound.id}`}
            label={sound.label}
            recorded={sound.recorded}
            testid="map-sound"
            onclick={() => audition.sound(sound)}
          />
        ))}
      </div>
      <div class="row">
        {pairRecordings(season.red_alerts[lesson], clips).map(pair => (
          <SoundButton
            key={`${pair.left}/${pair.right}`}
            clipKey={`pair:${pair.left}/${pair.right}`}
            label={`${pair.left} vs ${pair.right}`}
            recorded={pair.recorded}
            testid="map-pair"
            onclick={() => audition.pair(pair)}
          />
        ))}
      </div>
      <div>
        <RecordingsLegend />
        {!hidesStatus && <AuditionLine audition={audition} />}
      </div>
    </Card>
  );
}
