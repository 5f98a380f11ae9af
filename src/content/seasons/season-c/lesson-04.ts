/*
 * Builds one lesson as a single literal and gives it to seasonLesson as soon as the module loads.
 * The literal joins a four-page story and its questions to station work, game words, two books and
 * the scripts for screens P1 to P7. The helpers run first, since they sit inside the literal: igbo
 * and picturePlaceholder fill the story pages, the station tools fill B1 and B2, and seasonLesson
 * receives their results. The screen scripts retell the other sections in plain text and quote
 * their words, counts and answers. Nothing here ties the two together, so a changed story line or
 * word list needs its script changed too.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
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
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * The entry is read once and used twice, as the second argument of seasonLesson and inside the B2
 * station through soundPairs, so both get the same object. It has to stand above the lesson,
 * because soundPairs(RED_ALERT) runs while the literal is being built and a const cannot be read
 * before its own line has run. The P4 script for A1 spells out “pool or pull, hand or had” as
 * fixed text. Another entry, or new pairs inside this one, would leave that sentence as it is, so
 * compare the two whenever either changes.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L04;

/**
 * A bar parts the sounds of a word and a space parts the words: c|oo|k has three parts because oo
 * stays whole, and b|r|oo|k has four. In a chain one part changes at a time, as in mat, rat, ram,
 * ham, him; only brook adds a part, and the P4 script says so. Story pages count from 1, so
 * completion points to “moon”, the last word of page 4, where A1 stops reading. In each game list
 * standing and squatting words take turns: hat, hen and him stand for h, while mat, red and dip
 * squat. A swapped word can upset that rule.
 */
