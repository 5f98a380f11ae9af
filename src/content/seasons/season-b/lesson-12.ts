/*
 * Builds the closing show lesson from what the children already know. Its imports make lessons 9,
 * 10 and 11 load first, since FAMILIAR_LINES reads their finished B1 books; none of them may
 * import this lesson in turn, or a constant could be read before it is set. Page indexes start at
 * 0 and count the title: index 2 in the lesson 10 text is “Obi and Ada sit in a green boat.”, and
 * index 4 in lesson 11 is Snail’s offer to help. A missing page is filtered out, which leaves
 * fewer than the three lines that the prompts promise.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { SHOW_DAY_PAGES } from '../shared-stories.ts';
import { SHOW_DAY_READING, SHOW_DAY_STORY_PARTS, showDayCheckpoints } from '../shared-texts.ts';
import { sentences, sentencesWithButtons, soundButtons } from '../station-tools.ts';
import { LESSON_09 } from './lesson-09.ts';
import { LESSON_10 } from './lesson-10.ts';
import { LESSON_11 } from './lesson-11.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/** Lines that the youngest know from their own little books. */
const FAMILIAR_LINES = [
  LESSON_09.minibooks.B1.pages[2],
  LESSON_10.minibooks.B1.pages[2],
  LESSON_11.minibooks.B1.pages[4],
].filter(line => line !== undefined);

/**
 * Each game list has nine words because P1 has the families copy them into nine boxes and P6 hands
 * out nine caps; a list of another length would no longer fit the card. P3 has no B2 line and P4
 * no B1 line, since F1 shows first while F2 listens, and then they change places. The B2 station
 * keeps “splash” in its third sentence, the cue in P4 for tipping the bucket. The Intermediate
 * group reads the River Race writing that lesson 10 put into an envelope. Six words in
 * soundButtons match the six that P3 A1 announces.
 */
