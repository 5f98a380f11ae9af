import type { Gloss, LessonScript } from '../../course/lesson/lesson-script.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { igboWordAudioPath } from '../../course/story/story-deck.ts';
import { CONTRAST_PACKS } from '../../course/words/lists/contrast-packs.ts';
import { PHONEMES, type Phoneme, type SoundType } from '../../course/words/phonemes.ts';
import { tellingWord } from '../../course/words/sound-words.ts';
import { wordAudioPath } from '../../course/words/trap-drills.ts';
import { THEME_PACK_IDS } from '../../model/club-constants.ts';

export type RecordingKind = 'SOUND' | 'WORD' | 'IGBO';

/** One thing that an adult can record. */
export interface RecordingItem {
  readonly kind: RecordingKind;
  /** The clip that the recording replaces. */
  readonly path: string;
  readonly say: string;
  readonly hint: string;
  /** A word with this sound, where another sound is spelt alike. */
  readonly asIn?: string;
}

type Seasons = Pick<SeasonRegistry, 'with_content' | 'lessonsOf'>;

const HOW_TO_SAY: Record<SoundType, string> = {
  STRETCHABLE: 'hold the sound',
  VOWEL: 'vowel',
  BOUNCY: 'short and light, no "uh"',
};

/** Words that children must tell apart by ear, though no contrast pack holds them. */
const FURTHER_GROUPS = [
  ['as', 'at', 'sat'],
  ['hit', 'pad', 'pig', 'lap'],
];

/** All sounds, then all words, then all Igbo words. */
export function recordingItems(seasons: Seasons): RecordingItem[] {
  return [...PHONEMES.map(soundItem), ...wordItems(seasons), ...igboItems(seasons)];
}

/** The name of a recording in the downloaded file: `phonemes/s.wav`. */
export function recordingFileName(path: string): string {
  return decodeURIComponent(path.replace(/^audio\//, '').replace(/\.opus$/, '.wav'));
}

/** The glosses on the pages of a lesson's story. */
export function storyGlosses({ screens }: LessonScript): Gloss[] {
  return screens
    .flatMap(screen =>
      screen.layout_mode === 'WHOLE_CLASS' ? (screen.big_screen_ui.story?.pages ?? []) : [],
    )
    .flatMap(page => page.glosses ?? []);
}

function soundItem(sound: Phoneme): RecordingItem {
  const { audio_asset_path, grapheme, ipa, sound_type } = sound;
  const hint = `/${ipa.replaceAll('/', '')}/ · ${HOW_TO_SAY[sound_type]}`;
  return { kind: 'SOUND', path: audio_asset_path, say: grapheme, hint, asIn: tellingWord(sound) };
}

function wordItems({ with_content }: Seasons): RecordingItem[] {
  const pairs = with_content
    .flatMap(pack => Object.values(pack.red_alerts))
    .flatMap(({ pairs, model_pairs = [] }) => [...pairs, ...model_pairs])
    .map(({ left, right }) => [left, right]);
  const groups = [...CONTRAST_PACKS.map(pack => pack.words), ...FURTHER_GROUPS, ...pairs].map(
    group => group.map(word => word.toLowerCase()),
  );
  return [...new Set(groups.flat())]
    .sort((a, b) => a.localeCompare(b))
    .map(word => {
      const partners = new Set(groups.filter(group => group.includes(word)).flat());
      partners.delete(word);
      const hint = `Must sound different from: ${[...partners].sort().join(', ')}`;
      return { kind: 'WORD', path: wordAudioPath(word), say: word, hint };
    });
}

function igboItems({ lessonsOf }: Seasons): RecordingItem[] {
  const items = new Map<string, RecordingItem>();
  for (const { word, ig } of THEME_PACK_IDS.flatMap(lessonsOf).flatMap(storyGlosses)) {
    const path = igboWordAudioPath(word);
    if (items.has(path)) continue;
    items.set(path, { kind: 'IGBO', path, say: ig, hint: `English: ${word}` });
  }
  return [...items.values()].sort((a, b) => a.path.localeCompare(b.path));
}
