/*
 * Builds the last lesson of season A, a show day on which the children read to their families, as
 * one data object passed to seasonLesson when the module loads. Wording used elsewhere in the
 * season comes from the shared modules, and the youngest group's sentences are taken from its own
 * books of lessons 9, 10 and 11, so those lessons must be built first and an edit to one of those
 * pages changes this lesson too. The adults' screens P1 to P7 quote the stations, game words and
 * book titles as plain text. Nothing links the two, so they have to be changed together.
 */
import {
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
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
import { LESSON_09 } from './lesson-09.ts';
import { LESSON_10 } from './lesson-10.ts';
import { LESSON_11 } from './lesson-11.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/** Lines that the youngest know from their own little books. */
const FAMILIAR_LINES = [
  LESSON_09.minibooks.B1.pages[2],
  LESSON_10.minibooks.B1.pages[2],
  LESSON_11.minibooks.B1.pages[3],
].filter(line => line !== undefined);

export const LESSON_12 = seasonLesson('sa', SEASON_A_RED_ALERTS.L12, {
  theme: courseLessonTheme('L12'),
  focus: {
    B1: 'Show the families: blend words with sound buttons and read a sentence together.',
    B2: 'Show the families: read a short story together, without sound buttons.',
    INT: 'Show the families: read the festival writing and answer one question.',
    ADV: 'Show the families how to read with a child: pause, prompt, praise.',
  },
  story: {
    title: 'Look What We Can Do!',
    completion: { page: 2, word: 'books' },
    pages: [
      {
        text: SHOW_DAY_PAGES.welcome,
        picture: picturePlaceholder(
          'ph-l12-welcome',
          'Parents, grandparents and little ones come through a door hung with paper flags.',
        ),
        glosses: igbo('families'),
      },
      {
        text: 'Week after week we folded, read and took home our little books.',
        picture: picturePlaceholder(
          'ph-l12-books',
          'A long table is covered with small folded books in all colours.',
        ),
        glosses: igbo('books'),
      },
      {
        text: 'We learned the sounds with our hands, our mouths and a lot of noise.',
        picture: picturePlaceholder(
          'ph-l12-sounds',
          'Children do sound actions: one rows, one hisses like a tyre, one waves big and slow.',
        ),
        glosses: igbo('hands'),
      },
      {
        text: SHOW_DAY_PAGES.show,
        picture: picturePlaceholder(
          'ph-l12-show',
          'Children stand in a row and read from little books; a grandmother holds her mouth shut with both hands.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Look how far we came',
    tiers: {
      LITERAL: {
        question: 'Which story or game did you like best?',
        listen_for:
          'Any story or game of the season. Ask: “Show us a bit of it!” Children speak about themselves only.',
      },
      SEQUENCE: {
        question: 'What did we do with our little books, from the sheet to your home?',
        listen_for:
          'We folded them, read them with a buddy and took them home. Ask: “Who heard yours?”',
        igbo_hint: igbo('books'),
      },
      INFERENCE: {
        question: 'Which sound or word was hard for you and is easy now?',
        listen_for: 'Any sound or word. Ask: “What helped you?” Let them say it once, proudly.',
      },
      MORAL: {
        question: 'A younger child starts to read. What do you tell that child?',
        listen_for:
          'Say the sounds, do not guess, go back, keep trying, laugh. Ask: “Who told you that?”',
      },
    },
  },
  stations: {
    B1: [
      soundButtons('f|r|o|g l|a|m|p r|ai|n g|oa|t t|r|ee c|or|n'),
      sentencesWithButtons(...FAMILIAR_LINES),
    ],
    B2: [
      sentences(
        'King Eze took a book to his garden.',
        'In the book, fish hung in trees.',
        '“Flip that book, King!” sang a chick.',
        'He did. “Ah! This is a good book!”',
      ),
    ],
    INT: {
      card_id: 'Our festival writing',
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
    B1: ['cat', 'sun', 'hen', 'frog', 'rain', 'goat', 'tree', 'corn', 'bed'],
    B2: ['fish', 'moon', 'star', 'queen', 'coin', 'cloud', 'ship', 'book', 'thick'],
    INT_ADV: ['smile', 'stone', 'play', 'night', 'crown', 'happy', 'city', 'jumped', 'fastest'],
  },
  books: {
    B1: {
      title: 'I Can!',
      warmup: ['jump', 'feed', 'sail', 'spell'],
      pages: [
        'I can!',
        'bee tree goat sail rain spell',
        'I can see a bee in a tree.',
        'I can feed ten goats.',
        'I can sail in a cup!',
        'I can keep rain in a hat!',
        'Did I fib? A bit. But I can spell it!',
        'Can I feed goats? Can I sail in a cup?',
      ],
    },
    B2: {
      title: 'Sounds in Me',
      warmup: ['hush', 'moon', 'think', 'loud'],
      pages: [
        'Sounds in me',
        'hush ouch moon think sounds',
        '“Sh!” I can hush a room.',
        '“Ouch!” A thorn is in this foot!',
        '“Oo!” Look at the big moon!',
        '“Er…” I can stop and think.',
        'I can pick up a pen and spell them all!',
        'Is “sh” a loud sound? Can I think?',
      ],
    },
  },
  buddy_reading: SHOW_DAY_READING,
  reminder: NEW_STORIES_REMINDER,
  checkpoints: showDayCheckpoints(),
  screens: {
    P1: {
      A1: [
        'Welcome the families in Igbo and English, and run the chain of all 42 sounds with the whole class after your silent signal. Begin with “Nnọọnụ! Welcome!”, and tell the families in one minute: “We say s, not su, so that s, u and n slide into sun. And every page that your child reads to you at home makes the next one easier.” Every group joins in on the sounds it knows; nobody stands alone.',
        '“Nnọọnụ! Welcome!” Why pure sounds, one minute. Then all 42.',
      ],
      A2: [
        'Seat the families behind their children and help the youngest to a place where they see the cards. Do the actions large, so that the families join in. When a small brother wants to play too, he is in the class today.',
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
        'Stand with the whole F1 group before the families, blend the six words with the buttons, and read the three sentences together. Say: “You know these lines from your own books.” Nobody has to read alone, and nothing is corrected. When the group gets quiet, read along softly until their voices carry it again. Same clap for all.',
        'F1 together: six words, three sentences. Correct nothing. One big clap.',
      ],
      A2: [
        'Bring the families of F2 to the front seats, because their children show next, and whisper to the F2 group: “You listen now, and then they listen to you.” When somebody is nervous, hold their book and let them hold your hand.',
        'F2 families to the front. F2 children listen and breathe.',
      ],
      A3: [
        'Help the Intermediate children choose one or two sentences of their {festival writing}; halfway through, help each Advanced child choose a younger buddy and a book. Say: “Read me the one you like most.” When nobody can decide, close your eyes and point.',
        'Intermediate choose their sentences. Halfway: Advanced choose buddy and book.',
      ],
      B1: 'Blend the words together and read your sentences.',
      INT: 'Choose the sentences that you like most.',
      ADV: 'Choose a younger buddy and a book.',
    },
    P4: {
      A1: [
        'Read the story of King Eze’s book with the whole F2 group before the families, one line at a time and without buttons. Children who want to may take a line. Turn your own book upside down on line 2 and see who notices. When a word wobbles, let them blend it again; the families have time. Same clap for all.',
        'F2 together: King Eze’s book, line by line. Same clap for all.',
      ],
      A2: [
        'Sit among the F1 children and their families and clap for the second show with both hands. Whisper to a family: “Ask for page 3 tonight.” When small legs have sat too long, let them clap standing up.',
        'Sit with F1 and their families. Clap for the second show.',
      ],
      A3: [
        'Present the Advanced pairs for one minute of reading each; halfway through, let the Intermediate children read their writing to the families. Tell the families what to watch: “She waits. She gives a clue. She says what was good.” After each piece of writing a family may ask one question. Thank every reader with the same words.',
        'Advanced pairs, one minute each. Halfway: Intermediate read, one question.',
      ],
      B2: 'Read the story together, line by line.',
      INT: 'Read your writing and answer one question.',
      ADV: 'Show how you wait, help and praise.',
    },
    P5: {
      A1: [
        'Send the children to their families with a little book, walk round, and greet every family in the same way. Say: “Your child reads first, then you read.” Nobody is tested today. When a family member does not read, say: “Then tell a story about the picture. That is reading too.”',
        'Child reads first, then the family. Greet every family. No checks today.',
      ],
      A2: [
        'Go from mat to mat on one side of the room with {a certificate for each child}, and give it by hand, with one true thing they did this season. Say: “You never guessed, you blended!” No stage, no order, no names called out. When you do not remember, look at the child’s books: they tell you.',
        'Certificates from mat to mat, one true thing for each child.',
      ],
      A3: [
        'Give out the certificates on the other side in the same way, and sit down to read with every child whose family could not come. Say: “I have been looking forward to this. Which book?” Stay until the swap and read your half too.',
        'Other side: certificates. Read with children whose family is not here.',
      ],
      ALL: 'Read a little book to your family. Then they read to you.',
    },
    P6: {
      A1: [
        'Spin the bingo board, call the word of each shape, wait until every family has covered its word on its own card, and tick the square; at the end, hand out {a certificate for each child}, from mat to mat. Children read, grown-ups lay the caps. Every family with a full line gets the same cheer. With each certificate say one true thing: “You read to the very last sound!” No stage, no order, no names called out. When the grown-ups are faster than the children, let them play with their eyes shut.',
        'Spin, call, wait for every family, tick. End: certificates, one true thing for each child.',
      ],
      A2: [
        'Help the families of the circle and square groups, and show them how to say the first sound instead of the answer; at the end, help to hand out the certificates. When a grandmother finds the word first, ask her to give a clue.',
        'Circle and square: the first sound, not the answer. End: help with the certificates.',
      ],
      A3: [
        'Give each family nine bottle caps for the card that it made, then help the families of the triangle and diamond groups. A family that came late shares another’s card. A child without family plays with you or joins the loudest table.',
        'Nine caps for each family. Help triangle and diamond.',
      ],
      ALL: 'Play on one card with your family.',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the families, tell them when we meet again and that new stories wait then, and thank them. Say: “Until we meet again: one book, one lap, ten minutes.” When a father folds it wrong, let his child show him.',
        'Five steps with the families. Say when we meet again. Thank them.',
      ],
      A2: [
        'Bring {scissors} and, {for each child, a treasure-hunt sheet} on which you have written six sounds; hand these out with “I Can!” (circle) and “Sounds in Me” (square), and at step 4 cut each book to the dot. Say: “Find something at home that begins with each sound.” Families may help, but the child writes.',
        'Both books and the treasure-hunt sheets. Cut each book to the dot.',
      ],
      A3: [
        'Tell each child who moves to a new group, together with the family, in private after the class, and then lead the adults’ meeting of 20 minutes. Never say it in front of the others. In the meeting ask two things: “What do we keep? What do we change for the new stories?”',
        'New groups: tell child and family in private. Then our 20-minute meeting.',
      ],
      ALL: 'Fold your book with your family.',
    },
  },
});
