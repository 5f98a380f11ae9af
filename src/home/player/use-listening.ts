import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { RECORDABLE_PHONEMES, RECORDED_WORDS } from '../../content/media/shipped-clips.ts';
import { clipPathForText } from '../../data/media/clip-lookup.ts';
import {
  type PhonemeSource,
  phonemeClipStatus,
  playPhoneme,
  speakText,
} from '../../media/audio/playback.ts';
import { PHONEMES, type Phoneme, phonemeOf } from '../../rules/course/words/phonemes.ts';
import type { HomeStep } from '../../rules/home/home-step.ts';
import { spokenText } from '../../rules/home/play/step-texts.ts';

export function soundOfStep(step: HomeStep): Phoneme | undefined {
  return step.kind === 'SOUND' ? phonemeOf(step.phoneme) : undefined;
}

/** Whether a step can be heard, and what "Listen" played. */
export function useListening(step: HomeStep) {
  const phoneme = soundOfStep(step);
  const text = spokenText(step);
  const isRecordedWord = step.kind === 'WORD' && !!text && RECORDED_WORDS.has(text.toLowerCase());
  // New signals for each step: an answer that comes late goes to signals which nothing shows any more.
  const { hasClip, played } = useMemo(
    () => ({ hasClip: signal(false), played: signal<PhonemeSource | null>(null) }),
    [step],
  );

  useEffect(() => {
    // Fetched while the child looks at the letter, so that the tap does not wait for the line.
    if (phoneme && RECORDABLE_PHONEMES.has(phoneme.id)) void phonemeClipStatus(phoneme);
    if (text === null) return;
    void clipPathForText(text).then(path => {
      hasClip.value = path !== null;
    });
  }, [step]);

  async function listen(): Promise<void> {
    if (phoneme) played.value = await playPhoneme(phoneme, PHONEMES.indexOf(phoneme));
    // `speakText` takes a recorded word before the speech packs.
    else if (text !== null && (await speakText(text))) played.value = 'RECORDING';
  }

  return { canHear: !!phoneme || isRecordedWord || hasClip.value, played: played.value, listen };
}
