/*
 * Gives the content of season A's second lesson to seasonLesson, from the story to what each adult
 * says on each screen. New sounds come in through focus and then run through stations, game and
 * books: i, p and n for B1, and ie, ee and or for B2. P3 and P4 use the two halves of the stations
 * in turn, so F1 has the big screen while F2 builds offline, and then they change places. The
 * adults' texts quote story words, chains and book titles directly, so a new word in the data has
 * to be carried into those sentences as well.
 */
import {
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { dictation, sentences, soundButtons, soundPairs, wordChain } from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * This entry serves twice here, as the lesson's alert and as the source of the B2 sound pairs. It
 * is also the alert of the sample lesson, which reads the same L02 key, so a new wording or a new
 * pair shows up there as well. The P4 texts for A1 speak of feet and fit with a smile for the long
 * sound; they are fixed text and have to be matched to the pairs by hand.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L02;

/**
 * Each step of a wordChain changes one sound: sat to sit swaps the vowel, sit to pit the first
 * sound, and seed to see drops the last. A new word must keep to that, and P4 names the ends of
 * the B2 chain, feet and bee. B1's station and game words stay within s, a, t, i, p and n. Each
 * game tier has nine words; INT_ADV has three each for tr, gr and br. Both tables use card_id #2A
 * for different work, so a card is known only by track and number together. Braces in the adults'
 * full texts enclose things to have ready, such as {scissors}.
 */
export const LESSON_02 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L02'),
  focus: {
    B1: 'Add i, p and n, and blend the first real words: pin, tap, nap.',
    B2: 'Read words with ie, ee and or: tie, tree, corn.',
    INT: 'Card #2A: glue tr, gr and br; one minute of paired reading; find the silly words.',
    ADV: 'Card #2A: nouns in black; every name gets its capital letter.',
  },
  story: {
    title: 'Wake Up, Chidi!',
    completion: { page: 2, word: 'foot' },
    pages: [
      {
        text: 'The cock crows, but Chidi does not wake. “Chidi, get up!” calls Mama.',
        picture: picturePlaceholder(
          'ph-l02-wake',
          'A boy sleeps under a cloth while a cock crows at the window.',
        ),
      },
      {
        text: 'Ada fetches water at the tap. She drips cold water on his foot.',
        picture: picturePlaceholder(
          'ph-l02-tap',
          'A girl with a full bucket lets drops fall on the sleeping boy’s bare foot; the yard tap is behind her.',
        ),
        glosses: igbo('water', 'foot'),
      },
      {
        text: 'Ugo sweeps round the bed, and his broom tickles Chidi on the nose.',
        picture: picturePlaceholder(
          'ph-l02-sweep',
          'A boy sweeps the floor; the end of his long broom touches the sleeping boy’s nose.',
        ),
        glosses: igbo('broom'),
      },
      {
        text: 'Chidi sleeps on. Then Mama roasts corn. Who is first at the fire?',
        picture: picturePlaceholder(
          'ph-l02-corn',
          'The boy sits wide awake at the fire and holds out both hands for the roasted corn.',
        ),
        glosses: igbo('corn'),
      },
    ],
  },
  questions: {
    moral: 'Doing my part',
    tiers: {
      LITERAL: { question: 'What does Mama roast?', answer: 'Corn' },
      SEQUENCE: {
        question: 'What do Ada and Ugo do to wake Chidi? Which of the two tries first?',
        listen_for:
          'First Ada drips water on his foot, then Ugo’s broom tickles his nose. Ask: “And what woke him in the end?”',
        igbo_hint: igbo('broom'),
      },
      INFERENCE: {
        question: 'How did Chidi know that the corn was ready?',
        listen_for:
          'He smelled it, or he was never really asleep! Ask: “What makes you think so?” Both are good answers.',
      },
      MORAL: {
        question: 'Everybody works in the morning. Which job can you do at home?',
        listen_for:
          'Any real job: sweep, fetch water, fold the mat. Ask: “When will you do it next?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('s|a|t s|i|t p|i|t p|i|n t|i|n t|a|n'),
      soundButtons('p|i|n t|i|n n|a|p t|a|p s|i|p p|a|n a|n|t'),
      dictation('s|i|t t|i|p p|a|t'),
    ],
    B2: [
      wordChain('f|ee|t f|ee|d n|ee|d s|ee|d s|ee b|ee'),
      soundPairs(RED_ALERT),
      soundButtons('t|ie p|ie t|r|ee g|r|ee|n c|or|n f|or|k'),
      sentences(
        'Dad has a green tie.',
        'A goat sees it. Is it corn?',
        'Dad feels a tug at his neck.',
        'His tie is in a goat!',
      ),
    ],
    INT: {
      card_id: '#2A',
      steps: [
        'Slide tr, gr and br with A3. Then read for one minute with your partner.',
        'Read the story. Three words are silly: find them and mend them.',
      ],
    },
    ADV: {
      card_id: '#2A',
      steps: [
        'Colour the nouns black. Pat your knees for each one.',
        'Give every name its capital letter, then check with A3.',
      ],
    },
  },
  game: {
    B1: ['sat', 'sit', 'pin', 'tin', 'tap', 'nap', 'pan', 'ant', 'tip'],
    B2: ['feet', 'bee', 'tree', 'green', 'sleep', 'tie', 'pie', 'corn', 'fork'],
    INT_ADV: ['trip', 'track', 'tree', 'green', 'grass', 'grin', 'brush', 'brick', 'broom'],
  },
  books: {
    B1: {
      title: 'Tap, Tap, Tap',
      warmup: ['tap', 'tin', 'nap', 'sit'],
      pages: [
        'Tap, Tap, Tap',
        'tap · tin · nap · sit',
        'Obi naps.',
        'Tap, tap, tap! Titi taps a tin.',
        'Obi sits. Is it an ant?',
        'Titi naps.',
        'Tap, tap, tap! Obi taps a tin!',
        'Is it an ant? Is it a tin?',
      ],
    },
    B2: {
      title: 'Green Feet',
      warmup: ['feet', 'green', 'sleep', 'sock'],
      pages: [
        'Feet in bed',
        'feet · green · sleep · need',
        'Ada needs sleep. Green feet stick up in bed!',
        'Is it a frog, or is it green corn?',
        'Ada tries a tug. Pop! A sock!',
        'Ugo lies in bed and grins.',
        '“Green socks keep feet hot!”',
        'Is a frog in bed? Has Ugo got green socks?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal: clap slow, slow, quick-quick-quick, and wait until the room is still. Then wake the sounds up. Whisper “s is asleep…”, show the card, and everybody says its sound with the action. Wake up every card on the screen like that; a long one such as ai stretches first. When a sound comes out sleepy or with “u” behind it, say it once more together, short and awake.',
        'Silent signal. Wake up each sound card: say it, do its action.',
      ],
      A2: [
        'Sit on the floor at the back with the youngest and do the new actions slowly: hold up one finger for i, puff on your palm for p. When a child mixes them up, do just that one together three times.',
        'New actions with the youngest: one finger for i, a puff for p.',
      ],
      A3: [
        'Put one bag of bottle caps on each mat and check that each has s, a, t, i, p and n. Bring late children in without stopping the class and do the next action with them.',
        'Bottle caps on the mats: s, a, t, i, p, n. Bring late children in.',
      ],
      ALL: 'Wake each sound up with its action.',
    },
    P2: {
      A1: [
        'Read “Wake Up, Chidi!” one page at a time. The whole class is Mama: at every page they call “Chidi, get up!” On page 2 stop before the last word and let them say “foot”. Tap “broom” to see the Igbo. After page 4 wait for the shout: “Chidi!” Then ask: “What wakes you up at home?” When nobody speaks, tell them what wakes you.',
        'Everybody calls “Chidi, get up!” Page 2: they say “foot”.',
      ],
      A2: [
        'Let the youngest lie down and be Chidi. Touch a foot for the water and a nose for the broom, and see who can stay asleep. Sit them up for the corn.',
        'The youngest sleep like Chidi. Touch a foot, touch a nose.',
      ],
      A3: [
        'Whisper to the older readers: “Which word tells you how the water feels?” They show you thumbs up when they hear “cold”. Next: “Which word tells you what the broom does?”',
        'Older readers listen for two words: cold and tickles.',
      ],
      ALL: 'Call “Chidi, get up!” on every page.',
    },
    P3: {
      A1: [
        'Teach F1 the new sounds with the sound pages: one finger up for i, a puff for p, a hum in your nose for n. After each story and action they blend two words, tap them down the arm and build them: it and sit, pat and tip, nap and tin. When “it” becomes “sit”, ask: “Which sound woke up?” (The s.) When they say “tipu”, close your lips hard on the p and let everybody do the same.',
        'New i, p, n. Blend, tap and build it, sit, pat, tip, nap, tin.',
      ],
      A2: [
        'Hide {a seed}, {a piece of soap} and {a piece of corn} under {a cloth} in the offline corner. F2 feel one thing, say its word slowly and build it with caps: s, ee, d. When somebody lays two caps for ee, put them on top of each other and say: “Two letters, one long smile.”',
        'Offline: feel it, say it, build it: seed, soap, corn.',
      ],
      A3: [
        'Start with card #2A at the Intermediate table. Slide a finger under tr and say “tr, trip”, never “ti-rip”. Start the one minute of paired reading with “Go” and end it with one clap. Halfway through, go to the Advanced table and play a noun: say “pot”, and they pat their knees. When someone is unsure, ask: “Can you touch it?”',
        'First Intermediate: tr, gr, br, one minute. Halfway: Advanced, nouns.',
      ],
      B1: 'Do the action. Then slide the sounds together.',
      B2: 'Feel the thing, say its word and build it.',
      INT: 'Glue the first two sounds. Read for one minute.',
      ADV: 'Find the nouns and pat your knees.',
    },
    P4: {
      A1: [
        'Start with the quick cards. Then hold up the three new caps: tie a knot for ie, smile wide for ee, point to the door for or. Read the chain from feet to bee and let F2 build three words. Say feet or fit: they smile wide for the long one and shut their lips for the short one. Read the six words and the story of Dad’s green tie, first with the buttons, then without. When “green” turns into “gireen”, say “gr” alone, twice, then the word.',
        'Feet or fit? Smile for the long one. Read the green tie twice.',
      ],
      A2: [
        'Lay pin, tin and nap in bottle caps with F1 in the offline corner. Say “Shut your eyes”, turn one cap over and ask: “Which sound went to sleep?” When nobody knows, read the sounds that are still awake and let them try the word.',
        'Offline: build pin, turn one cap over. Which sound sleeps?',
      ],
      A3: [
        'Start at the Advanced table and say: “Read me a name from your sentence. How do I see that it is a name?” Halfway through, go to the Intermediate table and let them read the silly story to you with a straight face. When they miss a silly word, read that line once more and look very surprised.',
        'First Advanced: capitals for names. Halfway: hear the silly story.',
      ],
      B2: 'Smile for the long sound. Read about the green tie.',
      B1: 'Find the sound that went to sleep.',
      INT: 'Find the three silly words and mend them.',
      ADV: 'Show A3 the capital letters you gave.',
    },
    P5: {
      A1: [
        'Look at the list on your phone. If it names children, take them one at a time to a quiet corner for two or three minutes each, first half of the list today. Sit side by side, not face to face. If it names nobody, let a pair read you “Tap, Tap, Tap” and tap along.',
        'Phone list: two or three minutes each. No list: hear “Tap, Tap, Tap”.',
      ],
      A2: [
        'Take the other quiet corner and your own list. Say: “Read what you can. I only listen.” If your list is empty, sit with the pair that needs a friend and read “Green Feet” with them, one page each.',
        'Other corner: your list. No list: read “Green Feet” with a pair.',
      ],
      A3: [
        'Walk among the buddies. When a reader stops, count to three before you help, then give the first sound only. Let them tap the mat each time the book says tap. Call the swap halfway through.',
        'Walk, count to three, give one sound. Call the swap.',
      ],
      ALL: 'One reads, one points. Tap when the book says tap!',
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
        'Help the triangle and diamond groups. Let them whisper tr, gr or br first, and then read the whole word.',
        'Triangle and diamond: read tr, gr, br first, then the word.',
      ],
      ALL: 'Find your shape and read its word with your group.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen, and let your sheet yawn each time you open it. Say: “Fold, press with your thumb, show me.” At step 4 an adult cuts. Wait for the last sheet before you go on.',
        'Five steps on the screen: fold, press, show. Wait for the last sheet.',
      ],
      A2: [
        'Bring {scissors}, and give “Tap, Tap, Tap” to the circle group and “Green Feet” to the square group. At step 4 cut each sheet to the dot. When the paper slips, hold the corner for the youngest and let them press.',
        'Hand out “Tap, Tap, Tap” and “Green Feet”. Cut to the dot.',
      ],
      A3: [
        'Help the older children write their names on their covers: capital letter first. Ask one thing at the door: “Who will hear your book tonight?”',
        'Names with a capital letter. “Who will hear your book?”',
      ],
      ALL: 'Fold, press, show. Write your name with a capital letter.',
    },
  },
});
