/*
 * Holds the sounds the course teaches and derives the shapes that other modules use. The source is
 * one nested table, an inner list for a teaching group and an entry for a sound, in which position
 * carries meaning: it gives the group number and the order of the flat list. When the module
 * loads, the table is flattened into full records, with group number, clip path and review mark
 * filled in, and separately reduced to lists of ids. Two small functions work on ids afterwards,
 * one to merge look-alike sounds and one to find a record. The table must stand above both derived
 * lists, since they read it at once.
 */
import { phonemeAudioPath } from './phoneme-audio.ts';

/** How a sound is said: held, short and quick, or a vowel. */
export type SoundType = 'STRETCHABLE' | 'BOUNCY' | 'VOWEL';

/** How an English sound or spelling meets Igbo; written for the adults. */
export interface IgboTransferNote {
  /**
   * Sorts the notes by what the adult should do with them. A conflict is a sound that may be
   * confused with another and is worth practising; a blind spot is a spelling that works
   * differently in Igbo; a local accent is to be left alone; a bridge is something the children
   * can already say. In the table the conflicts are the notes that carry word pairs, though the
   * type does not enforce this.
   */
  readonly type:
    | 'PHONOLOGY_CONFLICT'
    | 'ORTHOGRAPHY_BLIND_SPOT'
    | 'LOCAL_ACCENT'
    | 'POSITIVE_BRIDGE';
  /**
   * Full sentences for the adult, with example words inside. Where a note also has pairs, keep the
   * two in step: the text on a speaks of pan and pen, and so does its pair. The sound of the entry
   * is not bound to the first word of a pair, as v lists fan before van.
   */
  readonly prompt_text: string;
  /** Words that differ only in this sound. */
  readonly minimal_pairs?: readonly (readonly [string, string])[];
  /** The evidence comes from other Igbo areas: the club lead has yet to confirm it. */
  readonly await_ruvena?: true;
}

/**
 * The complete record of one sound. Three of its fields, the group, the clip path and the review
 * mark, are not written in the table but added when the list is built, so they cannot drift away
 * from the position or the id of the entry.
 */
export interface Phoneme {
  /**
   * The key of a sound across the course, and it must be unique. It is also the file name of the
   * clip and the name that a word spec puts after a slash, as in `oo/oo_long`. Renaming one
   * therefore means changing the specs that name it, the rules that give it as their sound, and
   * the audio file.
   */
  readonly id: string;
  /** The teaching group, 1 to 7. */
  readonly jolly_group: number;
  /** The spelling as cards and screens show it. */
  readonly grapheme: string;
  /**
   * The letters that may stand for this sound in a word, used for reading and not for show. The
   * entry `c_k` shows the difference: its card text is `c k`, with a space, while its spellings
   * are c, k and ck. Both oo sounds list oo and both th sounds list th, so a spec must say which
   * is meant. Spellings learned as patterns, such as ay or igh, are kept with the pattern rules
   * instead.
   */
  readonly spellings: readonly string[];
  /**
   * Written between slashes. Two entries hold two sounds in one, `/ks/` for x and `/kw/` for qu,
   * yet each counts as a single sound in a word: box has three boxes.
   */
  readonly ipa: string;
  /**
   * More than a hint for saying the sound: the builder of pattern words takes VOWEL as a vowel and
   * the other two as consonants. A wrong value here would move blends, stops and beats. Since qu
   * is not a vowel, the s and qu of square form the opening blend squ.
   */
  readonly sound_type: SoundType;
  /**
   * Points to the long clip and is made from the id: `c_k` gives `audio/phonemes/c_k.opus`. The
   * short clip has no field of its own; its path is derived from this one, so both files must
   * carry the same name.
   */
  readonly audio_asset_path: string;
  /** What the children do while they say the sound. */
  readonly action_cue: string;
  /**
   * Absent for half of the sounds: 21 of the 42 have a note. Code that shows notes has to cope
   * with a sound that has none.
   */
  readonly igbo_transfer_note?: IgboTransferNote;
  /**
   * The type allows no value but true, so a record cannot be marked as reviewed without changing
   * the type first.
   */
  readonly needs_review: true;
}

/**
 * What an author writes for a sound. Leaving out the three derived fields makes the compiler
 * complain if somebody types a group number or a clip path into an entry, where the value would be
 * overwritten anyway.
 */