export const LESSON_12 = seasonLesson('sb', SEASON_B_RED_ALERTS.L12, {
  theme: { en: 'River Show and Share Day', ig: 'Ụbọchị Mmechi' },
  focus: {
    B1: 'Show the families: blend words with sound buttons and read three lines together.',
    B2: 'Show the families: read last week’s story of the toad together, without sound buttons.',
    INT: 'Show the families: read the writing planned on the river race map and answer one question.',
    ADV: 'Show the families how to read with a child: pause, prompt, praise.',
  },
  story: {
    title: 'From Drop to River',
    completion: { page: 3, word: 'books' },
    pages: [
      {
        text: SHOW_DAY_PAGES.welcome,
        picture: picturePlaceholder(
          'ph-sb12-welcome',
          'A girl holds the door open for her mother and her grandmother, who shakes a wet umbrella.',
        ),
        glosses: igbo('families'),
      },
      {
        text: 'One drop, then another drop: that is how a river grows.',
        picture: picturePlaceholder(
          'ph-sb12-river',
          'Raindrops fall into a thin stream that grows into a wide river.',
        ),
        glosses: igbo('river'),
      },
      {
        text: 'One sound, then another sound: that is how we read our books.',
        picture: picturePlaceholder(
          'ph-sb12-books',
          'Little folded books with a toad, a fish and a boat on their covers wind over a table like a river.',
        ),
        glosses: igbo('books'),
      },
      {
        text: SHOW_DAY_PAGES.show,
        picture: picturePlaceholder(
          'ph-sb12-show',
          'Two children stand and read from little books to a father who claps.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Little by little',
    tiers: {
      LITERAL: {
        question: 'Which animal in our books did you like best?',
        listen_for:
          'Any animal of the season: Toad, Crab, Queen Hen, Snail. Ask: “What did it do? Show us!”',
      },
      SEQUENCE: {
        question: 'What do you do first, next and last when you meet a new word?',
        listen_for:
          'Look at it, say each sound, slide them together. Ask: “And when it does not make sense?” (Blend it again)',
      },
      INFERENCE: {
        question: 'How is learning to read like a river that grows?',
        listen_for:
          'It starts very small, and a little more comes every week. Children speak about themselves only.',
      },
      MORAL: {
        question: 'How will you keep reading until we meet again?',
        listen_for:
          'A book each day, to a brother, a neighbour or a grandmother. Ask: “Where will you keep your books dry?”',
      },
    },
  },
  stations: {
    B1: [
      soundButtons('m|u|d f|o|g r|ai|n t|oa|d r|ee|d s|t|or|m'),
      sentencesWithButtons(...FAMILIAR_LINES),
    ],
    B2: [
      sentences(
        'A fat toad sat on a rock and sang for rain.',
        'He sang, but the sun just got hotter.',
        'Then Ada’s bucket went splash!',
        'The wet toad sang, “I am a rain king!”',
      ),
    ],
    INT: {
      card_id: 'Our River Race writing',
      steps: [
        'Choose one or two sentences of your River Race writing and practise them.',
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
    B1: ['tin', 'net', 'hen', 'mud', 'fog', 'crab', 'rain', 'toad', 'corn'],
    B2: ['storm', 'sing', 'brook', 'yam', 'fish', 'cloud', 'quick', 'river', 'star'],
    INT_ADV: ['lake', 'slide', 'rope', 'stream', 'clay', 'bright', 'bird', 'stew', 'rainy'],
  },
  books: {
    B1: {
      title: 'Fun in the Rain',
      warmup: ['rain', 'sail', 'croak', 'soap'],
      pages: [
        'Fun in the Rain',
        'rain feet boat toad jump soap',
        'I can jump in the rain.',
        'I can sail a boat in a pail.',
        'I can hop and croak. Am I a toad?',
        'Mud on hands! Mud on feet! Mud on Dad!',
        'Dad gets a tub and soap. I can run fast!',
        'Can I jump in the rain? Did Dad get soap?',
      ],
    },
    B2: {
      title: 'A Drop of Rain',
      warmup: ['drop', 'cloud', 'brook', 'river'],
      pages: [
        'A Drop of Rain',
        'drop cloud brook river book',
        'I am a drop of rain in a big, dark cloud.',
        'I jump out and land on a yam farm.',
        'I run along a brook and join the river.',
        'The hot sun lifts me back up to a cloud.',
        'Look out! Next I will drip on this book!',
        'Did the drop land on a farm? Is this book wet?',
      ],
    },
  },
  buddy_reading: SHOW_DAY_READING,
  reminder: 'Goodbye! Read together until we all meet again.',
  checkpoints: showDayCheckpoints(),
  screens: {
    P1: {
      A1: [
        'Welcome the families in Igbo and English, tell them in one minute why we say pure sounds and read at home, and run the chain of all 42 sounds after your silent signal. Say: “Nnọọnụ! Welcome! We say m, not mu, so that m, u and d slide into mud. And each page that your child reads to you is one more drop in the river.” Every group joins in on the sounds it knows.',
        '“Nnọọnụ! Welcome!” Why pure sounds, one minute. Then all 42.',
      ],
      A2: [
        'Seat the families behind their children, and help the youngest to a place where they see the cards. Do the actions large, so that the families join in. Show wet umbrellas a corner far from the laptop.',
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
        'Bring the families of F2 to the front seats, because their children show next, and sit with the F2 group while it listens. When somebody is nervous, whisper: “You know Toad’s story already, and we read it all together.”',
        'F2 families to the front. F2 children listen.',
      ],
      A3: [
        'Give the Intermediate children their {River Race writing} from the envelope and help each choose one or two sentences; halfway through, help each Advanced child choose a younger buddy and a book. Say: “Read me the one you like most.” When a text is lost, let the child tell it.',
        'Intermediate choose their sentences. Halfway: Advanced choose buddy and book.',
      ],
      B1: 'Blend the words together and read your lines.',
      INT: 'Choose the sentences that you like most.',
      ADV: 'Choose a younger buddy and a book.',
    },
    P4: {
      A1: [
        'Read the story of the rain king with the whole F2 group before the families, one line at a time and without buttons, and tip {an empty bucket} at “splash”. Children who want to may take a line. When a word wobbles, wait and say it with the whole group. Same clap for all.',
        'F2 together: the rain king, line by line. Same clap for all.',
      ],
      A2: [
        'Sit among the F1 children and their families, and clap with them for the second show. When small legs have sat too long, let them hop like the toad at the end.',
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
        'Send the children to their families with a little book that they like, walk round, and greet every family in the same way. Say: “Your child reads first, then you read.” Nobody is tested today. When a family member does not read, say: “Then tell your child about the biggest rain you ever saw.”',
        'Child reads first, then the family. Greet every family. No checks today.',
      ],
      A2: [
        'Go from mat to mat on one side of the room with {a certificate for each child}, hand it over, and say one true thing that the child did this season. Say: “You went back and blended it again!” No stage, no order, and no names called out.',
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
        'Spin the bingo board, call the word of each shape, wait until every family has covered its word on its own card, and tick the square; at the end, hand out {a certificate for each child}, from mat to mat. Children read, and grown-ups lay the caps. Every family with a full line gets the same cheer. With each certificate say one true thing: “You helped your partner!” No stage, no order, no names called out. When a family is slow, say its word again sound by sound.',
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
        'Follow the five steps on the screen with the families, tell them when the club meets again, and thank them. Say: “Until then, a few drops every day: one book, ten minutes.” When a grown-up folds it wrong, let the child show how.',
        'Five steps with the families. Say when we meet again. Thank them.',
      ],
      A2: [
        'Bring {scissors} and, {for each child, a holiday treasure-hunt sheet} on which you have written six sounds; hand these out with “Fun in the Rain” (circle) and “A Drop of Rain” (square), and at step 4 cut each book to the dot. Say: “Before we meet again, find something that begins with each sound.”',
        'Both books and the treasure-hunt sheets. Cut each book to the dot.',
      ],
      A3: [
        'Record each book that is lent for a holiday, tell each child who moves to a new group or into the Book Circle in private with the family, and then lead the adults’ meeting of 20 minutes. Never speak of a move in front of the others. In the meeting ask: “What do we keep? What do we change for the next stories?”',
        'Record lent books. Tell moves in private. Then our 20-minute meeting.',
      ],
      ALL: 'Fold your book with your family.',
    },
  },
});
