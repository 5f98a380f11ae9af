/*
 * Builds the closing lesson of season C, a show in which the children read to their families,
 * largely from material they already know. FAMILIAR_LINES takes one page each from the finished B1
 * little books of lessons 7, 10 and 11, and the B1 station shows those lines with sound buttons.
 * The indexes count from 0 with the title page included, so a page inserted early in one of those
 * books silently picks another line here. Those three lesson modules must finish loading before
 * this one, so none of them may import it.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { SHOW_DAY_PAGES } from '../shared-stories.ts';
import {
  NEW_STORIES_REMINDER,
  SHOW_DAY_READING,
  SHOW_DAY_STORY_PARTS,
  showDayCheckpoints,
} from '../shared-texts.ts';
import { sentences, sentencesWithButtons, soundButtons } from '../station-tools.ts';
import { LESSON_07 } from './lesson-07.ts';
import { LESSON_10 } from './lesson-10.ts';
import { LESSON_11 } from './lesson-11.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/** Lines that the youngest know from their own little books. */
const FAMILIAR_LINES = [
  LESSON_07.minibooks.B1.pages[2],
  LESSON_10.minibooks.B1.pages[4],
  LESSON_11.minibooks.B1.pages[3],
].filter(line => line !== undefined);

/**
 * Several counts here are repeated in the helper texts. P3 promises six words and three lines: the
 * six are drum to corn in the B1 station, while the filter on FAMILIAR_LINES drops a page that
 * does not exist and would leave fewer lines. P4 has families snore at the second B2 sentence and
 * an arm held out at the third, so their order matters. These four sentences are a shorter
 * retelling written out here, so edits to the lesson 11 story do not reach them. Each game row
 * needs nine words, because families copy them into nine boxes and get nine caps.
 */