type SoundEntry = Omit<Phoneme, 'jolly_group' | 'audio_asset_path' | 'needs_review'>;

/**
 * The order here is data. An inner list is a teaching group, so its index plus 1 is the group
 * number: `c_k` opens the second list and belongs to group 2. Moving an entry to another list
 * changes when its sound is taught and which words count as readable by then, and the specs of the
 * first word bank would have to move with it. Within a list the order still matters, because the
 * flat list and the id lists copy it. The tests expect seven lists of six, distinct cues, and oo
 * and th as the only shared spellings.
 */
const GROUPS: readonly (readonly SoundEntry[])[] = [
  [
    {
      id: 's',
      grapheme: 's',
      spellings: ['s', 'ss'],
      ipa: '/s/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Press your palms together slowly, like a tyre losing air, and hiss sss.',
    },
    {
      id: 'a',
      grapheme: 'a',
      spellings: ['a'],
      ipa: '/æ/',
      sound_type: 'VOWEL',
      action_cue: 'Open your mouth and both hands wide, as if a mango fell, and say a, a, a.',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'The a in pan and the e in pen can sound the same here. Open the mouth wide for pan and only a little for pen.',
        minimal_pairs: [['pan', 'pen']],
      },
    },
    {
      id: 't',
      grapheme: 't',
      spellings: ['t', 'tt'],
      ipa: '/t/',
      sound_type: 'BOUNCY',
      action_cue: 'Tap one finger on the table, short and sharp, once for each t.',
    },
    {
      id: 'i',
      grapheme: 'i',
      spellings: ['i'],
      ipa: '/ɪ/',
      sound_type: 'VOWEL',
      action_cue: 'Hold up one finger and say i, i, i, short and small.',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'Igbo i is close to the long English ee, so sit can sound like seat. Keep the i in sit and pin short and quick.',
        minimal_pairs: [
          ['sit', 'seat'],
          ['pin', 'pen'],
        ],
      },
    },
    {
      id: 'p',
      grapheme: 'p',
      spellings: ['p'],
      ipa: '/p/',
      sound_type: 'BOUNCY',
      action_cue: 'Hold your palm in front of your lips and pop a puff of air on it for each p.',
    },
    {
      id: 'n',
      grapheme: 'n',
      spellings: ['n'],
      ipa: '/n/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Put one finger on the side of your nose and feel it hum nnn.',
    },
  ],
  [
    {
      id: 'c_k',
      grapheme: 'c k',
      spellings: ['c', 'k', 'ck'],
      ipa: '/k/',
      sound_type: 'BOUNCY',
      action_cue: 'Knock one fist on your palm, as if you crack a palm kernel, once for each k.',
      igbo_transfer_note: {
        type: 'ORTHOGRAPHY_BLIND_SPOT',
        prompt_text:
          'Igbo writes this sound with k and never with c alone. In English c, k and ck all say it: cat, kit, duck.',
      },
    },
    {
      id: 'e',
      grapheme: 'e',
      spellings: ['e'],
      ipa: '/e/',
      sound_type: 'VOWEL',
      action_cue: 'Lift your eyebrows, point at the floor and ask e, e, e?',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'Igbo e lies between the e in get and the ai sound in gate. Keep English e short and still: pen, get.',
        minimal_pairs: [
          ['pen', 'pin'],
          ['get', 'gate'],
        ],
      },
    },
    {
      id: 'h',
      grapheme: 'h',
      spellings: ['h'],
      ipa: '/h/',
      sound_type: 'BOUNCY',
      action_cue: 'Hold up both hands, as if they held glasses, and breathe on them: h, h, h.',
    },
    {
      id: 'r',
      grapheme: 'r',
      spellings: ['r'],
      ipa: '/r/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Roll your hands round and round, like a wheel, and growl rrr.',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'In some Igbo areas r and l change places, so correct can sound like collect. Work on it only if you hear it: for r the tongue touches nothing, for l it touches the top of the mouth.',
        minimal_pairs: [['correct', 'collect']],
        await_ruvena: true,
      },
    },
    {
      id: 'm',
      grapheme: 'm',
      spellings: ['m'],
      ipa: '/m/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Touch your closed lips with one finger and hum mmm.',
    },
    {
      id: 'd',
      grapheme: 'd',
      spellings: ['d'],
      ipa: '/d/',
      sound_type: 'BOUNCY',
      action_cue: 'Put your tongue behind your top teeth and nod once for each short d.',
    },
  ],
  [
    {
      id: 'g',
      grapheme: 'g',
      spellings: ['g', 'gg'],
      ipa: '/ɡ/',
      sound_type: 'BOUNCY',
      action_cue: 'Put one hand on your throat and feel it puff, like a frog’s, for each g.',
      igbo_transfer_note: {
        type: 'ORTHOGRAPHY_BLIND_SPOT',
        prompt_text:
          'Igbo joins g to other letters: gb, gh and gw are one sound each. In English g says its own sound: dog, big, grass.',
      },
    },
    {
      id: 'o',
      grapheme: 'o',
      spellings: ['o'],
      ipa: '/ɒ/',
      sound_type: 'VOWEL',
      action_cue: 'Make a round mouth, draw a ring around it with one finger and say o, o, o.',
    },
    {
      id: 'u',
      grapheme: 'u',
      spellings: ['u'],
      ipa: '/ʌ/',
      sound_type: 'VOWEL',
      action_cue: 'Lift both shoulders and let them drop, once for each short u.',
      igbo_transfer_note: {
        type: 'LOCAL_ACCENT',
        prompt_text:
          'Many people here say the u in cup close to o. That is the local accent: let it go. Watch the last sound instead: bus, not bu.',
      },
    },
    {
      id: 'l',
      grapheme: 'l',
      spellings: ['l', 'll'],
      ipa: '/l/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Lift one hand slowly, as if it held a lamp, and sing lll.',
    },
    {
      id: 'f',
      grapheme: 'f',
      spellings: ['f', 'ff'],
      ipa: '/f/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Put your top teeth on your bottom lip, fan your face and blow a long, soft fff.',
    },
    {
      id: 'b',
      grapheme: 'b',
      spellings: ['b'],
      ipa: '/b/',
      sound_type: 'BOUNCY',
      action_cue: 'Shut your lips and both fists and pop them open, one short b for each pop.',
    },
  ],
  [
    {
      id: 'ai',
      grapheme: 'ai',
      spellings: ['ai'],
      ipa: '/eɪ/',
      sound_type: 'VOWEL',
      action_cue: 'Wave big and slow, as if Grandma is far away, and say ai.',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'English ai slides from e to i. Igbo e stays still, so gate can sound like get. Let the sound move: rain, tail, gate.',
        minimal_pairs: [['gate', 'get']],
      },
    },
    {
      id: 'j',
      grapheme: 'j',
      spellings: ['j'],
      ipa: '/dʒ/',
      sound_type: 'BOUNCY',
      action_cue: 'Jump once on the spot, with soft feet, for each j.',
    },
    {
      id: 'oa',
      grapheme: 'oa',
      spellings: ['oa'],
      ipa: '/əʊ/',
      sound_type: 'VOWEL',
      action_cue: 'Row a boat with both arms and say oa until your lips are round.',
      igbo_transfer_note: {
        type: 'LOCAL_ACCENT',
        prompt_text:
          'Many people here say the oa in boat as one long, still o. That is the local accent: let it go. Watch the spelling: boat, goat and road have oa.',
      },
    },
    {
      id: 'ie',
      grapheme: 'ie',
      spellings: ['ie'],
      ipa: '/aɪ/',
      sound_type: 'VOWEL',
      action_cue: 'Tie a big knot in the air with both hands and say ie.',
    },
    {
      id: 'ee',
      grapheme: 'ee',
      spellings: ['ee'],
      ipa: '/iː/',
      sound_type: 'VOWEL',
      action_cue: 'Smile wide, point at both ends of your smile and hold a long ee.',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'Seat and sit can sound the same here. Smile and hold the sound long in seat, then say sit short.',
        minimal_pairs: [['seat', 'sit']],
      },
    },
    {
      id: 'or',
      grapheme: 'or',
      spellings: ['or'],
      ipa: '/ɔː/',
      sound_type: 'VOWEL',
      action_cue: 'Point to the door with a long arm and say a long or.',
      igbo_transfer_note: {
        type: 'LOCAL_ACCENT',
        prompt_text:
          'Many people here say the or in corn like a plain o. That is the local accent: let it go. Watch the spelling: corn, fork and horn have or.',
      },
    },
  ],
  [
    {
      id: 'z',
      grapheme: 'z',
      spellings: ['z', 'zz'],
      ipa: '/z/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Let one finger fly about like a mosquito and buzz zzz.',
    },
    {
      id: 'w',
      grapheme: 'w',
      spellings: ['w'],
      ipa: '/w/',
      sound_type: 'BOUNCY',
      action_cue: 'Push your lips out and flap your elbows like wings, one quick w for each flap.',
    },
    {
      id: 'ng',
      grapheme: 'ng',
      spellings: ['ng'],
      ipa: '/ŋ/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Pull the rope of a big bell with both hands and let ng ring on.',
      igbo_transfer_note: {
        type: 'POSITIVE_BRIDGE',
        prompt_text:
          'English ng is close to Igbo ṅ. In English it comes at the end of a word: ring, song.',
      },
    },
    {
      id: 'v',
      grapheme: 'v',
      spellings: ['v'],
      ipa: '/v/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Put your top teeth on your bottom lip, hold the wheel of a van and buzz vvv.',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'In some Igbo areas v is said like f, so van can sound like fan. Work on it only if you hear it: with a hand on the throat, v buzzes and f does not.',
        minimal_pairs: [['fan', 'van']],
        await_ruvena: true,
      },
    },
    {
      id: 'oo_long',
      grapheme: 'oo',
      spellings: ['oo'],
      ipa: '/uː/',
      sound_type: 'VOWEL',
      action_cue: 'Follow the moon slowly across the sky with one finger and say a long oo.',
    },
    {
      id: 'oo_short',
      grapheme: 'oo',
      spellings: ['oo'],
      ipa: '/ʊ/',
      sound_type: 'VOWEL',
      action_cue: 'Open and shut your hands like a small book and say a short oo each time.',
    },
  ],
  [
    {
      id: 'y',
      grapheme: 'y',
      spellings: ['y'],
      ipa: '/j/',
      sound_type: 'BOUNCY',
      action_cue: 'Punch the air, as if your team has won, and say one quick y for each punch.',
    },
    {
      id: 'x',
      grapheme: 'x',
      spellings: ['x'],
      ipa: '/ks/',
      sound_type: 'BOUNCY',
      action_cue: 'Cross your arms like the letter x and say k-s quickly.',
      igbo_transfer_note: {
        type: 'ORTHOGRAPHY_BLIND_SPOT',
        prompt_text:
          'Igbo has no letter x. In English it is two sounds said fast, k and s: box, six, fox.',
      },
    },
    {
      id: 'ch',
      grapheme: 'ch',
      spellings: ['ch'],
      ipa: '/tʃ/',
      sound_type: 'BOUNCY',
      action_cue: 'Chop okra with the side of your hand, one ch for each chop.',
      igbo_transfer_note: {
        type: 'POSITIVE_BRIDGE',
        prompt_text:
          'Children know ch from Igbo names: Chidi, Chika. English ch says the same sound: chin, chop, lunch.',
      },
    },
    {
      id: 'sh',
      grapheme: 'sh',
      spellings: ['sh'],
      ipa: '/ʃ/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Rock a sleeping baby in your arms and whisper shhh.',
      igbo_transfer_note: {
        type: 'POSITIVE_BRIDGE',
        prompt_text:
          'The Igbo alphabet has sh too, and it says the same sound. English uses it at both ends of a word: ship, shop, fish.',
      },
    },
    {
      id: 'th_voiced',
      grapheme: 'th',
      spellings: ['th'],
      ipa: '/ð/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Show the tip of your tongue, cover both ears and hear th buzz.',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'Igbo has no th, so this can sound like dis. Show the tongue between the teeth once, feel the buzz and read on: this, that, then.',
        minimal_pairs: [['this', 'dis']],
      },
    },
    {
      id: 'th_unvoiced',
      grapheme: 'th',
      spellings: ['th'],
      ipa: '/θ/',
      sound_type: 'STRETCHABLE',
      action_cue: 'Show the tip of your tongue and blow a soft th on a hot spoon.',
      igbo_transfer_note: {
        type: 'PHONOLOGY_CONFLICT',
        prompt_text:
          'Igbo has no th, so thin can sound like tin. Show the tongue between the teeth once, blow softly and read on: thin, thick, three.',
        minimal_pairs: [['thin', 'tin']],
      },
    },
  ],
  [
    {
      id: 'qu',
      grapheme: 'qu',
      spellings: ['qu'],
      ipa: '/kw/',
      sound_type: 'BOUNCY',
      action_cue: 'Set a crown on your head like a queen and say one quick qu.',
      igbo_transfer_note: {
        type: 'POSITIVE_BRIDGE',
        prompt_text:
          'English qu says the Igbo kw in akwa, so children can say it already. Only the letters are new: quick, queen.',
      },
    },
    {
      id: 'ou',
      grapheme: 'ou',
      spellings: ['ou'],
      ipa: '/aʊ/',
      sound_type: 'VOWEL',
      action_cue: 'Pull your hand back, as if a pot is hot, and cry ou!',
    },
    {
      id: 'oi',
      grapheme: 'oi',
      spellings: ['oi'],
      ipa: '/ɔɪ/',
      sound_type: 'VOWEL',
      action_cue: 'Rub oil into your hands and say oi, sliding from o to i.',
    },
    {
      id: 'ue',
      grapheme: 'ue',
      spellings: ['ue'],
      ipa: '/juː/',
      sound_type: 'VOWEL',
      action_cue: 'Hold out both hands to a friend, as if to say you, and say ue.',
    },
    {
      id: 'er',
      grapheme: 'er',
      spellings: ['er'],
      ipa: '/ɜː/',
      sound_type: 'VOWEL',
      action_cue: 'Tap your chin, as if you are thinking, and hold a long er.',
      igbo_transfer_note: {
        type: 'LOCAL_ACCENT',
        prompt_text:
          'Many people here say the er in her close to a plain e or a. That is the local accent: let it go. Watch the spelling: her, fern and herb have er.',
      },
    },
    {
      id: 'ar',
      grapheme: 'ar',
      spellings: ['ar'],
      ipa: '/ɑː/',
      sound_type: 'VOWEL',
      action_cue: 'Tip your head back, open wide for the doctor and hold a long ar.',
      igbo_transfer_note: {
        type: 'LOCAL_ACCENT',
        prompt_text:
          'Many people here say the ar in farm like a plain a. That is the local accent: let it go. Watch the spelling: farm, car and star have ar.',
      },
    },
  ],
];

