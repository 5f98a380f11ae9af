/*
 * Gives the content of season A's first lesson to seasonLesson as one object, under the key 'sa'
 * and with the lesson's red alert. The parts lean on one another: the questions and the P2 texts
 * follow the story, the P3 and P4 texts follow the stations, and P5 and P7 name the little books
 * by title. In screens, each adult has a pair of texts, first the full instruction and then a
 * short reminder of the same task, so a change to one usually needs the other. The keys ALL, B1,
 * B2, INT and ADV there hold what the children are told.
 */
import {
  armTapWord,
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { FIRST_ARM_TAPS } from '../shared-texts.ts';
import { armTaps, dictation, sentences, soundButtons, soundPairs } from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * The same entry goes to seasonLesson and to soundPairs in the B2 station, so the lesson's alert
 * and the pairs practised at the big screen cannot drift apart. The P4 texts for A1 name rain and
 * ran in plain words, though, and nothing links those words to the entry: when its pairs change,
 * those two texts have to be checked by hand.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L01;

/**
 * Pages count from one. Completion page 2 is the second page, which ends in "friends", and page 7
 * of "Ada Sat" is "Sssss!" because the cover is page 1. The six shifts in P2 are three on page 3
 * and three on page 4, without the title. In station strings a space parts words and a bar parts
 * sounds, so r|ai|n is three sounds from four letters, hence three bottle caps. Words given to
 * igbo stand in their page's text as spelled. B1 repeats sat, at and tat in the game to reach six
 * words like the other tiers. FOUR_SQUARE is a bookmark id, not a card number.
 */
export const LESSON_01 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L01'),
  focus: {
    B1: 'Hear and say s, a and t, short and pure; blend at and sat.',
    B2: 'Read words with ai, j and oa: rain, jam, goat.',
    INT: 'Card #1A: glue st and sp with nothing between, then read A Star in the Sky.',
    ADV: 'Check-in reading: use the four parts of the reading bookmark on a tortoise story.',
  },
  story: {
    title: 'Shift, Shift, Shift!',
    completion: { page: 2, word: 'friends' },
    pages: [
      {
        text: 'It is the first day of the club, and Obi stands alone at the door.',
        picture: picturePlaceholder(
          'ph-l01-door',
          'A small boy with a big school bag stands in an open door and looks in.',
        ),
      },
      {
        text: '“Come and sit!” calls Ada. But the mat is full of friends.',
        picture: picturePlaceholder(
          'ph-l01-mat',
          'A girl on a red mat full of children waves to the boy at the door.',
        ),
        glosses: igbo('mat', 'friends'),
      },
      {
        text: '“Shift, shift, shift!” says Ada, and all the feet and bags move up.',
        picture: picturePlaceholder(
          'ph-l01-friends',
          'Laughing children slide along the mat, and a gap opens in the middle.',
        ),
        glosses: igbo('feet', 'bags'),
      },
      {
        text: 'Now Obi has a place. Then Titi comes late: “Shift, shift, shift!”',
        picture: picturePlaceholder(
          'ph-l01-together',
          'The children sit close together on the mat; the boy beckons to a girl at the door.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Making room',
    tiers: {
      LITERAL: { question: 'Where does Obi stand at the start?', answer: 'At the door' },
      SEQUENCE: {
        question: 'What happens after Ada says “Shift, shift, shift!”?',
        listen_for:
          'The feet and bags move up, and Obi gets a place. Ask: “And who comes next?” (Titi)',
        igbo_hint: igbo('mat'),
      },
      INFERENCE: {
        question: 'Why does Obi wait at the door?',
        listen_for:
          'He is new, maybe shy, and he sees no place to sit. Ask: “How do you know?” Any reason from the story or the pictures is good.',
      },
      MORAL: {
        question: 'A new child comes to your class. What can you do?',
        listen_for:
          'Move up, say hello, ask the name, share a book. Ask: “What would you say, word for word?”',
      },
    },
  },
  stations: {
    B1: [
      armTaps(
        ...FIRST_ARM_TAPS,
        armTapWord(
          'ant',
          ['a', 'n', 't'],
          picturePlaceholder('ph-ant', 'One big ant, seen from the side.'),
        ),
      ),
      soundButtons('a|t s|a|t'),
      dictation('a|t s|a|t'),
    ],
    B2: [
      soundPairs(RED_ALERT),
      soundButtons('r|ai|n t|ai|l j|a|m j|u|g b|oa|t g|oa|t'),
      sentences(
        'A toad sits on a road.',
        'Rain! Jump, toad, jump!',
        'It jumps in a man’s coat.',
        'A man has a coat. A toad has a bed!',
      ),
    ],
    INT: {
      card_id: '#1A',
      steps: [
        'Read the card with A3, then glue st and sp: star, spoon.',
        'Read A Star in the Sky to each other. Then check the back.',
      ],
    },
    ADV: {
      card_id: 'FOUR_SQUARE',
      steps: [
        'Read a tortoise story, or tell one you know. Stop often: Predict, Question, Clarify.',
        'Close the story. Summarize it for A3 in three sentences.',
      ],
    },
  },
  game: {
    B1: ['sat', 'at', 'tat', 'sat', 'at', 'tat'],
    B2: ['rain', 'goat', 'jam', 'boat', 'road', 'jump'],
    INT_ADV: ['stop', 'star', 'spoon', 'stick', 'step', 'spot'],
  },
  books: {
    // The children sit down on one tyre, until it loses its air.
    B1: {
      title: 'Ada Sat',
      warmup: ['at', 'sat'],
      pages: [
        'Ada sat.',
        's · a · t · at · sat',
        'Ada sat.',
        'Obi sat.',
        'Titi sat.',
        'Ugo sat.',
        'Sssss!',
        'Ada sat? Ugo sat?',
      ],
    },
    B2: {
      title: 'Jam on a Goat',
      warmup: ['rain', 'road', 'goat', 'jam'],
      pages: [
        'A goat and a jug',
        'rain · road · goat · jam',
        'Obi has jam in a big jug.',
        'Rain! Obi runs up a road. Bump!',
        'Jam on Obi! Jam on a goat’s tail!',
        'Goat has a jam coat. Lick, lick!',
        'Obi licks his hand. Not bad!',
        'Did Obi run? Has a cat got a jam coat?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Teach the silent signal first. Clap slow, slow, quick-quick-quick; the children clap it back, then everybody stands as still as a stone. Do it twice. Now show the sound cards on the screen, s, a and t first. Say “My turn”, make the sound with its action, then “Your turn”. When “su” or “tu” comes back, do not point at anyone: say the sound again, short, and let the whole class copy you.',
        'Teach the clap signal. Then s, a, t: sound, action, everyone copies.',
      ],
      A2: [
        'Bring the smallest children to the front, where they can see your hands. Hiss like a tyre for s, open your hands wide for a, tap one finger for t. When a child only watches, smile and do the action again: watching is a good start.',
        'Smallest to the front. Do the actions for s, a and t big.',
      ],
      A3: [
        'Meet every new child at the door and say: “Nnọọ! What is your name? Come, your place is here.” Seat the child beside a friendly face. Put one bag of bottle caps on each mat. Bring {a book with a tortoise story for the Advanced table, if you have one}, and lay it there. You have no book? They all know a story to tell.',
        'Welcome new children by name. Bottle caps on each mat.',
      ],
      ALL: 'Clap it back. Then say the sound and do its action.',
    },
    P2: {
      A1: [
        'Read “Shift, Shift, Shift!” one page at a time, your finger under the words. On page 2 stop before the last word and wait: the children say “friends”. On page 3 call “Shift, shift, shift!” together and really move up on the mat. Tap “mat” or “feet” to see the Igbo. At the end ask: “What would you say to Obi?” When nobody answers, ask it again in Igbo.',
        'Read slowly. Page 2: they say “friends”. Page 3: everybody shifts!',
      ],
      A2: [
        'Sit with the youngest and point to the door, the mat and the feet as they are read. When somebody gets lost, whisper: “Where is Obi now?”',
        'Point to the door, the mat and the feet as they are read.',
      ],
      A3: [
        'Sit behind the older readers and whisper: “How often does somebody say shift? Count on your fingers.” At the end they show you six.',
        'Whisper: “Count the word shift on your fingers.” It is six.',
      ],
      ALL: 'Listen, look and shout “Shift, shift, shift!” with Ada.',
    },
    P3: {
      A1: [
        'Teach F1 s, a and t with the sound pages on the big screen. For each sound they watch its story, do its action and write the letter in the air. At sun and sat ask: “Which sound do you hear first?” Then they blend as, at and sat, tap each word down the arm and build it with bottle caps. For sat touch your shoulder, elbow and wrist, then slide down and say “sat!” When they are stuck, begin it for them, “sssaaa…”, and let them finish. When a song has no music yet, read its words aloud while they do the action.',
        'Sound pages s, a, t. Blend, tap and build as, at, sat.',
      ],
      A2: [
        'Build rain, goat and jam with F2 in the offline corner. Say “rain” slowly; they lay one bottle cap for each sound, touch the caps and say r, ai, n. When somebody lays four caps, say: “The letters a and i hold hands: one sound, one cap.” Whoever is ready changes one cap: goat, coat, boat.',
        'Offline: rain, goat, jam. One bottle cap for each sound, not each letter.',
      ],
      A3: [
        'Read the steps of card #1A with the Intermediate table. Slide a finger from s to t and say “st, star” in one go. Halfway through, go to the Advanced table and ask: “Which part of the bookmark are you at?” When a pair is stuck, ask: “What do you think the tortoise does next?”',
        'First Intermediate, #1A: glue st, sp. Halfway: Advanced, the four-part bookmark.',
      ],
      B1: 'Read at and sat. Then tap them down your arm.',
      B2: 'Lay one bottle cap for each sound you hear.',
      INT: 'Read card #1A with A3. Glue the first two sounds.',
      ADV: 'Read or tell a tortoise story with your bookmark.',
    },
    P4: {
      A1: [
        'Do the actions of ai, j and oa with F2: wave big and slow, jump once, row a boat. Say rain, jam and boat; they build each word with bottle caps, then you show it. Say one word of each pair, rain or ran, and let them point to the side they heard. Press the buttons of the six words, then read the four sentences about the toad. Press “Hide dots” and read them again. When a word stops them, sound it out once and start the sentence again. Before the last line ask: “Whose coat is it now?”',
        'Rain or ran? They point. Then read the toad story, twice.',
      ],
      A2: [
        'Build at and sat with F1 in the offline corner. Say “at”; they lay two bottle caps. Say “Now sat: what comes first?” and let them add the cap. Mix the caps and play again, a little faster. When a child lays too many, touch each cap and say its sound together.',
        'Offline: build at, add one cap, read sat. Mix and play again.',
      ],
      A3: [
        'Start at the Advanced table and say: “Close the story. Tell it to me in three sentences.” When a pair has ten sentences, ask: “Which three can you not lose?” Halfway through, go to the Intermediate table and listen to A Star in the Sky.',
        'First Advanced: three sentences. Halfway: hear the Intermediate story.',
      ],
      B2: 'Point to the word you hear. Then read about the toad.',
      B1: 'Build at. Add a cap: sat!',
      INT: 'Read the story to your partner, then check the back.',
      ADV: 'Tell the whole story in three sentences.',
    },
    P5: {
      A1: [
        'Look at your phone: it lists the children who read for you today. Take them one at a time to a quiet corner, sit beside the child and say: “Show me what you can do. We stop when it gets hard.” Say no marks aloud and thank every child in the same way. If your phone lists nobody, sit with two buddies and listen to “Ada Sat”.',
        'Phone list: one child at a time, quiet corner. No list: hear “Ada Sat”.',
      ],
      A2: [
        'Take the second quiet corner and the children on your own phone list, one at a time. Do not help: after three seconds point to the next word. If your phone lists nobody, sit with a pair that reads “Jam on a Goat” and enjoy the goat.',
        'Second corner: your phone list. No list: hear “Jam on a Goat”.',
      ],
      A3: [
        'Put the buddies side by side with one book between them and say: “One reads, one points. Swap when we call.” Give the youngest the page with s, a and t to colour. When a reader stops, wait, then say only the first sound. On page 7 of “Ada Sat” the tyre loses its air: everybody hisses along.',
        'Buddies: one reads, one points. Youngest colour s, a, t. Call the swap.',
      ],
      ALL: 'One reads, one points. Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card and say: “Find the word with your shape. Read it in a whisper.” Then call one of the words. The group that has it stands up, says it together and sits down fast. Say the circle word in slow sounds, “sss-aaa-t”, so that the newest readers can hear it. When the wrong group stands up, laugh with them and call the word again.',
        'Call one word. The group that has it stands, says it and sits.',
      ],
      A2: [
        'Sit with the circle and square groups and whisper the first sound of their word when they are not sure. Stand up with them, every time.',
        'Help circle and square: whisper the first sound, stand up too.',
      ],
      A3: [
        'Help the triangle and diamond groups. When they shout too early, whisper: “Read it to your neighbour first.”',
        'Help triangle and diamond: read it to a neighbour first.',
      ],
      ALL: 'Read your word. Hear it? Stand up!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with a sheet of your own, held up high. After each step say: “Press with your thumb. Show me!” Go on only when every sheet is in the air. At step 4 the children wait, and an adult cuts. When all books are ready, read the take-home line on the screen together.',
        'Five steps on the screen. Thumbs press, sheets up. Adults cut.',
      ],
      A2: [
        'Bring {scissors}, and give “Ada Sat” to the circle group and “Jam on a Goat” to the square group. At step 4 cut each sheet yourself, from the folded edge to the dot. When a sheet goes wrong, open it, turn it and press the same line again together.',
        'Hand out “Ada Sat” and “Jam on a Goat”. Cut to the dot.',
      ],
      A3: [
        'Help the older children fold a sheet of their own and write their names on the cover. Tell each child at the door: “Read it to somebody at home tonight.”',
        'Names on the covers. At the door: “Read it at home tonight.”',
      ],
      ALL: 'Fold, press, show. Then write your name.',
    },
  },
});