export const LESSON_04 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'The Festival Feast', ig: 'Oriri Emume' },
  focus: {
    B1: 'Add h, r, m and d, and read the first short lines: Ten men ran.',
    B2: 'Read words with v and with the long and the short oo: van, moon, cook.',
    INT: 'Card #C04: magic e in robe and flute; here, there, they, go, no.',
    ADV: 'Card #C04: verbs in red, acted out; plan a harvest story on the storyboard.',
  },
  story: {
    title: 'Room for One More',
    completion: { page: 4, word: 'moon' },
    pages: [
      {
        text: 'Beep, beep! A van brings Uncle and his family home to the village.',
        picture: picturePlaceholder(
          'ph-sc04-van',
          'A van with bags on its roof stops at a house; a man waves from it, and a girl runs to meet him.',
        ),
        glosses: igbo('village'),
      },
      {
        text: 'Mama and Aunty cook a feast on a big wood fire.',
        picture: picturePlaceholder(
          'ph-sc04-cook',
          'Two women stir a very big pot on a wood fire.',
        ),
        glosses: igbo('fire'),
      },
      {
        text: 'The house is too small! So they take the mat and the soup outside.',
        picture: picturePlaceholder(
          'ph-sc04-mat',
          'The man carries a pot out of the door while the girl unrolls a long mat in the yard.',
        ),
        glosses: igbo('mat', 'soup'),
      },
      {
        text: 'Now there is room for all, and one more guest comes: the moon!',
        picture: picturePlaceholder(
          'ph-sc04-moon',
          'The girl, the man and a woman eat on the mat; she points to a full moon over the fence.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Family comes together',
    tiers: {
      LITERAL: {
        question: 'Who comes home to the village?',
        answer: 'Uncle and his family',
        igbo_hint: igbo('village'),
      },
      SEQUENCE: {
        question: 'What happens before they take the mat outside?',
        listen_for:
          'The van comes, Mama and Aunty cook, and the house is too small. Ask: “Who comes last?” (The moon)',
        igbo_hint: igbo('mat'),
      },
      INFERENCE: {
        question: 'Why is the house too small today?',
        listen_for:
          'Uncle’s whole family has come, so there are many more people. Ask: “Are they sorry about it? How do you know?”',
      },
      MORAL: {
        question:
          'Somebody comes to stay with you from far away. How do you make them feel at home?',
        listen_for:
          'Greet them, carry a bag, bring water, share a mat, ask about the journey. Ask: “Whom would you like to see?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('m|a|t r|a|t r|a|m h|a|m h|i|m'),
      soundButtons('m|a|t h|a|t r|a|m r|a|t m|e|n r|e|d d|i|p h|a|n|d r|e|s|t'),
      dictation('m|a|t r|e|d h|a|n|d'),
      sentencesWithButtons('Ten men sat.', 'A rat sat.', 'Ten men ran!'),
    ],
    B2: [
      wordChain('c|oo|k l|oo|k t|oo|k b|oo|k b|r|oo|k'),
      soundPairs(RED_ALERT),
      soundButtons('v|a|n v|e|s|t c|oo|k w|oo|d g|oo|d f|oo|d m|oo|n r|oo|m s|p|oo|n'),
      sentences(
        'A van brings ten men for food.',
        'Dad cooks and cooks. It smells good!',
        'Dad looks for spoons. Not a spoon!',
        'Ten men grin. Hands can scoop food too!',
      ),
    ],
    INT: {
      card_id: '#C04',
      steps: [
        'Add the magic e on card #C04 with A3: rob, robe. Then cub, cube.',
        'Read the sentences of card #C04 to your partner and find every magic e.',
      ],
    },
    ADV: {
      card_id: '#C04',
      steps: [
        'Underline the verbs of card #C04 in red and act them. Then start your story plan.',
        'Draw boxes 1 to 4 of the story plan for card #C04 and tell them to A3.',
      ],
    },
  },
  game: {
    B1: ['hat', 'mat', 'hen', 'red', 'him', 'dip'],
    B2: ['moon', 'cook', 'food', 'wood', 'spoon', 'good'],
    INT_ADV: ['not', 'note', 'cub', 'cube', 'rob', 'robe'],
  },
  books: {
    // On the last page Dad unrolls the mat, and Rat sleeps in the empty tin with a round tummy.
    B1: {
      title: 'Dad Hid a Snack',
      warmup: ['sack', 'ten', 'mat', 'red'],
      pages: [
        'A snack in a mat',
        'hid · had · mat · rat · red',
        'Dad had a snack in a red tin.',
        'Dad hid it in a mat.',
        'Dad had a rest. Rat ran in.',
        'Rat had Dad’s snack!',
        'Dad had a mat and a tin. Rat had a nap.',
        'Did Dad rest? Is his snack in a tin?',
      ],
    },
    B2: {
      title: 'Room in the Van',
      warmup: ['king', 'zip', 'van', 'cook'],
      pages: [
        'Dad’s big van',
        'van · room · roof · cook · wood',
        'Dad’s van has room for a cook.',
        'It has room for a pot, a stool and wood.',
        'It has room for a goat on its roof.',
        'Vroom! Cook zooms off in Dad’s van.',
        'Oops! Look! Dad is still on foot!',
        'Is Cook in Dad’s van? Is Dad in it?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal and say: “The sounds are coming home for the feast. Greet each one!” Show a card, say its sound with the action, and let the class answer with the same sound and a small bow. For the long oo follow the moon across the sky. When a greeting is weak, let that guest knock again.',
        'Each card is a guest: sound, action, a small bow.',
      ],
      A2: [
        'Stand with the youngest, say the sounds they know and do the actions for the others. When a child adds a small u, as in “su”, say the sound again, short, and bow together.',
        'The youngest say the sounds they know and do all the actions.',
      ],
      A3: [
        'Lay out the bags of bottle caps, and put a storyboard sheet and a RED pencil for each child on the Advanced table. Seat late children and show them the card that is up.',
        'Caps on the mats. Storyboard sheets and RED pencils for Advanced.',
      ],
      ALL: 'Greet each sound: say it, do its action and bow.',
    },
    P2: {
      A1: [
        'Read “Room for One More” one page at a time, and tap “village” or “soup” to show the Igbo. After “The house is too small!” ask: “What can they do?” and take three ideas. On page 4 stop before the very last word and let them say “moon”. When it does not come, point up and draw a big round shape in the air.',
        'Page 3: “What can they do?” Page 4: they say “moon”.',
      ],
      A2: [
        'Sit with the youngest and point to the van, the pot and the mat. Let them steer on page 1 and stir on page 2. On page 3 squeeze close together, then spread out again.',
        'Point to van, pot and mat. Steer, stir, squeeze.',
      ],
      A3: [
        'Whisper to the older readers: “Roll your hands when you hear what somebody does.” They find brings, cook, take and comes. Those are verbs, as on the Advanced card.',
        'Older readers roll their hands at each verb: brings, cook, take.',
      ],
      ALL: 'Listen. Who is the last guest?',
    },
    P3: {
      A1: [
        'Teach F1 the new sounds with the sound pages: breathe on your glasses for h, roll your hands for r, touch your lips for m, nod for d. Each sound brings two words to blend, tap and build, such as hat, rip, map and pad. Last, say: “It is a feast”, and let them read the three lines. Ask: “Why did the men run?” (A rat sat down with them.) When pad turns into “padu”, nod once on the d and stop.',
        'New h, r, m, d: blend, tap, build. Read about the rat.',
      ],
      A2: [
        'Lay {a spoon} and {a book} on the floor of the offline corner, and say their two oo sounds for F2. Call food, cook, moon, wood, room and good; they build each word beside the thing whose oo they hear, with one cap for oo. Food, moon and room go to the spoon. When they cannot agree, say it very slowly and let everybody choose again.',
        'Offline: spoon or book? Food, cook, moon, wood, room, good.',
      ],
      A3: [
        'Ask the Book Circle to read to the children who wait for a check today. Start card #C04 at the Intermediate table: read “rob”, add the e and jump your finger back to the o, “robe”. Halfway through, go to the Advanced table, call “pound!”, and let them act it; then they begin boxes 1 and 2 of the storyboard. When a verb is hard to find, ask: “What does somebody do here?”',
        'Intermediate: rob, robe. Halfway: Advanced, verbs and the storyboard.',
      ],
      B1: 'Blend the words. Then read about the ten men.',
      B2: 'Spoon or book? Build the word on that side.',
      INT: 'Add the magic e: rob, robe.',
      ADV: 'Act the verb and underline it in red.',
    },
    P4: {
      A1: [
        'Begin with the quick cards. Let F2 drive a van for v, then show the cap oo with both its sounds: the moon for the long one, a small book for the short one. Read the chain from cook to brook, where the last word gets one sound more, and build four review words. Say pool or pull, hand or had, and let them point. Blend the nine words and read about the ten guests twice. Ask: “How do the men eat?” (With their hands.) When an oo sounds wrong, say: “Try the other one.”',
        'New v and both oo. Pool or pull? Read about the guests twice.',
      ],
      A2: [
        'Serve sounds to F1 in the offline corner: say hen, mat, dip or ram, and let one child hand round its three caps like food. The three who hold them sit in order and say their sounds, and everybody says the word. When they sit in the wrong order, read what you see and let them change places.',
        'Offline: three children, three caps. Hen, mat, dip, ram.',
      ],
      A3: [
        'Start at the Advanced table and let each child finish boxes 1 to 4 of the storyboard. Ask: “Who is at the harvest, and what do they want?” Stick people are enough. When somebody has no idea, give them a yam that is too big for the pot. Halfway through, go to the Intermediate table and hear one sentence from each child.',
        'First Advanced: storyboard boxes 1 to 4. Halfway: hear Intermediate read.',
      ],
      B2: 'Long oo or short oo? Then read about the guests.',
      B1: 'Hold your cap, sit in order and say your sound.',
      INT: 'Read to your partner and count the magic e words.',
      ADV: 'Draw the first four boxes of your story.',
    },
    P5: {
      A1: [
        'Check the first half of the children on your phone list in the quiet corner. Do not help: after three seconds point to the next word. When nobody is listed, hear “Dad Hid a Snack” and ask: “Where is the snack now?” (Inside Rat.)',
        'Phone list in the quiet corner. No list: hear “Dad Hid a Snack”.',
      ],
      A2: [
        'Check the children on your own phone list in the other corner. Say no result aloud, and thank every child in the same way. When nobody is listed, hear “Room in the Van” and ask: “Who is left behind?” (Dad.)',
        'Your list in the other corner. No list: “Room in the Van”.',
      ],
      A3: [
        'Gather every child who missed a lesson in the last three weeks, for this is the catch-up week. Blend sat, pan, ten and sack with those of F1, and goat, corn, peel and king with those of F2. When a sound is new to a child, show its action first. Send them back to their buddies and call the swap halfway through.',
        'Catch-up words for all who missed a lesson. Call the swap.',
      ],
      ALL: 'One reads, one listens for the last sounds. Then swap.',
    },
    P6: {
      A1: [
        'Show a card and let each group read the word beside its shape in a whisper. On “Now!” they stand or squat. Circle stands when its word begins with h. Square stands for the long oo of moon. Triangle and diamond stand for a magic e. For every other word they squat. Let each group say its word aloud, then press “We read it”. When a group is split, say the word slowly together.',
        'Stand for h (circle), long oo (square), magic e (others). Else squat.',
      ],
      A2: [
        'Play with the circle and square groups. Hat, hen and him stand; so do moon, food and spoon. When they are not sure, ask: “Does it begin with hot pepper breath?” or “Is it a moon word?”',
        'Stand: hat, hen, him, and moon, food, spoon.',
      ],
      A3: [
        'Play with the triangle and diamond groups: note, cube and robe stand. Ask before the call: “Does the vowel say its name?”',
        'Triangle and diamond: does the vowel say its name?',
      ],
      ALL: 'Read your word. Stand or squat?',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen. When the sheet has its eight boxes, count them together and say: “Room for eight pages!” At step 4 an adult cuts. Read the take-home line together.',
        'Five steps on the screen. Count the eight boxes. Adults cut.',
      ],
      A2: [
        'Bring {scissors}, and give “Dad Hid a Snack” to the circle group and “Room in the Van” to the square group. At step 4 cut each sheet to the dot. When a corner slips, hold it down with a bottle cap.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Let the Advanced children finish the last four boxes of their storyboards. Ask each: “What goes wrong in box 5, and who puts it right?” Check that every sheet has a name, and keep them all in one bag.',
        'Advanced finish boxes 5 to 8. Keep the sheets in one bag.',
      ],
      ALL: 'Fold, count the boxes, and write your name.',
    },
  },
});
