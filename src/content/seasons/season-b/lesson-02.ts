/*
 * Builds the second lesson of Season B from one literal that seasonLesson receives when the module
 * loads. The stations, game and books practise the sounds and letter blends named in focus, and
 * the screens guide the room through them step by step. Because the screens repeat facts from the
 * other fields as plain text, the two sides have to be edited together: P4 counts eight words to
 * blend and gives “A seed” as what wakes Frog, and P5 gives Duck as the one who has the corn. P5
 * also reaches back to the first lesson, whose words at, sat, rain, pail and toad serve for
 * catching up.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { dictation, sentences, soundButtons, soundPairs, wordChain } from '../station-tools.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * The lesson and its B2 sound pairs share this one alert, so a change to the L02 entry reaches
 * both. The “peep or pip” in the P4 text for A1 is a separate string and has to be brought into
 * line by hand. The pairs stand second among the B2 stations, after the chain from reed to feet
 * and before the words with sound buttons, because the P4 text walks through them in that order.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L02;

/**
 * A word chain changes one sound at each step: t|a|p becomes t|i|p, then s|i|p, and r|ee|d becomes
 * s|ee|d. A bar parts sounds, not letters, so g|r|ee|n has four. A new link that changes two
 * sounds would break the pattern. The three dictation words for B1 also appear among its sound
 * buttons, so the children have blended them before they write. The B1 book keeps to the letters
 * s, a, t, i, p and n. Each game list holds nine words, and the INT_ADV words all start with dr,
 * gr, br or tr, the blends that P6 has these groups whisper first.
 */
