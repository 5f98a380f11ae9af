/*
 * Shows the settings card with the recording instructions and, below them, the list of sounds and
 * words to record. One `OpenRecordings` object lives as long as the card: it reads the saved clips
 * while the season registry loads, is handed to the list, and is closed when the card goes.
 */
import { useLayoutEffect, useMemo } from 'preact/hooks';
import { recordingItems } from '../../rules/media/recordings/recording-items.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { OpenRecordings } from './open-recordings.ts';
import { RecordingList } from './RecordingList.tsx';
import styles from './RecordingsSection.module.css';

/** The card on which an adult gives the lessons her own voice. */
export function RecordingsSection() {
  // Made once for the life of the card, so that later renders hand the list the same signals and
  // the same running capture.
  const recordings = useMemo(() => new OpenRecordings(), []);
  // Not `useEffect`: its clean-up waits for the next frame, with the microphone still open.
  useLayoutEffect(() => () => recordings.close(), []);
  const items = useRecords(async () => {
    // The registry and the saved clips load side by side, and the items come only after both.
    // `read` catches its own failure and puts the text in `recordings.error`, so unreadable
    // storage does not keep the items from coming.
    const [{ seasonRegistry }] = await Promise.all([
      import('../../content/seasons/registry.ts'),
      recordings.read(),
    ]);
    return recordingItems(seasonRegistry);
  }, []);

  return (
    <Card title="Voice recordings" data-testid="settings-recordings" class={styles.card}>
      <p>
        Record the sounds and words the lessons play.{' '}
        {isTouchDevice()
          ? 'For the big screen, record them on its laptop: only this phone plays what you record here.'
          : 'On this laptop, your recording replaces the built-in voice at once, on the big screen too.'}{' '}
        <strong>Adults only: never record a child.</strong>
      </p>
      <ul class={styles.tips}>
        <li>
          One person records all the letter sounds and English words, in clear Nigerian educated
          English.
        </li>
        <li>
          Sit in a quiet room. Press Record, wait a moment, say it once, press Stop. Silence at both
          ends is cut off.
        </li>
        <li>For a letter sound, say the sound only, not the letter name, with no “uh” after it.</li>
      </ul>
      <Loaded records={items} what="the list of sounds and words">
        {all => <RecordingList items={all} recordings={recordings} />}
      </Loaded>
    </Card>
  );
}
