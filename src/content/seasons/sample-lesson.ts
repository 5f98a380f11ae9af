/*
 * Builds one complete lesson script by hand, without the season builder that the course lessons go
 * through. The adults' instructions stand in a table keyed by screen and adult, and the screens P1
 * to P7 each pick up their own row. P3 and P4 are two halves of one station round: B1 has the big
 * screen first and B2 second, while INT and ADV trade the adult-led half. The story in P2 is the
 * one that tiered_qa asks about, and the titles shown in P5 are those of the two little books, so
 * these parts have to be edited together.
 */
import {
  armTapWord,
  freshCheckpoints,
  picturePlaceholder,
  soundButtonWord,
  TAKE_HOME_REMINDER,
} from '../../rules/course/lesson/lesson-builders.ts';
import type {
  LessonScript,
  ScreenId,
  ScriptAdult,
} from '../../rules/course/lesson/lesson-script.ts';
import { SEASON_A_RED_ALERTS } from './season-a/red-alerts.ts';

/**
 * One alert feeds four places: its teacher text becomes the lesson's red_alert, its screen text
 * appears at the left station of both P3 and P4, and its pairs fill the MINIMAL_PAIRS widget in
 * P4. For that widget each pair is copied down to left and right, in the same order, so other
 * fields of a pair do not reach the script and the pair objects are not shared with the season.
 * The entry is season A's own L02 alert, so an edit made there for the season changes this lesson
 * too.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L02;

/**
 * The type asks for a text for each screen and adult, so a forgotten one is a type error and not
 * an empty instruction. The texts quote the screen data below and must follow it. In P3, A3 starts
 * with card #1A at the Intermediate table, which matches INT with card_id #1A and TEACHER_LED; in
 * P4, A3 starts with #2B at the Advanced table, which matches ADV. "The four sentences" in P4
 * counts the entries in lines, and hiding the buttons there relies on hide_buttons. The stop after
 * page 2 in P2 works because Obi first appears in the third picture.
 */
const ACTIONS: Readonly<Record<ScreenId, Readonly<Record<ScriptAdult, string>>>> = {
  P1: {
    A1: 'Show the sound cards one at a time. Say “My turn, your turn”, say the sound with its action, and let everyone copy you. When a sound stays quiet, say it once more together and go on.',
    A2: 'Stand at the back with the youngest children and do every action with them. When a child only watches, do the action again slowly where the child can see your hands.',
    A3: 'Put one bag of bottle caps on each mat. Seat children who come late beside a friend who knows the actions.',
  },
  P2: {
    A1: 'Read “The Book on the Road” one page at a time and point under each word. Stop after page 2 and ask: “What can Ada do now?” Take answers in Igbo or English. When nobody answers, point to Obi in the next picture and ask: “Who is coming?”',
    A2: 'Sit with the youngest children and point to the sun, the bag and the road as they are read. When a child looks away, whisper: “Where is the book now?”',
    A3: 'Sit with the older children and whisper: “Thumb up each time you hear the word book.” Count the thumbs together at the end.',
  },
  P3: {
    A1: 'Teach F1 s, a and t with the sound pages on the big screen: the story, the action, then the words. They blend as, at and sat, tap them down the arm and build them with bottle caps. When they are stuck, start the word for them: “sssaaa…”, and let them finish it.',
    A2: 'Build rain, goat and jam with F2 in the offline corner. Say the word slowly; the children pull down one bottle cap for each sound, then write the word. When a cap is missing, say the word again and touch each cap.',
    A3: 'Start at the Intermediate table with card #1A and read its steps together: “Two of you, one card.” Halfway through, go to the Advanced table.',
  },
  P4: {
    A1: 'Read the sound pairs with F2 at the big screen: say one word, the children point to it. Read the four sentences together, then hide the buttons and read them again. When a word stops them, sound it out once and read the whole sentence again.',
    A2: 'Build sit, pan and tap with F1 in the offline corner. Say the word, let them put down one bottle cap for each sound, and touch the caps as they say it back. When a child has too many caps, say the word once more and count its sounds on your fingers.',
    A3: 'Start at the Advanced table with card #2B and ask: “What does the card want first?” Halfway through, go to the Intermediate table.',
  },
  P5: {
    A1: 'Seat the buddies side by side with one book between them: Sample book 1 or Sample book 2. Say: “One reads, one points. Swap when we call.”',
    A2: 'Sit near the youngest readers. When a reader stops, count to three before you help, then say the first sound of the word.',
    A3: 'Walk between the pairs and praise what you hear: “You went back and read it again. Good reading.” Call the swap halfway through.',
  },
  P6: {
    A1: 'Press SPIN. Each group reads the word beside its shape, first in a whisper and then aloud together. Press “We read it” to tick the square, and spin again.',
    A2: 'Help the circle and square groups. When a word is hard, say its first sound and point to the right row.',
    A3: 'Help the triangle and diamond groups. When three squares in a line are ticked, everybody calls “Bingo!”',
  },
  P7: {
    A1: 'Show the fold one step at a time and wait until every hand has done it. Say: “Corner to corner, then press with your thumb.”',
    A2: 'Give out the little books and fold beside the youngest children. When a fold goes wrong, open the sheet and press the line again together.',
    A3: 'Help the older children to fold and to write their names on the cover. Ask those who finish first to help a friend.',
  },
};