/** The 42 sounds of the course; their order here is the order of sounds everywhere. */
export const PHONEMES: readonly Phoneme[] = GROUPS.flatMap((sounds, index) =>
  sounds.map(
    (sound): Phoneme => ({
      ...sound,
      jolly_group: index + 1,
      audio_asset_path: phonemeAudioPath(sound.id),
      needs_review: true,
    }),
  ),
);

/** The sound ids of the seven teaching groups, six a group, in teaching order. */
export const JOLLY_GROUPS: readonly (readonly string[])[] = GROUPS.map(sounds =>
  sounds.map(sound => sound.id),
);

/** One name for sounds that a letter card cannot tell apart: `oo_long` and `oo_short` are `oo`. */
export function normaliseSoundId(id: string): string {
  // `c_k` needs its own case, because the ending rule would leave it as it is. Otherwise one
  // ending is cut off: `oo_short` becomes `oo`, `th_voiced` and `th_unvoiced` both become `th`,
  // and an id such as `ai` passes through unchanged. Running the function on its own result
  // changes nothing more. The merged names `ck`, `oo` and `th` are not ids of the table, so use
  // them to compare sounds and not to look one up.
  return id === 'c_k' ? 'ck' : id.replace(/_(long|short|voiced|unvoiced)$/, '');
}

/**
 * Finds the record of a sound by its exact id. Null and undefined are accepted so that a segment's
 * sound can be passed in as it is, including the null of a silent e.
 */
export function phonemeOf(id: string | null | undefined): Phoneme | undefined {
  // No entry has a missing or empty id, so null, undefined and an empty string all give undefined.
  // So do the extra sounds of the pattern rules, such as `schwa` or `air`, which are not among the
  // taught sounds. The caller has to handle that result.
  return PHONEMES.find(phoneme => phoneme.id === id);
}
