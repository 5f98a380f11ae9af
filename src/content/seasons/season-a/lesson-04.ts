/*
 * Assembles and exports the lesson about a hen, a ram and a shared bed, from station drills to the
 * folded books. The same material returns in several places: sounds named in the focus are drilled
 * at the stations, read in the books and spoken about on the screens. Word endings form a second
 * thread, from the tent and ten practice in P4 through listening in P5 to the game in P6. A third
 * is the storyboard, which is laid out in P1, planned at the Advanced station and finished in P7.
 * Changing a thread at one point means following it through the later screens.
 */
import {
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import {
  dictation,
  sentences,
  sentencesWithButtons,
  soundButtons,
  soundPairs,
  wordChain,
} from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * The L04 key has to agree with the one given to courseLessonTheme below. They are separate
 * lookups and nothing in this file compares them, so copying the lesson and changing just one
 * would join one lesson's theme to another's alert. The const keeps the name from being reassigned
 * but does not freeze what it refers to: if the entry is an object, soundPairs and seasonLesson
 * share it, and neither call here makes a copy first. soundPairs gets it earlier, because the
 * argument object is built before seasonLesson is called.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L04;

/**
 * Game lists alternate words ending in two consonant sounds with words ending in one: tent, ten,
 * hand, hat. P6 has groups stand for two and squat for one, so a new word must have a clear
 * ending; home counts as one, since its e is silent. A single oo segment covers both the long and
 * the short sound, so m|oo|n and b|oo|k each have three parts and the child must choose the sound.
 * Books have eight pages, and the story plan has eight boxes, which is why P7 asks about box 8 for
 * the ending. P2's tap on hen or pot relies on the glosses of pages 2 and 3.
 */
export const LESSON_04 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L04'),
  focus: {
    B1: 'Add h, r, m and d, and read the first phrases of three words: a red hen.',
    B2: 'Read words with v and with the long and the short oo: van, moon, book.',
    INT: 'Card #4A: magic e in hope and cute; here, there, they, go, no.',
    ADV: 'Card #4A: verbs in red, acted out; plan a story of your own on the storyboard.',
  },
  story: {
    title: 'The Hen Wants Her Bed',
    completion: { page: 1, word: 'ram' },
    pages: [
      {
        text: 'A green van stops at our gate, and out jumps a big ram.',
        picture: picturePlaceholder(
          'ph-l04-van',
          'A ram with curly horns jumps from the back of a small green van at a gate.',
        ),
        glosses: igbo('ram'),
      },
      {
        text: 'The ram lies down on the mat at the door. But the hen sleeps there!',
        picture: picturePlaceholder(
          'ph-l04-mat',
          'The ram lies on a mat in front of a door; a small hen stares up at him.',
        ),
        glosses: igbo('mat', 'door', 'hen'),
      },
      {
        text: 'Mama cannot cook. The angry hen runs round the fire and over the pot.',
        picture: picturePlaceholder(
          'ph-l04-cook',
          'A woman with a spoon stands back while a hen flaps over her pot on the fire.',
        ),
        glosses: igbo('fire', 'pot'),
      },
      {
        text: 'At night the hen finds a new bed: the ram’s soft, warm back!',
        picture: picturePlaceholder(
          'ph-l04-hen',
          'Under the moon the hen sleeps happily on the back of the sleeping ram.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Room for two',
    tiers: {
      LITERAL: {
        question: 'What jumps out of the green van?',
        answer: 'A big ram',
        igbo_hint: igbo('ram'),
      },
      SEQUENCE: {
        question: 'What does the hen do when her mat is taken?',
        listen_for:
          'She runs round the fire, then over the pot, and at night she sleeps on the ram. Ask: “Which came last?”',
        igbo_hint: igbo('fire', 'pot'),
      },
      INFERENCE: {
        question: 'Why is the ram’s back better than the mat?',
        listen_for:
          'It is soft, warm and high up. Ask: “What does the ram think about it? How would you ask him?”',
      },
      MORAL: {
        question: 'You and your brother want the same place to sit. What can you do?',
        listen_for:
          'Take turns, move up, find a better place. Ask: “What would you say first, so that nobody shouts?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('h|e|n t|e|n t|a|n r|a|n r|a|m h|a|m h|i|m'),
      soundButtons('h|e|n r|a|m h|a|t m|a|n r|e|d m|a|t h|a|n|d'),
      dictation('h|a|d r|a|t m|e|n'),
      sentencesWithButtons('a red hen', 'a sad ram', 'Hen pecks Ram!'),
    ],
    B2: [
      wordChain('r|oo|m r|oo|f r|oo|t b|oo|t h|oo|t h|oo|p'),
      soundPairs(RED_ALERT),
      soundButtons('v|a|n v|e|t m|oo|n f|oo|d s|p|oo|n b|oo|k f|oo|t g|oo|d'),
      sentences(
        'Look! A van is stuck in mud.',
        'A cook, a vet and a king tug it.',
        'A goat has a good look.',
        'Boom! Van and goat zoom up a hill!',
      ),
    ],
    INT: {
      card_id: '#4A',
      steps: [
        'Add the magic e with A3: hop, hope. Then cub, cube.',
        'Read the sentences to your partner. Who finds the most magic e words?',
      ],
    },
    ADV: {
      card_id: '#4A',
      steps: [
        'Colour the verbs red and act each one out.',
        'Plan your own story: one small picture in each of the eight boxes.',
      ],
    },
  },
  game: {
    B1: ['tent', 'ten', 'hand', 'hat', 'ant', 'man'],
    B2: ['vest', 'moon', 'lamp', 'good', 'belt', 'cook'],
    INT_ADV: ['stamp', 'home', 'toast', 'rope', 'ground', 'cute'],
  },
  books: {
    B1: {
      title: 'Dad’s Red Hat',
      warmup: ['hat', 'ram', 'hid', 'hen'],
      pages: [
        'A red hat',
        'hat · ram · hid · hen',
        'Dad had a red hat.',
        'Ram ran at it. Dad ran. Hen ran.',
        'Dad hid. Hen hid in Dad’s hat.',
        'Peck! Ram ran and ran.',
        'Hen had a red hat. Dad had a hen!',
        'Did Ram sit in a hat? Did Hen sit in it?',
      ],
    },
    B2: {
      title: 'A Boot in a Pot',
      warmup: ['cook', 'food', 'boot', 'look'],
      pages: [
        'A good boot',
        'cook · food · boot · vet',
        'Dad is a good cook. A vet waits for food.',
        'Ugo looks in Dad’s pot. Oops! In drops his boot.',
        'Dad dips in a spoon. “Mmm! Good food!”',
        'A vet sips it. “Is it goat? Is it beef?”',
        'Ugo hops off on his left foot.',
        'Did Ugo drop a spoon? Is a boot food?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal, then turn the class into a farmyard. Show a sound card and say its sound with the action, deep like a ram; the class answers high like a hen. Next card: now they are the rams. For the long oo send the moon slowly over the sky. When the farmyard drowns a sound, whisper it once together, short and clean.',
        'Each card: you say it like a ram, they answer like hens.',
      ],
      A2: [
        'Stay with the youngest and be small, quiet hens: say the sounds they know and do the action for the others. When a child adds a small u, as in “su”, close the beak and say it again, short.',
        'The youngest say the sounds they know and do all the actions.',
      ],
      A3: [
        'Lay out the bags of bottle caps and put a storyboard sheet and a RED pencil on the Advanced table. Seat late children and show them the card that is up.',
        'Caps on the mats. Storyboard sheets and RED pencils for Advanced.',
      ],
      ALL: 'Answer like a hen or a ram, with the action.',
    },
    P2: {
      A1: [
        'Read “The Hen Wants Her Bed” with two voices: a deep one for the ram, a high one for the hen. On page 1 stop before the last word and let them say “ram”. On page 3 ask: “Where can the hen sleep now?” and collect ideas before you turn the page. Tap “hen” or “pot” to show the Igbo. When ideas are slow, offer a silly one: “In Mama’s shoe?”',
        'Page 1: they say “ram”. Page 3: “Where can the hen sleep now?”',
      ],
      A2: [
        'Let the youngest flap like the hen on page 3 and sleep like her on page 4. Point to the mat, the fire and the pot. One soft “Shhh” brings them from page 3 to page 4.',
        'The youngest flap on page 3 and sleep on page 4.',
      ],
      A3: [
        'Whisper to the older readers: “Listen for things the animals do.” They roll their hands at each one: jumps, lies, runs, sleeps. Those are verbs, as on the Advanced card.',
        'Older readers roll their hands at each verb: jumps, lies, runs.',
      ],
      ALL: 'Listen. Where would you sleep if you were the hen?',
    },
    P3: {
      A1: [
        'Teach F1 the new sounds: breathe on your glasses for h, roll your hands for r, touch your lips for m, nod for d. On the sound pages they blend, tap and build two words for each, from hat to pad. Last, read the first phrases: “a red hen”, “a sad ram”, “Hen pecks Ram!” Point to each word and let them say it; then all three words in one breath. When pad turns into “pa”, nod once for the d and say the word again.',
        'New h, r, m, d: blend, tap, build. Read “a red hen”.',
      ],
      A2: [
        'Make two rows with F2 in the offline corner: moon words and book words. Say food, good, roof, foot, spoon and look. They fly the moon or open the book, then build the word with one cap for oo. When they cannot agree, say it very slowly and let everybody choose again.',
        'Offline: moon row or book row? Food, good, roof, foot, spoon, look.',
      ],
      A3: [
        'Start with card #4A at the Intermediate table. Read “hop”, add the e and jump your finger back to the o: “hope”. Halfway through, go to the Advanced table, call “cook!”, and they act it and roll their hands. When a verb is hard to find, ask: “What can I do in this sentence?”',
        'First Intermediate: hop, hope. Halfway: Advanced, act the verbs.',
      ],
      B1: 'Read three words in one breath: a red hen.',
      B2: 'Moon or book? Choose, then build the word.',
      INT: 'Add the magic e: hop, hope.',
      ADV: 'Act the verb and colour it red.',
    },
    P4: {
      A1: [
        'Run through the quick cards, then teach F2 two caps with three sounds: v drives a van, and oo is long for the moon and short for a small book. Read the chain from room to hoop and build four review words. Play pool or pull, fool or full, tent or ten; when the t of tent gets lost, tap your leg on it. Read the eight words, then read how the van gets out of the mud, with buttons and without. Stop before the last line and ask: “Can a goat do what three people cannot?”',
        'Tent or ten? Show me the t. Read about the stuck van twice.',
      ],
      A2: [
        'Build hen, ten, ran and ram with F1 in the offline corner. Give each child one cap and let the children stand in a row as the word; the class reads them from left to right. When the word is in a muddle, ask: “Who must stand first?”',
        'Offline: children hold the caps and stand as hen, ten, ran, ram.',
      ],
      A3: [
        'Start at the Advanced table with the storyboard. Ask each child: “Who is in your story, and what do they want?” Small pictures are enough, stick people too. Halfway through, go to the Intermediate table and hear one sentence from each child. When somebody has no idea for a story, give them the hen and the ram.',
        'First Advanced: “Who is in your story?” Halfway: hear Intermediate read.',
      ],
      B2: 'Show the last sound of tent. Read about the van.',
      B1: 'Hold your cap and stand in the word.',
      INT: 'Read to your partner and count the magic e words.',
      ADV: 'Draw your story plan in eight small pictures.',
    },
    P5: {
      A1: [
        'Open your phone: are there names for a reading check? Take them one at a time to the quiet corner, two or three minutes each, the second half of the list if some were heard before. If there are no names, sit with a pair and let them act the ram in “Dad’s Red Hat”.',
        'Names: quiet corner, three minutes. No names: “Dad’s Red Hat”.',
      ],
      A2: [
        'Take the names on your own phone to the other corner. Do not help: after three seconds point to the next word. If there are no names, hear “A Boot in a Pot” and look into your cup afterwards.',
        'Your names in the other corner. No names: “A Boot in a Pot”.',
      ],
      A3: [
        'Walk round and listen for last sounds. When somebody reads them all, say what you heard: “You kept the d in hid!” When a reader is stuck, wait three breaths, then say the first sound. Call the swap halfway through.',
        'Wait three breaths, then help. Praise last sounds. Call the swap.',
      ],
      ALL: 'One reads, one listens for the last sounds. Then swap.',
    },
    P6: {
      A1: [
        'Show a card. Each group reads its word in a whisper and listens to the end. Two sounds at the end, as in tent: they stand up tall. One sound, as in ten: they squat down low. Count to three and call “Now!” A magic e says nothing, so it does not count. When legs disagree, say the word together and let the last letters stand up: n, t.',
        'Two sounds at the end: stand. One sound: squat. “One, two, three, now!”',
      ],
      A2: [
        'Play with the circle and square groups. Say the end of their word into your hand, “n-t”, and let them count the sounds on two fingers.',
        'Circle and square: count the last sounds on two fingers.',
      ],
      A3: [
        'Play with the triangle and diamond groups. Ask before you call: “Does your e make a sound?” Squat with them when it does not.',
        'Triangle and diamond: the magic e does not count.',
      ],
      ALL: 'Two sounds at the end? Stand! One? Squat!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen. For the long fold say “The ram lies down”, for the short one “The hen jumps on”. At step 4 an adult cuts. Wait until every sheet is a book, then read the take-home line together.',
        'Five steps. Long fold: the ram lies down. Short fold: the hen jumps on.',
      ],
      A2: [
        'Bring {scissors}, and give “Dad’s Red Hat” to the circle group and “A Boot in a Pot” to the square group. At step 4 cut each sheet to the dot. When a corner runs away, hold it down with a bottle cap.',
        'Hand out “Dad’s Red Hat” and “A Boot in a Pot”. Cut to the dot.',
      ],
      A3: [
        'Let the Advanced children finish their storyboards, and ask each for the picture in box 8: “How does it end?” Collect the sheets in one bag, so that none is lost before it becomes a book.',
        'Advanced finish their storyboards. Keep all the sheets in one bag.',
      ],
      ALL: 'Fold the ram, then the hen. Write your name.',
    },
  },
});
