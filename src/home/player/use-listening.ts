import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { sleep } from '../../base/sleep.ts';
import { RECORDED_WORDS } from '../../content/media/shipped-clips.ts';
import { clipPathForText, fetchSpeechAhead, resolveClip } from '../../data/media/clip-lookup.ts';
import { isSpeechIndexLoaded } from '../../data/media/speech-packs.ts';
import {
  type PhonemeSource,
  phonemeClipStatus,
  playClip,
  playPhoneme,
  playPlaceholderTone,
  stopSpeech,
} from '../../media/audio/playback.ts';
import { PHONEMES, type Phoneme, phonemeOf } from '../../rules/course/words/phonemes.ts';
import type { HomeStep } from '../../rules/home/home-step.ts';
import { spokenText } from '../../rules/home/play/step-texts.ts';

export function soundOfStep(step: HomeStep): Phoneme | undefined {
  return step.kind === 'SOUND' ? phonemeOf(step.phoneme) : undefined;
}

/** Then a child is told by the beep, and hears the sound at a later tap. */
const LONGEST_WAIT_MS = 150;
/** A line that hangs gives no answer for minutes. Then the note says to read on, until the clip comes. */
const LONGEST_SILENCE_MS = 4000;

/** Why a step can't be heard, if so, and what "Listen" played. */
export function useListening(step: HomeStep, next: HomeStep | undefined) {
  const phoneme = soundOfStep(step);
  const text = spokenText(step);
  const isRecordedWord = step.kind === 'WORD' && !!text && RECORDED_WORDS.has(text.toLowerCase());
  // New signals for each step: an answer that comes late goes to signals which nothing shows any more.
  const shown = useMemo(
    () => ({
      hasClip: signal(false),
      /** Known only once the list of the clips is loaded. */
      hasNoClip: signal(text === null),
      /** The recording is known, but it was not to be had. */
      isSilent: signal(false),
      played: signal<PhonemeSource | null>(null),
      isLeft: false,
    }),
    [step],
  );
  const { hasClip, hasNoClip, isSilent, played } = shown;
  useEffect(
    () => () => {
      shown.isLeft = true;
      // Who can't read takes what is heard for what the page says.
      stopSpeech();
    },
    [shown],
  );

  useEffect(() => {
    // Fetched while the child looks at the letter before, so that the tap does not wait for the line.
    for (const sound of [phoneme, next && soundOfStep(next)]) {
      if (sound) void phonemeClipStatus(sound);
    }
    void fetchSpeechAhead(text).then(() => next && fetchSpeechAhead(spokenText(next)));
    if (text === null) return;
    void clipPathForText(text).then(async path => {
      hasClip.value = path !== null;
      if (!path) hasNoClip.value = await isSpeechIndexLoaded();
    });
  }, [step]);

  async function listen(): Promise<void> {
    if (phoneme) played.value = await playAtOnce(phoneme);
    else if (text !== null) await speak(text);
  }

  async function speak(said: string): Promise<void> {
    const late = setTimeout(() => {
      isSilent.value = true;
    }, LONGEST_SILENCE_MS);
    const path = await clipPathForText(said);
    const isThere = path !== null && (await resolveClip(path)) !== null;
    clearTimeout(late);
    isSilent.value = !isThere;
    // On a weak line a word can come when the child already reads the next one: then it stays unsaid.
    if (isThere && !shown.isLeft && (await playClip(path))) played.value = 'RECORDING';
  }

  const canHear = !!phoneme || (!isSilent.value && (isRecordedWord || hasClip.value));
  const silence = canHear ? null : hasNoClip.value ? 'No recording yet' : 'Not loaded yet';
  return { silence, played: played.value, listen };
}

async function playAtOnce(phoneme: Phoneme): Promise<PhonemeSource> {
  const index = PHONEMES.indexOf(phoneme);
  const isLate = sleep(LONGEST_WAIT_MS).then(() => null);
  if (await Promise.race([phonemeClipStatus(phoneme), isLate])) return playPhoneme(phoneme, index);
  await playPlaceholderTone(phoneme, index);
  return 'PLACEHOLDER';
}
