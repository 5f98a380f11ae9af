/** What screens show of a song before its recording is installed. */
export interface SoundSong {
  /** The sound's id. */
  readonly id: string;
  /** As printed. */
  readonly letter: string;
  /**
   * True only where the id is a single vowel letter.
   */
  readonly vowel: boolean;
  readonly title: string;
  readonly words: readonly [string, string];
  readonly seconds: number;
  readonly picture: SongCrop;
}

/** The part of a song's picture that serves as its still, in fractions of the whole. */
export interface SongCrop {
  /**
   * Left edge, as a share of the picture's width; `y` is the top edge, as a share of its height.
   */
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
}

/**
 * Each crop is centred on the 1280 pixels, as 291 + 698 / 2 = 640, and all three are about 2.33
 * times as wide as high. The heights 300, 270 and 430 equal the picture heights in `pageLayout`.
 * Keep these constants above the list: it is built while the module loads, and `song` reads
 * STANDARD as its default.
 */
const STANDARD = crop(291, 698, 300);
const NARROW = crop(326, 628, 270);
const WIDE = crop(140, 1000, 430);

export const SOUND_SONGS: readonly SoundSong[] = [
  song('s', 'Ada’s soft tyre', ['sat', 'sun'], 21),
  song('a', 'The mango', ['cat', 'bag'], 23, NARROW),
  song('t', 'Counting tomatoes', ['tap', 'tin'], 26),
  song('i', 'Fish and dish', ['fish', 'dish'], 18, WIDE),
  song('n', 'Grandma’s quick hum', ['net', 'hen'], 22),
  song('p', 'The pot lid', ['pot', 'pan'], 19),
  song('c_k', 'Knock on the door', ['cat', 'sack'], 21),
  song('e', 'The hen in the hat', ['hen', 'net'], 20),
  song('h', 'Grandma’s glasses', ['hut', 'hat'], 20),
  song('r', 'Roll the tyre', ['rat', 'rain'], 22),
  song('m', 'Hum to the baby', ['mat', 'mud'], 18),
  song('d', 'Off to school', ['dog', 'dad'], 16),
  song('g', 'The frog on the log', ['dog', 'bag'], 37),
  song('o', 'The round orange', ['pot', 'log'], 30),
  song('u', 'Where is my cup', ['cup', 'hut'], 30),
  song('l', 'Lift up the lamp', ['lamp', 'bell'], 32),
  song('f', 'Fan my face', ['fan', 'fog'], 32),
  song('b', 'The buds go pop', ['bus', 'bug'], 33),
];

function song(
  id: string,
  title: string,
  words: SoundSong['words'],
  seconds: number,
  picture = STANDARD,
): SoundSong {
  // The pattern spans the whole id, so `c_k` or an id of two vowels does not count.
  const vowel = /^[aeiou]$/.test(id);
  // Only the first underscore becomes a space: `c_k` is shown as `c k`.
  return { id, letter: id.replace('_', ' '), vowel, title, words, seconds, picture };
}

/** From pixels of the 1280 × 720 picture. */
function crop(left: number, width: number, height: number): SongCrop {
  // The top edge is the same for every crop, 18 / 720 = 0.025. STANDARD gets x = 291 / 1280, about
  // 0.227.
  return { x: left / 1280, y: 18 / 720, w: width / 1280, h: height / 720 };
}
