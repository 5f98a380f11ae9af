/*
 * Checks in a real browser that a clip in the voice store reaches the audio check dialog, both in
 * its count and in its playback.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { deleteVoiceStore, putClip } from '../../data/media/voice-store.ts';
import { phonemeAudioPath } from '../../rules/course/words/phoneme-audio.ts';
import { aRecording } from '../../testing/media/sounds.ts';
import { mount } from '../../testing/mount.tsx';
import { createAudition } from '../audition/audition.ts';
import { AudioCheck } from './AudioCheck.tsx';
import { lessonMap } from './lesson-map.ts';

test('a sound that an adult has recorded counts as recorded, and plays', async () => {
  // Registered before the clip is stored, so the store is emptied even when a later step fails.
  onTestFinished(deleteVoiceStore);
  await putClip(aRecording(phonemeAudioPath('g'), 0.1));
  // With no club or sessions, the query is what names the lesson.
  const map = lessonMap({
    club: null,
    sessions: null,
    students: [],
    teams: [],
    today: '2026-02-07',
    query: new URLSearchParams('lesson=L05'),
    storedLevel: null,
  });
  mount(<AudioCheck map={map} audition={createAudition()} onClose={() => undefined} />);
  const dialog = page.getByTestId('audio-check-dialog');
  await expect.element(dialog).toHaveTextContent('; 1 still need a recording.');
  // The exact name keeps other buttons that begin with "Play g" from matching.
  await dialog.getByRole('button', { name: 'Play g', exact: true }).click();
  await expect.element(dialog).toHaveTextContent('Played g.');
});
