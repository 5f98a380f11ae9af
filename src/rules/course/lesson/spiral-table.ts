/*
 * Works out, while the module loads, which sounds the warm-up of each lesson but the last reviews.
 * Lessons are planned in order, because a shared map of when each sound was last seen feeds the
 * choices of the next lesson. Within a lesson today's sound is claimed first, then last week's,
 * then the older ones, and new sounds fill the places left up to six. A map from sound to track
 * records each claim, so that no sound comes twice in a plan.
 */
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import { quickCardsOf } from '../board/quick-cards.ts';
import { compareSounds, outlineSounds, type SoundTrack } from '../board/sound-cards.ts';

/** The sounds of one lesson's warm-up, from the longest unseen to today's. */
export interface SpiralPlan {
  readonly historical: readonly string[];
  readonly last_week: readonly string[];
  readonly today: readonly string[];
  /** The track that each sound was chosen for. */
  readonly tracks: ReadonlyMap<string, SoundTrack>;
}

/** How many older sounds each track gets. */
export const HISTORICAL_PER_TRACK = { B1: 2, B2: 1 } as const satisfies Record<SoundTrack, number>;

/** The sounds of each lesson's red-alert pairs, `L01` to `L12`. */
export const RED_ALERT_SOUNDS: readonly (readonly string[])[] = [
  ['a', 'o', 'ai', 'oa'],
  ['i', 'ee'],
  ['n', 'ng'],
  ['n', 'oo_long', 'oo_short'],
  ['p', 'c_k', 'x'],
  ['t', 'c_k', 'g', 'sh'],
  ['t', 'c_k', 'l', 'ch'],
  ['t', 'm', 'd'],
  ['a', 'o', 'ai', 'oa'],
  ['t', 'i', 'e', 'o', 'ai', 'oa', 'ee'],
  ['t', 'i', 'u', 'ee'],
  [],
];

/**
 * Must stay above `SPIRAL_TABLE`, whose initialiser runs `buildTable` at once and would throw on a
 * constant that is not set yet.
 */
const CARDS_IN_ALL = 6;
const SOUND_TRACKS: readonly SoundTrack[] = ['B1', 'B2'];

/** `L01` to `L11`. Every lesson counts on what the lessons before it have shown. */
export const SPIRAL_TABLE: readonly SpiralPlan[] = buildTable();

function buildTable(): SpiralPlan[] {
  const lastSeen = new Map<string, number>();
  return LESSON_IDS.slice(0, -1).map((_, index) => {
    const lessonNo = index + 1;
    // New sounds count as seen in the lesson that teaches them, even if its warm-up leaves them
    // out.
    for (const sound of SOUND_TRACKS.flatMap(track => outlineSounds(track, lessonNo))) {
      lastSeen.set(sound, lessonNo);
    }
    const plan = planOfLesson(lessonNo, lastSeen);
    for (const sound of plan.tracks.keys()) lastSeen.set(sound, lessonNo);
    return plan;
  });
}

function planOfLesson(lessonNo: number, lastSeen: ReadonlyMap<string, number>): SpiralPlan {
  const alert = RED_ALERT_SOUNDS[lessonNo - 1] ?? [];
  const alertFirst = (a: string, b: string) =>
    Number(alert.includes(b)) - Number(alert.includes(a));
  const longestUnseenFirst = (a: string, b: string) =>
    (lastSeen.get(a) ?? 0) - (lastSeen.get(b) ?? 0) || compareSounds(a, b);
  const tracks = new Map<string, SoundTrack>();
  const isFree = (sound: string) => !tracks.has(sound);

  // Claims up to `count` free sounds for the track, fewer when the candidates run out. Red-alert
  // sounds have priority only in the first round of a call: of the two older B1 sounds, the second
  // goes purely by longest unseen.
  const pick = (count: number, candidates: readonly string[], track: SoundTrack): string[] => {
    const picked: string[] = [];
    while (picked.length < count) {
      const isFirstRound = picked.length === 0;
      const [sound] = candidates
        .filter(isFree)
        .sort((a, b) => (isFirstRound ? alertFirst(a, b) : 0) || longestUnseenFirst(a, b));
      if (sound === undefined) break;
      tracks.set(sound, track);
      picked.push(sound);
    }
    return picked;
  };
  // The clamp matters for `L01`, where the older sounds ask for lessons up to -1: a negative end
  // makes `slice` count from the back and would return lessons still to come.
  const soundsOfLessons = (track: SoundTrack, upTo: number) =>
    LESSON_IDS.slice(0, Math.max(upTo, 0)).flatMap((_, i) => outlineSounds(track, i + 1));

  const lead: SoundTrack = lessonNo % 2 === 1 ? 'B1' : 'B2';
  const bothTracks: readonly SoundTrack[] = lead === 'B1' ? ['B1', 'B2'] : ['B2', 'B1'];
  const newSounds = bothTracks.flatMap(track =>
    outlineSounds(track, lessonNo).map(sound => ({ track, sound })),
  );

  const first = newSounds.find(({ sound }) => alert.includes(sound)) ?? newSounds[0];
  const today = first
    ? pick(1, [first.sound], first.track)
    : pick(1, soundsOfLessons(lead, lessonNo - 1), lead);

  const last_week = SOUND_TRACKS.flatMap(track => {
    const taught = outlineSounds(track, lessonNo - 1);
    const lessonBefore = LESSON_IDS[lessonNo - 2];
    const candidates =
      taught.length === 0 && lessonBefore ? quickCardsOf(track, lessonBefore) : taught;
    return pick(1, candidates, track);
  });
  const historical = SOUND_TRACKS.flatMap(track =>
    pick(HISTORICAL_PER_TRACK[track], soundsOfLessons(track, lessonNo - 2), track),
  );

  const chosenFor = (track: SoundTrack) => [...tracks.values()].filter(t => t === track).length;
  while (tracks.size < CARDS_IN_ALL) {
    // The track with fewer cards so far goes first; on a tie the stable sort keeps the lead track
    // in front. In `L02` one sound of today and two of last week leave three places, so today ends
    // with four.
    const inTurn = [...bothTracks].sort((a, b) => chosenFor(a) - chosenFor(b));
    const next = inTurn.flatMap(track =>
      outlineSounds(track, lessonNo)
        .filter(isFree)
        .sort((a, b) => alertFirst(a, b) || compareSounds(a, b))
        .map(sound => ({ track, sound })),
    )[0];
    if (!next) break;
    tracks.set(next.sound, next.track);
    today.push(next.sound);
  }
  return { historical, last_week, today: today.sort(compareSounds), tracks };
}