export const LESSON_12 = seasonLesson('sc', SEASON_C_RED_ALERTS.L12, {
  theme: { en: 'Harvest Show and Share Day', ig: 'Emume Mmechi Owuwe Ihe Ubi' },
  focus: {
    B1: 'Show the families: blend words with sound buttons and read three lines together.',
    B2: 'Show the families: read last week’s story of the stuck cart together, without sound buttons.',
    INT: 'Show the families: read the festival writing and answer one question.',
    ADV: 'Show the families how to read with a child: pause, prompt, praise.',
  },
  story: {
    title: 'Our Harvest of Books',
    completion: { page: 3, word: 'books' },
    pages: [
      {
        text: SHOW_DAY_PAGES.welcome,
        picture: picturePlaceholder(
          'ph-sc12-welcome',
          'A boy leads his father and his grandmother through a door hung with palm leaves and flags.',
        ),
        glosses: igbo('families'),
      },
      {
        text: 'We read about drums and lamps, and about the New Yam festival.',
        picture: picturePlaceholder(
          'ph-sc12-festival',
          'A girl and a boy read one book; above them floats a thought with a drum, a lamp and a yam.',
        ),
        glosses: igbo('drums'),
      },
      {
        text: 'Sound by sound we planted. Now look at our harvest of books!',
        picture: picturePlaceholder(
          'ph-sc12-books',
          'A big harvest basket is heaped with little folded books.',
        ),
        glosses: igbo('books'),
      },
      {
        text: SHOW_DAY_PAGES.show,
        picture: picturePlaceholder(
          'ph-sc12-show',
          'Two children read from little books under festival flags to a mother who claps.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Practice makes us grow',
    tiers: {
      LITERAL: {
        question: 'Which of our harvest books made you laugh?',
        listen_for:
          'Any book of the season: the nut, the two boxes, the sleeping king, the clever hen. Ask: “What happened in it?”',
      },
      SEQUENCE: {
        question: 'What could you read when these stories began, and what can you read now?',
        listen_for:
          'A sound, then words, then a whole page, or longer and harder books. Children speak about themselves only.',
      },
      INFERENCE: {
        question: 'How is learning to read like growing yams?',
        listen_for:
          'It starts small, needs care every day and takes time before you see it. Ask: “What is the rain for a reader?” (Practice)',
      },
      MORAL: {
        question: 'What will you practise next, and who can help you?',
        listen_for:
          'Any sound, book or skill, and a person at home or in the club. Ask: “When in the day will you do it?”',
      },
    },
  },
  stations: {
    B1: [
      soundButtons('d|r|u|m s|a|ck l|a|m|p g|r|ai|n l|oa|f c|or|n'),
      sentencesWithButtons(...FAMILIAR_LINES),
    ],
    B2: [
      sentences(
        'A cart of yams got stuck in mud.',
        'Ugo’s big ox just stood and slept.',
        'Clever Hen hung corn on a long stick.',
        'The ox ran, and the cart shot out!',
      ),
    ],
    INT: {
      card_id: 'Our Festival writing',
      steps: [
        'Choose one or two sentences of your festival writing and practise them.',
        'Read your writing to the families. They may ask one question.',
      ],
    },
    ADV: {
      card_id: 'PAUSE_PROMPT_PRAISE',
      steps: [
        'Choose a younger buddy and a book, and read a page together.',
        'Show the families one minute of reading: pause, prompt, praise.',
      ],
    },
  },
  game: {
    B1: ['pan', 'sack', 'mat', 'nut', 'bell', 'lamp', 'loaf', 'seed', 'corn'],
    B2: ['peel', 'gong', 'moon', 'yam', 'cloth', 'oil', 'shout', 'star', 'harvest'],
    INT_ADV: ['cake', 'smile', 'flute', 'tray', 'joy', 'feast', 'bright', 'stew', 'party'],
  },
  books: {
    B1: {
      title: 'A Jam Bun Tree',
      warmup: ['nut', 'jam', 'rain', 'tree'],
      pages: [
        'A Jam Bun Tree',
        'plant nut tree corn jam rain',
        'Obi plants a nut. He gets a nut tree.',
        'Obi plants corn. He gets ten green cobs.',
        'Obi has a plan. He plants a jam bun!',
        'It rains. Obi sits and sits and sits.',
        'Up pops… not a bun tree. Ants, ants, ants!',
        'Did Obi get corn? Did he get a bun tree?',
      ],
    },
    B2: {
      title: 'Ada Plants Sounds',
      warmup: ['plant', 'corn', 'pot', 'sound'],
      pages: [
        'Ada Plants Sounds',
        'plant sounds corn pot drum',
        'Ada plants three sounds: c, or, n. Up pops corn!',
        'She plants p, o, t, and digs up a pot.',
        'Next she plants d, r, u, m. Boom, boom!',
        'Then Ada plants g, oa, t. Oops!',
        'That goat has all her corn for lunch!',
        'Did Ada get a drum? Was the goat a good plan?',
      ],
    },
  },
  buddy_reading: SHOW_DAY_READING,
  reminder: NEW_STORIES_REMINDER,
  checkpoints: showDayCheckpoints(),
  screens: {
    P1: {
      A1: [
        'Welcome the families in Igbo and English, tell them in one minute why we say pure sounds and read at home, and run the chain of all 42 sounds after your silent signal. Say: “Nnọọnụ! Welcome to our harvest! We say m, not mu, so that y, a and m slide into yam. And each page that your child reads to you waters the farm.” Every group joins in on the sounds it knows.',
        '“Nnọọnụ! Welcome!” Why pure sounds, one minute. Then all 42.',
      ],
      A2: [
        'Seat the families behind their children, give the best seats to the elders, and help the youngest to a place where they see the cards. Do the actions large, so that the families join in.',
        'Families behind their children. Do the actions with everybody.',
      ],
      A3: [
        'Lay {a few little books from earlier weeks (spare or newly printed), paper and pencils} on the book table before the families come, and hang up {a big sheet} with each group’s nine game words from A1’s card: every family that arrives copies its child’s nine into a paper folded into nine boxes. Any order is right. Then they open the books. Say: “Ask your child to read you this one.”',
        'Book table. Big sheet of game words: each family copies its child’s nine.',
      ],
      ALL: 'Say all the sounds you know, with their actions.',
    },
    P2: SHOW_DAY_STORY_PARTS,
    P3: {
      A1: [
        'Stand with the whole F1 group before the families, blend the six words with the buttons, and read the three lines together. Tell the families: “These lines come from three little books of this season.” Nobody has to read alone, and nothing is corrected. When the group gets quiet, read along softly. Same clap for all.',
        'F1 together: six words, three lines. Correct nothing. One big clap.',
      ],
      A2: [
        'Let the F2 children sit with their families for the first show, and tell each family quietly that their child’s group is next. When somebody is nervous, whisper: “You know Hen’s plan already, and we read it all together.”',
        'F2 children sit with their families. Their show is next.',
      ],
      A3: [
        'Give the Intermediate children their {festival writing} from the envelope and help each choose one or two sentences; halfway through, help each Advanced child choose a younger buddy and a book. Say: “Read me the one you like most.” When a text is lost, let the child tell it.',
        'Intermediate choose their sentences. Halfway: Advanced choose buddy and book.',
      ],
      B1: 'Blend the words together and read your lines.',
      INT: 'Choose the sentences that you like most.',
      ADV: 'Choose a younger buddy and a book.',
    },
    P4: {
      A1: [
        'Read the story of the stuck cart with the whole F2 group before the families, one line at a time and without buttons. Children who want to may take a line. Let the families snore for the ox in the second line, and hold out your arm as Hen’s stick in the third. When a word wobbles, wait and say it with the whole group. Same clap for all.',
        'F2 together: the stuck cart, line by line. Same clap for all.',
      ],
      A2: [
        'Sit among the F1 children and their families, and clap with them for the second show. When small legs have sat too long, let them run on the spot like the ox at the end.',
        'Sit with F1 and their families. Clap for the second show.',
      ],
      A3: [
        'Present the Advanced pairs for one minute of reading each; halfway through, let the Intermediate children read their writing to the families. Tell the families what to watch: “The buddy waits, gives a clue and says what was good.” After each piece of writing a family may ask one question. Thank every reader with the same words.',
        'Advanced pairs, one minute each. Halfway: Intermediate read, one question.',
      ],
      B2: 'Read the story together, line by line.',
      INT: 'Read your writing and answer one question.',
      ADV: 'Show how you wait, help and praise.',
    },
    P5: {
      A1: [
        'Send the children to their families with a little book that they like, walk round, and greet every family in the same way. Say: “Your child reads first, then you read.” Nobody is tested today. When a family member does not read, say: “Then tell your child about the festival when you were small.”',
        'Child reads first, then the family. Greet every family. No checks today.',
      ],
      A2: [
        'Go from mat to mat on one side of the room with {a certificate for each child}, hand it over, and say one true thing that the child did this season. Say: “You made room for a new reader!” No stage, no order, and no names called out.',
        'Certificates from mat to mat, one true thing for each child.',
      ],
      A3: [
        'Give out the certificates on the other side in the same way, and sit down to read with every child whose family could not come. Say: “I am glad that you read to me today. Which book?” Stay until the swap and read your half too.',
        'Other side: certificates. Read with children whose family is not here.',
      ],
      ALL: 'Read a little book to your family. Then they read to you.',
    },
    P6: {
      A1: [
        'Spin the bingo board, call the word of each shape, wait until every family has covered its word on its own card, and tick the square; at the end, hand out {a certificate for each child}, from mat to mat. Children read, and grown-ups lay the caps. Every family with a full line gets the same drum roll on the knees. With each certificate say one true thing: “You tried again until it made sense!” No stage, no order, no names called out. When a family is slow, say its word again sound by sound.',
        'Spin, call, wait for every family, tick. End: certificates, one true thing for each child.',
      ],
      A2: [
        'Help the families of the circle and square groups, and show them how to give the first sound instead of the answer; at the end, help to hand out the certificates. Praise a grown-up who waited.',
        'Circle and square: the first sound, not the answer. End: help with the certificates.',
      ],
      A3: [
        'Give each family nine bottle caps for the card that it made, then help the families of the triangle and diamond groups. A family that came late shares another’s card. A child whose family is not here plays with you.',
        'Nine caps for each family. Help triangle and diamond.',
      ],
      ALL: 'Play on one card with your family.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the families, tell them when the club meets again and that new stories wait then, and thank them. Say: “A farmer keeps seed yams for next year. These books are yours: read one every day.” When a grown-up folds it wrong, let the child show how.',
        'Five steps with the families. Say when we meet again. Thank them.',
      ],
      A2: [
        'Bring {scissors} and, {for each child, a treasure-hunt sheet} on which you have written six sounds; hand these out with “A Jam Bun Tree” (circle) and “Ada Plants Sounds” (square), and at step 4 cut each book to the dot. Say: “Find something at home or in the market that begins with each sound.”',
        'Both books and the treasure-hunt sheets. Cut each book to the dot.',
      ],
      A3: [
        'Speak in private after class with each child who moves to a new group or into the Book Circle, and with the family, then lead the adults’ meeting of 20 minutes. Never speak of a move in front of the others. In the meeting ask: “What grew well? What do we change for the next stories?”',
        'After class: tell moves in private. Then our 20-minute meeting.',
      ],
      ALL: 'Fold your book with your family.',
    },
  },
});
