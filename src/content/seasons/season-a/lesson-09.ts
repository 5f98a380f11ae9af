/*
 * Defines lesson L09 as one object passed to seasonLesson, moving from single words to phrases
 * read in one breath. Station strings treat a letter pair as one sound, so “r|ai|n” has three
 * parts for four letters, and splitting ai would contradict the P1 and P3 scripts, which teach two
 * letters as one sound. The four arm-tap words come from the shared ARM_TAP_WORDS, so their
 * pictures are not described here. Game, books and screens repeat station and story wording as
 * separate text, and an edit in one does not reach the others.
 */
import {
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { ARM_TAP_WORDS } from '../arm-tap-words.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STATION_STEPS } from '../shared-texts.ts';
import {
  armTaps,
  dictation,
  sentences,
  soundButtons,
  soundPairs,
  trickyWords,
  wordChain,
} from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * Holds the L09 entry for both consumers, seasonLesson and the soundPairs call in station B2. The
 * P4 script calls the pair “rain or ran” in plain text, so a different entry here also needs a new
 * script line. In this lesson the tricky words stand before the sound pairs, and P4 speaks of them
 * in that order: chain, four tricky words, then the pair. Keep the array and the sentence in the
 * same sequence when either one moves.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L09;

/**
 * P3 bingo needs 13 tricky words: seven from B1 in lesson 07, five from B2 in lesson 08 (was, to,
 * do, are, all) and “of” from here, 7 + 5 + 1 = 13. Adding one changes that script and the focus
 * text. The INT_ADV game lines are sentences copied exactly from story pages 2, 3 and 4, and P6
 * calls them sentences from the story, so edit both together. Page 2 must end with “pepper”, the
 * completion word P2 waits for. In the questions, igbo_hint reuses words already glossed in the
 * story, and LITERAL carries a fixed answer where the other tiers have listen_for.
 */
export const LESSON_09 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L09'),
  focus: {
    B1: 'Step into group 4: ai, j and oa. Two letters can make one sound: rain, goat.',
    B2: 'Learn of, review all 13 tricky words and read phrases in one breath.',
    INT: 'Card #9A: the y at the end of happy and sky; mend a story with silly words.',
    ADV: 'Card #9A: soft c and soft g; close the book and tell it in 90 seconds.',
  },
  story: {
    title: 'A Little Pepper',
    completion: { page: 2, word: 'pepper' },
    pages: [
      {
        text: 'The whole village smells it: today Grandma cooks pepper soup!',
        picture: picturePlaceholder(
          'ph-l09-village',
          'All over a village people lift their noses towards the smoke of one kitchen.',
        ),
        glosses: igbo('village'),
      },
      {
        text: 'The pot is full and hot. “Chinedu, please add a little pepper.”',
        picture: picturePlaceholder(
          'ph-l09-pot',
          'A grandmother stirs a big pot and points to a bowl of red pepper; a boy reaches for it.',
        ),
        glosses: igbo('pot', 'pepper'),
      },
      {
        text: 'Careful, Chinedu! His hand slips, and all the pepper falls in.',
        picture: picturePlaceholder(
          'ph-l09-careful',
          'The bowl tips in the boy’s hand, and a red cloud of pepper falls into the pot.',
        ),
        glosses: igbo('hand'),
      },
      {
        text: 'The family eats, cries and laughs. “More water! And more soup, please!”',
        picture: picturePlaceholder(
          'ph-l09-family',
          'A family with tears and sweat on their faces laughs round the pot; everybody holds out a bowl or a cup.',
        ),
        glosses: igbo('water', 'soup'),
      },
    ],
  },
  questions: {
    moral: 'Mistakes can be mended',
    tiers: {
      LITERAL: {
        question: 'What falls into the pot?',
        answer: 'All the pepper',
        igbo_hint: igbo('pepper'),
      },
      SEQUENCE: {
        question: 'What happens after Chinedu’s hand slips?',
        listen_for:
          'The pepper falls in, the family eats and cries and laughs, they want water and more soup.',
        igbo_hint: igbo('water', 'soup'),
      },
      INFERENCE: {
        question: 'Why does the family ask for more soup?',
        listen_for:
          'It is very hot, but it tastes good, and they like to laugh together. Ask: “How does Chinedu feel now?”',
      },
      MORAL: {
        question: 'You want to help, and something goes wrong. What do you do next?',
        listen_for:
          'Say it, say sorry, help to mend it, try again. Ask: “What should the others do?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('r|ai|n p|ai|n p|ai|d m|ai|d m|ai|l n|ai|l'),
      soundButtons('g|oa|t r|ai|n b|oa|t j|a|m s|oa|p', 'goat', 'rain', 'boat'),
      armTaps(ARM_TAP_WORDS.goat, ARM_TAP_WORDS.jam, ARM_TAP_WORDS.jug, ARM_TAP_WORDS.rain),
      dictation('j|o|b t|ai|l r|oa|d'),
    ],
    B2: [
      wordChain('f|ar|m f|or|m f|or|t f|ee|t f|ee|l f|ai|l t|ai|l'),
      trickyWords('to do was of'),
      soundPairs(RED_ALERT),
      sentences(
        'Chidi had to cook dinner.',
        'A bit of this, a bit of that, and a bag of pepper.',
        'Was it good? Ask his dog!',
        'It ran off to the river and drank and drank and drank.',
      ),
    ],
    INT: { card_id: '#9A', steps: STATION_STEPS.L09.INT },
    ADV: { card_id: '#9A', steps: STATION_STEPS.L09.ADV },
  },
  game: {
    B1: ['a goat in a boat', 'jam on a hat', 'rain on the road'],
    B2: ['a pot of hot pepper', 'the cook and his dog', 'a bit of good fish'],
    INT_ADV: [
      'The pot is full and hot.',
      'His hand slips, and all the pepper falls in.',
      'The family eats, cries and laughs.',
    ],
  },
  books: {
    B1: {
      title: 'Goat Gets a Job',
      warmup: ['goat', 'job', 'boat', 'rain'],
      pages: [
        'Goat gets a job',
        'ai j oa · goat job boat rain',
        'Goat has a job on a boat.',
        'He gets a mop and soap. Mop, mop, mop!',
        'Drip, drip, drip. Is it rain?',
        'Goat mops rain. Rain, mop, rain, mop!',
        '“Rain did the job!” Goat has a nap.',
        'Did Goat get a job? Did a frog mop the boat?',
      ],
    },
    B2: {
      title: 'The Cat’s Song',
      warmup: ['cook', 'fish', 'song', 'loud'],
      pages: [
        'The cat’s song',
        'cook · fish · song · loud',
        'A cook had a pot of fish for King Eze.',
        '“Shoo, cat! Off!”',
        'Cat sat in the yard and sang a sad song.',
        'That song was bad! It was loud! King Eze ran out.',
        '“Quick, feed that cat! Feed her a lot of fish!”',
        'Was the song good? Did Cat get fish?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Stir a big pot of sounds with the whole class and take out one card at a time: the sounds with their actions, then the words to, do, was and of. Say “Stir, stir, taste!”, hold up the card and let them say it. At “of” make a surprised face: the f tastes like v. When a word is too hot, blow on it and say it together once more.',
        'Stir, taste, say: the sounds, then to, do, was, of.',
      ],
      A2: [
        'Stir beside the youngest and do the new actions with them: wave big and slow for ai, row a boat for oa. At the word cards let them listen and copy. When a child misses an action, do it once more together.',
        'New actions with the youngest: wave for ai, row for oa.',
      ],
      A3: [
        'Put the big caps ai and oa into the F1 bags, lay all bags on the mats and seat late children beside a friend. Show them: “Two letters on one cap. One sound.”',
        'Big caps ai and oa into the F1 bags. Bags on the mats.',
      ],
      ALL: 'Stir, taste and say the card.',
    },
    P2: {
      A1: [
        'Read “A Little Pepper” twice: the first time they only listen and say “pepper” at the end of page 2, the second time your hand flows under each line so that the words run together. Read the grandmother calmly and page 4 with a burning mouth. Ask: “What would you shout?” When they read word, stop, word, stop, let your hand flow again without a sound, and then read.',
        'First time: listen, say “pepper”. Second time: hand flows under the lines.',
      ],
      A2: [
        'Sniff with the youngest on page 1, slip on page 3 and fan your tongues on page 4. Point to the pot and the pepper. When they want to add more pepper, let them: it is only a story.',
        'Sniff, slip, fan your tongue. Point to pot and pepper.',
      ],
      A3: [
        'Ask the older readers to draw in the air with one finger how the voice goes during the second reading. Whisper: “Up for a question, down at the end.”',
        'Older readers draw the voice in the air: up and down.',
      ],
      ALL: 'First listen. Then let your hand flow with the words.',
    },
    P3: {
      A1: [
        'Teach F1 ai, j and oa with the sound pages, and let them blend, tap and build rain and tail, jam and jug, goat and boat. Jump once for j. Two letters can make one sound: put one finger on each side of ai and push them together. When somebody says a and i one after the other, let the rain fall with your fingers: “ai!”',
        'New ai, j, oa: blend, tap, build. Two letters, one sound.',
      ],
      A2: [
        'Play bingo with the 13 tricky words with F2 in the offline corner: write I, the, he, she, me, we, be, was, to, do, are, all and of on {a big sheet}, and each child copies six and covers the words you call. Say each word in a short sentence: “The pot was hot. Was.” When a child cannot find it, say how it begins. Everybody who has covered three reads them aloud.',
        'Offline bingo with the 13 tricky words. Say each in a sentence.',
      ],
      A3: [
        'Read happy and sky with the Intermediate table and listen to the y; halfway through, hear the Advanced table tell its story in 90 seconds. Say “Book closed, go!” and stop kindly at 90, even in the middle of a word. Then ask: “What was the one thing you had to keep?” When somebody has nothing left after ten seconds, ask: “And who was there?”',
        'Intermediate: happy, sky. Halfway: Advanced, 90 seconds, book closed.',
      ],
      B1: 'Push the two letters together: one sound!',
      B2: 'Hear the tricky word, find it, cover it.',
      INT: 'Read the y words. Which sound do you hear?',
      ADV: 'Sort soft and hard. Get your 90 seconds ready.',
    },
    P4: {
      A1: [
        'Go with F2 from the quick cards and the chain to the story of Chidi’s dinner, which they hear once and then read in waves. On the way they build three words, read the four tricky words and play rain or ran. Read the story to them and let your voice go down at the end of each line. Then they read, and every hand follows a wavy line. When the reading gets choppy, take one phrase, “a bag of pepper”, and say it like one long word.',
        'Listen once. Then read in waves: “a bit of this, a bit of that”.',
      ],
      A2: [
        'Write I, the, he, she, me, we and be on seven {sheets of paper}, lay them on the floor of the offline corner, and let F1 jump to the one you call. Say: “Jump to she!” Whoever lands reads the word. When a word is lonely, jump there yourself and ask what it says.',
        'Offline: jump to I, the, he, she, me, we, be.',
      ],
      A3: [
        'Hear one 90-second summary after the other at the Advanced table; halfway through, mend the three silly words of card #9A with the Intermediate table. Show 90 seconds with a bottle cap that you slide slowly over the table. At the Intermediate table eat the silly words: “A kite in the soup? Mmm!” When a pair finds only two, tell them which line still tastes strange.',
        'Advanced summaries. Halfway: Intermediate, taste the silly words.',
      ],
      B2: 'Listen first. Then read in waves.',
      B1: 'Jump to the word and read it.',
      INT: 'Taste the story: which three words are silly?',
      ADV: 'Close the book and tell it in 90 seconds.',
    },
    P5: {
      A1: [
        'Walk among the buddies, read with the youngest, and call the swap halfway through. Sit down at “Goat Gets a Job” and mop the floor together on page 4. When a reader stops, count to three, then give the first sound.',
        'Walk, read with the youngest, call the swap halfway through.',
      ],
      A2: [
        'Hear the children on your phone list in a quiet corner, two or three minutes each, or help A1 with the buddies when nobody is listed. Say: “You read, I listen, and then you go back to your goat.”',
        'Phone list in the quiet corner, or help with the buddies.',
      ],
      A3: [
        'Take the second quiet corner with the list on your phone, or listen to “The Cat’s Song” when it is empty. Sing the cat’s song once, as badly as you can. Say no result aloud and thank every child in the same way.',
        'Second corner: your list. Empty? Hear “The Cat’s Song”.',
      ],
      ALL: 'Read a whole line in one breath. Then it is your buddy’s turn.',
    },
    P6: {
      A1: [
        'Read a line aloud in one smooth breath, let the class copy your voice, and then let each group read its own line together. Next time be a tired grandmother, a loud trader, a baby. Nobody wins and nobody loses. When a group breaks the line in two, draw a wave in the air and read it with them.',
        'One breath: I read, you copy my voice. Then your own line.',
      ],
      A2: [
        'Read with the circle and square groups and draw the wave with your hand. When a word stops them, say the whole phrase and let them have it back.',
        'Circle and square: draw the wave, say the whole phrase.',
      ],
      A3: [
        'Let the triangle and diamond groups choose a voice for their sentence from the story. When they giggle too much to read, choose the voice of a very serious judge.',
        'Triangle and diamond: choose a voice for your sentence.',
      ],
      ALL: 'Copy the voice. Read your line in one breath.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, as you would wrap moi moi: over, press, over, press. Go on only when every parcel is closed. Read the take-home line in one breath together.',
        'Five steps, like moi moi: over, press, over, press.',
      ],
      A2: [
        'Bring {scissors}, give “Goat Gets a Job” to the circle group and “The Cat’s Song” to the square group, and at step 4 cut each sheet to the dot. When a parcel opens, press it on your knee together.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold, and let them write one hot word on the cover, such as pepper, fire or ouch. Carry the big caps back into the box.',
        'Help with folding. One hot word on each cover.',
      ],
      ALL: 'Over, press, over, press: a book!',
    },
  },
});