/** Stands in on every view that needs a lesson when the week has none. */
export const SAMPLE_LESSON: LessonScript = {
  lesson_id: 'L01',
  theme: { en: 'Sample lesson', ig: 'Nkuzi nlereanya' },
  red_alert: RED_ALERT.teacher,
  tracks: {
    B1: { focus: 'Say six sounds and blend three-sound words.' },
    B2: { focus: 'Read words with ai and oa in whole sentences.' },
    INT: { focus: 'Glue st and sp together and read a short story in pairs.' },
    ADV: { focus: 'Predict, question, clarify and summarize while reading.' },
  },
  checkpoints: freshCheckpoints(),
  screens: [
    {
      screen_id: 'P1',
      layout_mode: 'WHOLE_CLASS',
      big_screen_ui: { flashcards: ['s', 'a', 't', 'i', 'p', 'n', 'ai', 'oa'] },
      teacher_actions: ACTIONS.P1,
      student_actions: { ALL: 'Look, listen, then say the sound and do its action.' },
    },
    {
      screen_id: 'P2',
      layout_mode: 'WHOLE_CLASS',
      big_screen_ui: {
        flashcards: [],
        story: {
          title: 'The Book on the Road',
          pages: [
            {
              text: 'The sun is up. Ada runs to the club with her bag.',
              picture: picturePlaceholder(
                'ph-club-run',
                'A girl with a school bag runs along a village road in the morning sun.',
              ),
              glosses: [
                { word: 'sun', ig: 'anyanwụ' },
                { word: 'bag', ig: 'akpa' },
              ],
            },
            {
              text: 'The bag has a hole! Her little book falls on the road.',
              picture: picturePlaceholder(
                'ph-club-hole',
                'A small book drops through a hole in the bag while the girl runs on.',
              ),
              glosses: [
                { word: 'book', ig: 'akwụkwọ' },
                { word: 'road', ig: 'okporo ụzọ' },
              ],
            },
            {
              text: 'Obi sees the book. He picks it up and runs after Ada.',
              picture: picturePlaceholder(
                'ph-club-find',
                'A boy holds up the small book and runs after the girl.',
              ),
            },
            {
              text: '“Thank you, Obi!” says Ada. They sit down and read it together.',
              picture: picturePlaceholder(
                'ph-club-read',
                'The girl and the boy sit on a mat and read the small book side by side.',
              ),
            },
          ],
        },
      },
      teacher_actions: ACTIONS.P2,
      student_actions: { ALL: 'Listen to the story. Tell your friend what you see.' },
    },
    {
      screen_id: 'P3',
      layout_mode: 'SPLIT_STATION',
      big_screen_ui: {
        left: {
          track: 'B1',
          red_alert: RED_ALERT.screen,
          widgets: [
            {
              type: 'SOUND_BUTTONS',
              words: [
                soundButtonWord('p|i|n', { igbo_gloss: 'ntụtụ' }),
                soundButtonWord('t|a|p'),
                soundButtonWord('s|i|t'),
                soundButtonWord('n|a|p'),
              ],
            },
            {
              type: 'ARM_TAP',
              words: [armTapWord('sat', ['s', 'a', 't']), armTapWord('tin', ['t', 'i', 'n'])],
            },
            { type: 'MASK_DICTATION', words: [soundButtonWord('s|i|t'), soundButtonWord('p|a|n')] },
          ],
        },
        right: {
          INT: {
            card_id: '#1A',
            instruction: 'Read the steps on your card with A3.',
            first_half: 'TEACHER_LED',
          },
          ADV: {
            card_id: '#1B',
            instruction: 'Read the card with your partner and begin.',
            first_half: 'SELF_PACED',
          },
        },
      },
      teacher_actions: ACTIONS.P3,
      student_actions: {
        B1: 'Do the action. Then slide the sounds together.',
        B2: 'Build the words with bottle caps, then write them.',
        INT: 'Work on your card in pairs.',
        ADV: 'Work on your card in pairs.',
      },
    },
    {
      screen_id: 'P4',
      layout_mode: 'SPLIT_STATION',
      big_screen_ui: {
        left: {
          track: 'B2',
          red_alert: RED_ALERT.screen,
          widgets: [
            {
              type: 'MINIMAL_PAIRS',
              pairs: RED_ALERT.pairs.map(({ left, right }) => ({ left, right })),
            },
            { type: 'TRICKY_WORDS', words: ['I', 'the'] },
            {
              type: 'SENTENCES',
              lines: [
                'A goat got in a boat.',
                'Rain fell on a red sail.',
                'Ada ran and got a pail.',
                'Jump in, Ada!',
              ],
              hide_buttons: true,
            },
          ],
        },
        right: {
          INT: {
            card_id: '#2A',
            instruction: 'Read the card with your partner and begin.',
            first_half: 'SELF_PACED',
          },
          ADV: {
            card_id: '#2B',
            instruction: 'Read the steps on your card with A3.',
            first_half: 'TEACHER_LED',
          },
        },
      },
      teacher_actions: ACTIONS.P4,
      student_actions: {
        B2: 'Read the sentences, first with the buttons, then without.',
        B1: 'Build the words with bottle caps.',
      },
    },
    {
      screen_id: 'P5',
      layout_mode: 'BUDDY_ENGINE',
      big_screen_ui: { reading: { B1: 'Sample book 1', B2: 'Sample book 2' } },
      teacher_actions: ACTIONS.P5,
      student_actions: { ALL: 'One reads, one points. Swap when we call.' },
    },
    {
      screen_id: 'P6',
      layout_mode: 'GAME_AND_FOLD',
      big_screen_ui: {
        part: 'GAME',
        game_id: 'BINGO_3X3',
        tiers: {
          B1: ['sat', 'pin', 'tap', 'nap', 'tin'],
          B2: ['rain', 'goat', 'jam', 'road'],
          INT_ADV: ['stop', 'star', 'spoon', 'speak'],
        },
      },
      teacher_actions: ACTIONS.P6,
      student_actions: { ALL: 'Read the word beside your shape.' },
    },
    {
      screen_id: 'P7',
      layout_mode: 'GAME_AND_FOLD',
      big_screen_ui: { part: 'FOLD', reminder: TAKE_HOME_REMINDER },
      teacher_actions: ACTIONS.P7,
      student_actions: { ALL: 'Fold your little book and write your name on it.' },
    },
  ],
  minibooks: {
    B1: {
      title: 'Sample book 1',
      warmup: ['ant', 'tin'],
      pages: [
        'Sample book 1',
        's · a · t · i · p · n · ant · tin',
        'An ant naps in a tin.',
        'Pat taps it. Tap, tap, tap!',
        'It nips Pat!',
        'Pat sits in a pan.',
        'It naps in a tin.',
        'An ant in a tin? A tin in an ant?',
      ],
    },
    B2: {
      title: 'Sample book 2',
      warmup: ['rain', 'road', 'goat', 'pail', 'float', 'jump'],
      pages: [
        'Sample book 2',
        'ai · j · oa · rain · road · goat · pail · float · jump',
        'Rain falls on a road.',
        'A goat gets in a pail.',
        'A pail can float! Goat grins.',
        'Ugo runs and grabs it.',
        'Jump, goat! Not on Ugo!',
        'Can a goat float in a pail? Did it jump on Ugo?',
      ],
    },
  },
  tiered_qa: {
    story_title: 'The Book on the Road',
    moral: 'Helping a friend',
    tiers: {
      LITERAL: {
        question: 'What fell out of Ada’s bag?',
        answer: 'Her little book',
      },
      INFERENCE: {
        question: 'Why did Obi run after Ada?',
        listen_for:
          'She did not see the book fall, and he wanted to give it back. Ask: “How would Ada feel at the club without it?”',
      },
      MORAL: {
        question: 'What can you do when you find something that is not yours?',
        listen_for:
          'Look for the owner, ask whose it is, or give it to an adult. Praise every kind idea, in Igbo or English.',
      },
    },
    needs_review: true,
  },
  needs_review: true,
};