export const LESSON_02 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'Green Reeds by the Stream', ig: 'Ahịhịa N’akụkụ Iyi' },
  focus: {
    B1: 'Add i, p and n, and blend short words: tin, sip, nap.',
    B2: 'Read words with ie, ee and or: tie, reed, storm.',
    INT: 'Card #B02: glue dr, gr, br and tr; one minute of paired reading; find the silly words.',
    ADV: 'Card #B02: nouns in black; capital letters for the names of rivers and places.',
  },
  story: {
    title: 'The Tin in the Reeds',
    completion: { page: 1, word: 'water' },
    pages: [
      {
        text: 'Ada and Obi walk to the stream with a bucket to fetch water.',
        picture: picturePlaceholder(
          'ph-sb02-walk',
          'A girl with a bucket and a small boy walk down a path to a stream.',
        ),
        glosses: igbo('stream'),
      },
      {
        text: 'Clink, clank! Something knocks in the green reeds. Is it a crab?',
        picture: picturePlaceholder(
          'ph-sb02-reeds',
          'The two children bend down and peep into tall green reeds at the edge of the water.',
        ),
      },
      {
        text: 'No, it is a dirty old tin. Obi pulls it out with a stick.',
        picture: picturePlaceholder(
          'ph-sb02-tin',
          'The boy lifts a rusty, dripping tin out of the stream on the end of a stick.',
        ),
      },
      {
        text: 'Now the water is clean. Obi drums on the tin all the way home!',
        picture: picturePlaceholder(
          'ph-sb02-clean',
          'The girl carries a bucket of clear water away from the sparkling stream; the boy drums on the tin.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Keeping water clean',
    tiers: {
      LITERAL: { question: 'What does Obi pull out of the reeds?', answer: 'A dirty old tin' },
      SEQUENCE: {
        question: 'What happens after the children come to the stream?',
        listen_for:
          'They hear a knock, look in the reeds and pull out a tin. Ask: “What does Obi do with it on the way home?”',
        igbo_hint: igbo('stream'),
      },
      INFERENCE: {
        question: 'Why does Obi not throw the tin back into the reeds?',
        listen_for:
          'It would make the water dirty again, and people drink that water. Ask: “Why does he use a stick and not his hand?”',
      },
      MORAL: {
        question: 'Many families use one stream. How can you keep it clean?',
        listen_for:
          'Throw nothing in, wash far from where people fetch, carry rubbish away. Ask: “Where does your water come from?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('t|a|p t|i|p s|i|p s|i|t p|i|t p|a|t p|a|n'),
      soundButtons('t|i|n p|i|n n|a|p s|i|p n|i|p s|n|a|p s|p|i|n'),
      dictation('t|i|n n|a|p s|i|p'),
    ],
    B2: [
      wordChain('r|ee|d s|ee|d n|ee|d f|ee|d f|ee|t'),
      soundPairs(RED_ALERT),
      soundButtons('r|ee|d d|ee|p g|r|ee|n t|r|ee t|ie c|r|ie|d c|or|n s|t|or|m'),
      sentences(
        'Frog lies in green reeds.',
        'A storm bends a big tree.',
        'A seed drops on Frog. Bop!',
        'Frog cries, “Stop it! Frogs need sleep!”',
      ),
    ],
    INT: {
      card_id: '#B02',
      steps: [
        'Slide dr, gr, br and tr with A3. Then read for one minute with your partner.',
        'Read Fishing with Dad. Three words are silly: find them and mend them.',
      ],
    },
    ADV: {
      card_id: '#B02',
      steps: [
        'Underline the nouns in black. Pat your knees for each one.',
        'Give every river and town its capital letter, then check with A3.',
      ],
    },
  },
  game: {
    B1: ['tin', 'pin', 'nap', 'sip', 'tap', 'tip', 'pan', 'pit', 'sit'],
    B2: ['reed', 'deep', 'green', 'tree', 'tie', 'pie', 'corn', 'storm', 'horn'],
    INT_ADV: ['drip', 'drop', 'drum', 'grab', 'grass', 'brook', 'bring', 'trip', 'trunk'],
  },
  books: {
    // The tin floats on a stream, and Titi scoops the ant out with her pan.
    B1: {
      title: 'Spin, Tin, Spin',
      warmup: ['at', 'sat', 'tin', 'spin'],
      pages: [
        'An ant in a tin',
        'tin · ant · pan · spin',
        'An ant sits in a tin.',
        'It spins. Spin, tin, spin!',
        'Tap! It tips!',
        '“Titi! A pan, Titi! A pan!”',
        'An ant naps in Titi’s pan.',
        'Is it in a tin? Is it in a pan?',
      ],
    },
    B2: {
      title: 'A Tug in the Reeds',
      warmup: ['rain', 'toad', 'reed', 'corn'],
      pages: [
        'Obi and his corn',
        'corn · reeds · ties · cries · eel',
        'Obi ties corn on a stick.',
        'Obi lies in green reeds. A tug!',
        '“A big eel for Dad!” cries Obi.',
        'Obi tugs and tugs. Up pops a duck!',
        'Duck keeps Obi’s corn. Obi keeps a stick.',
        'Did Obi get an eel? Did Duck get corn?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal, then fetch the sounds from the stream. Dip both hands down, lift them, show the card and say its sound with the action; the class copies you. Do this for every card. When a sound comes with “u” behind it, say: “That one is muddy. Let us fetch it clean”, and say it again, short.',
        'Dip, lift, show the card: sound and action. Fetch it clean.',
      ],
      A2: [
        'Stay with the youngest and do the new actions slowly: hold up one finger for i, puff on your palm for p. When a child mixes them up, do just that one together three times.',
        'With the youngest: one finger for i, a puff for p.',
      ],
      A3: [
        'Put a bag of bottle caps on each mat and check that each has s, a, t, i, p and n. Lay BLACK pencils on the Advanced table. Seat late children and do the next action with them.',
        'Caps on the mats. BLACK pencils for Advanced. Seat late children.',
      ],
      ALL: 'Fetch the sound: say it and do its action.',
    },
    P2: {
      A1: [
        'Read “The Tin in the Reeds” one page at a time, your finger under the words. On page 1 stop before the last word and let them say “water”; tap “stream” to show the Igbo. After page 2 knock twice on the table and ask: “What is in the reeds?” On page 4 everybody drums on their knees. When nobody guesses, ask: “Is it alive, or not?”',
        'Page 1: they say “water”. Page 2: “What is in the reeds?”',
      ],
      A2: [
        'Sit with the youngest and point to the bucket, the reeds and the tin. Let them hold up their arms and sway like reeds on page 2. When they sway on, whisper: “Still! Obi is looking.”',
        'Point to bucket, reeds and tin. Sway like reeds.',
      ],
      A3: [
        'Whisper to the older readers: “Find two words that are opposites.” They show thumbs up when they have dirty on page 3 and clean on page 4.',
        'Older readers find the opposites: dirty and clean.',
      ],
      ALL: 'Guess what knocks in the reeds. Then drum with Obi.',
    },
    P3: {
      A1: [
        'Teach F1 the new sounds: hold up one finger for i, puff on your palm for p, feel your nose hum for n. On the sound pages the story and the action come first, then two words to blend, tap and build: it and sit, pat and tip, nap and tin. Ask at each word: “Where is the new sound?” (In tip it comes last.) When they say “tipu”, shut your lips on the p and let everybody do the same.',
        'New i, p, n: story, action, then blend, tap and build.',
      ],
      A2: [
        'Put the big caps ee, ie and or into {a bowl} in the offline corner, and let F2 fish for them. Say reed, tie or corn; a child fishes out the cap that the word needs, and the group builds the rest. When the wrong cap comes out, say the word again and stretch its middle: “reeeed”.',
        'Offline: fish for ee, ie, or. Build reed, tie, corn.',
      ],
      A3: [
        'Give out {the Book Circle’s chapter book}, and paper for three vocabulary cards on the next chapter; after that its readers help F1. Start card #B02 at the Intermediate table: say “dr, drip”, never “di-rip”, and start and end the minute of paired reading with one clap. Halfway through, go to the Advanced table and call “river”, “run”, “bucket”: they pat their knees for the nouns. When someone is unsure, ask: “Can you see it or touch it?”',
        'Book Circle: chapter, word cards. Intermediate: blends, one minute. Halfway: Advanced, nouns.',
      ],
      B1: 'Blend the word. Where is the new sound?',
      B2: 'Fish for the right cap and build the word.',
      INT: 'Glue the first two sounds. Read for one minute.',
      ADV: 'Find the nouns and pat your knees.',
    },
    P4: {
      A1: [
        'Open with the quick cards. Then teach F2 the caps ie, ee and or: tie a knot, smile wide, point to the door. Read the chain from reed to feet and build three words. Say peep or pip, and let them point to the word they heard; tell them that seat has the same long sound. Blend the eight words, and read about Frog with the buttons and again without. Ask: “What wakes Frog?” (A seed.) When tree turns into “tiree”, say t and r in one go: “tr, tree”.',
        'New ie, ee, or. Peep or pip? Read about Frog twice.',
      ],
      A2: [
        'Put the caps s, a, t, i, p and n into {an empty tin}, and let F1 shake them out in the offline corner. Say tin, pan, sit and nap, one at a time; they find the three caps and read the word with a finger under it. When a cap is in the wrong place, read what lies there and ask: “Is that our word?”',
        'Offline: shake the caps out. Build tin, pan, sit, nap.',
      ],
      A3: [
        'Start at the Advanced table and ask: “Which nouns are names? How does a reader see that?” (A capital letter.) Halfway through, go to the Intermediate table and hear Fishing with Dad. The silly words are truck, tree and hat. When they miss one, read that line again and ask: “Can you see that?”',
        'First Advanced: capitals for names. Halfway: hear Fishing with Dad.',
      ],
      B2: 'Long or short? Point. Then read about Frog.',
      B1: 'Find three caps and read your word.',
      INT: 'Find the three silly words and mend them.',
      ADV: 'Show A3 the capital letters you gave.',
    },
    P5: {
      A1: [
        'Check the first half of this week’s phone list in a quiet corner, one child at a time, two or three minutes each. Do not help: after three seconds point to the next word. Say no result aloud. When your list is empty, let a pair read you “Spin, Tin, Spin”.',
        'First half of the phone list, two or three minutes each.',
      ],
      A2: [
        'Check the second half of the list in the other corner, two or three minutes each. Seat the child with the back to the room, and do not help. When your list is empty, hear “A Tug in the Reeds” and ask: “Who has the corn at the end?” (Duck.)',
        'Second half of the list. No list: hear “A Tug in the Reeds”.',
      ],
      A3: [
        'Give each child who is back after a missed lesson five minutes with last week’s words: at and sat for F1; rain, pail and toad for F2. Then remind the buddies: “Pause, prompt, praise.” When a reader stops, count to three, then give the first sound. Call the swap halfway through.',
        'Five minutes of catch-up words. Then pause, prompt, praise. Call the swap.',
      ],
      ALL: 'One reads, one points. Wait before you help.',
    },
    P6: {
      A1: [
        'Play bingo on the one board of the big screen. Press SPIN: the light stops on a square, and a word appears beside each shape. Let each group read its word together, circle first, then press “We read it” to tick the square. At three ticks in a line the whole class calls “Bingo!” When a group is stuck, press the sound buttons of its word and blend it with them.',
        'Spin. Each group reads its word. Tick the square.',
      ],
      A2: [
        'Help the circle and square groups. Point to the word beside their shape, and say only its first sound when they are stuck.',
        'Circle and square: point to their word, give the first sound.',
      ],
      A3: [
        'Help the triangle and diamond groups. Let them whisper dr, gr, br or tr first, and then read the whole word.',
        'Triangle and diamond: whisper the blend, then read the word.',
      ],
      ALL: 'Find your shape and read its word with your group.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen. After each fold let the children hold their sheets up, straight like reeds, and go on when all the reeds stand. At step 4 an adult cuts. Read the take-home line together.',
        'Five steps on the screen. Sheets up like reeds, then go on.',
      ],
      A2: [
        'Bring {scissors}, and give “Spin, Tin, Spin” to the circle group and “A Tug in the Reeds” to the square group. At step 4 cut each sheet to the dot. When the paper slips, hold the corner and let the child press.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names, with a capital letter first. Let two of them pick up the scraps of paper: “A clean room, like a clean stream.”',
        'Names with a capital letter. Two children pick up the scraps.',
      ],
      ALL: 'Fold, press and hold your sheet up like a reed.',
    },
  },
});
