/*
 * Turns a press on a sound button into playback and a status line for its row. A press first finds
 * out whether there is a recording, then plays either that or a placeholder tone, and reports the
 * outcome. Presses are numbered in a ref, so slow answers of earlier ones are dropped.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { RECORDABLE_PHONEMES } from '../../content/media/shipped-clips.ts';
import { phonemeClipStatus, playPhoneme, playPlaceholderTone } from '../../media/audio/playback.ts';
import { PHONEMES, phonemeOf } from '../../rules/course/words/phonemes.ts';

/** Two sounds can share their letters. */
const LABELS: Readonly<Record<string, string>> = {
  oo_long: 'oo · moon',
  oo_short: 'oo · book',
  th_unvoiced: 'th · thin',
  th_voiced: 'th · this',
};

export function soundLabel(soundId: string): string {
  // The assertion checks nothing at run time: an id outside LABELS has to be one that phonemeOf
  // knows.
  return LABELS[soundId] ?? phonemeOf(soundId)!.grapheme;
}

/** Plays a row's sound and says what was heard. Only the latest press has a status. */
export function useSoundSample() {
  const status = useSignal<{ rowId: string; text: string } | null>(null);
  const presses = useRef(0);

  async function play(rowId: string, soundId: string): Promise<void> {
    // With two quick presses the first holds 1 while the ref has moved on to 2, so its say calls
    // change nothing.
    const press = ++presses.current;
    const say = (text: string) => {
      if (press === presses.current) status.value = { rowId, text };
    };
    const index = PHONEMES.findIndex(({ id }) => id === soundId);
    const entry = PHONEMES[index]!;
    const label = soundLabel(soundId);
    const placeholder = `Played ${label}: placeholder sound, real recording coming.`;
    // An adult may have recorded a sound that does not ship.
    const hasClip =
      RECORDABLE_PHONEMES.has(soundId) || (await phonemeClipStatus(entry)) === 'RECORDING';
    // The status lookup may have taken a while. Returning here keeps an overtaken press from
    // starting its sound over the newer one.
    if (press !== presses.current) return;
    if (hasClip) {
      say(`Playing ${label}…`);
      say((await playPhoneme(entry, index)) === 'RECORDING' ? `Played ${label}.` : placeholder);
    } else {
      const hasStarted = await playPlaceholderTone(entry, index);
      say(hasStarted ? placeholder : `${label} could not be played on this device.`);
    }
  }

  // Reading the signal's value during render is what makes the calling component render again when
  // the status changes.
  return { status: status.value, play };
}
