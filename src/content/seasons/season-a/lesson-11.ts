/*
 * Builds one lesson as a data literal and also exports the six-line goat story it is partly made
 * from. That story is declared first, split into named lines, and then used twice inside the
 * lesson: whole as B2 station sentences, and line by line as pages of the B2 book. Other wording
 * comes from shared constants, among them three story pages, the INT and ADV station steps, the
 * reminder and a phrase inserted into a P5 text. The screens texts still quote words, page numbers
 * and line positions by hand, so they have to be checked whenever a story, chain or book changes.
 */
import {
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STORYTELLER_PAGES } from '../shared-stories.ts';
import { COURSE_CHECK, STATION_STEPS, STORYTELLERS_REMINDER } from '../shared-texts.ts';
import { dictation, sentences, soundButtons, trickyWords, wordChain } from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/** On the big screen and in the little book. */
export const SEASON_A_L11_STORY = [
  'The market was loud, and the sun was hot.',
  'Nkechi had a big yam to sell.',
  'A goat got the yam and ran!',
  'Nkechi and a cook ran too.',
  'Boom! The goat got stuck in a drum.',
  '“Best yam!” sang Nkechi. “Ask the goat!”',
] as const;

/**
 * The as const on the story makes it a tuple of exactly six strings, so dropping a line there
 * turns this destructuring into a type error instead of putting undefined into the book. Adding a
 * seventh line gives no error: the B2 station would show it, because it spreads the whole array,
 * but the book would not, because it names its lines one at a time. The order matters too. P4 asks
 * who will catch the goat after the fourth line, and the answer, the drum, stands in the fifth;
 * the joke sung at the end is the sixth.
 */
const [LINE_1, LINE_2, LINE_3, LINE_4, LINE_5, LINE_6] = SEASON_A_L11_STORY;

/**
 * The B2 book joins LINE_3 and LINE_4 on one page, so six lines fill five pages; with two opening
 * pages and a closing question that makes eight, as in the B1 book. A star marks a made-up word:
 * the dictation has six words, of which *m|oa|f and *j|ee|d are the two that P3 announces.
 * alien_words repeats the made-up words of the game, three from each of its lists, so a word
 * swapped there must be swapped here too. The LITERAL question has listen_for and no fixed answer,
 * because it depends on the stories the children read out. P5 creeps along page 6 of “Goat and
 * Snail”, which is pages[5].
 */
export const LESSON_11 = seasonLesson('sa', SEASON_A_RED_ALERTS.L11, {
  theme: courseLessonTheme('L11'),
  focus: {
    B1: 'Build words from groups 1 to 4 in ten seconds: a mystery-bag dictation.',
    B2: 'Read the story of the goat and the yam without sound buttons and mend your own mistakes.',
    INT: 'Card #11A: bingo with all 28 tricky words; the last one-minute reading of the season.',
    ADV: 'The last seven tricky words, now all 72; finish your own book, read it and take it home.',
  },
  story: {
    title: 'Storytellers’ Week',
    completion: { page: 4, word: 'hands' },
    pages: [
      {
        text: 'Titi has a big story, a little book and a very small voice.',
        picture: picturePlaceholder(
          'ph-l11-storyteller',
          'A girl sits on a stool before the class and holds her own little book close to her chest.',
        ),
        glosses: igbo('book'),
      },
      {
        text: STORYTELLER_PAGES.listen,
        picture: picturePlaceholder(
          'ph-l11-listen',
          'Children sit close together with wide eyes, and each has a finger on the lips.',
        ),
        glosses: igbo('ears'),
      },
      {
        text: STORYTELLER_PAGES.share,
        picture: picturePlaceholder(
          'ph-l11-share',
          'The girl stands up and shows a page of her book; the children lean forward and laugh.',
        ),
      },
      {
        text: STORYTELLER_PAGES.clap,
        picture: picturePlaceholder(
          'ph-l11-clap',
          'The girl bows with her book in the air while all the children clap.',
        ),
        glosses: igbo('hands'),
      },
    ],
  },
  questions: {
    moral: 'Every story counts',
    tiers: {
      LITERAL: {
        question: 'Who or what was in one of the children’s stories?',
        listen_for:
          'Any person, animal or thing from one of the stories. Ask: “What did it look like?”',
      },
      SEQUENCE: {
        question: 'How did one of the children’s stories begin, and how did it end?',
        listen_for:
          'A beginning and an end of the same story. If the middle comes too, enjoy it. Ask: “What changed?”',
      },
      INFERENCE: {
        question: 'Why do you think the storyteller chose that story?',
        listen_for:
          'It happened to them, it is funny, they love that animal. Let the storyteller answer last.',
      },
      MORAL: {
        question: 'What will you tell in your own book one day?',
        listen_for:
          'Any idea. Ask: “Who is in it, and what goes wrong?” That is already the start of a book.',
      },
    },
  },
  stations: {
    B1: [
      wordChain('b|oa|t g|oa|t g|o|t g|e|t j|e|t m|e|t m|ee|t'),
      dictation('r|ai|n g|oa|t m|e *m|oa|f c|or|n *j|ee|d'),
      soundButtons('*m|oa|f *j|ee|d *n|or|p *l|ai|b'),
      trickyWords('I the he she me we be'),
    ],
    B2: [
      wordChain('qu|i|ck th|i|ck ch|i|ck ch|e|ck n|e|ck d|e|ck d|u|ck'),
      sentences(...SEASON_A_L11_STORY),
    ],
    INT: { card_id: '#11A', steps: STATION_STEPS.L11.INT },
    ADV: { card_id: 'Our own books', steps: STATION_STEPS.L11.ADV },
  },
  game: {
    B1: ['rain', 'goat', 'tree', 'moaf', 'jeed', 'norp'],
    B2: ['quick', 'shark', 'river', 'shoip', 'quarb', 'voop'],
    INT_ADV: ['bright', 'smile', 'crown', 'strile', 'blawm', 'drayb'],
  },
  alien_words: ['moaf', 'jeed', 'norp', 'shoip', 'quarb', 'voop', 'strile', 'blawm', 'drayb'],
  books: {
    B1: {
      title: 'Goat and Snail',
      warmup: ['goat', 'snail', 'creep', 'corn'],
      pages: [
        'Goat and Snail',
        'ai oa ee or · snail goat creep corn',
        'Goat and Snail run for corn.',
        'Goat is fast. Snail is not.',
        'Goat sees a soft bed. Goat naps.',
        'Creep, creep, creep. Goat sleeps. Snail creeps.',
        'Snail gets the corn. “Goat, I kept a bit!”',
        'Is Snail fast? Did Goat sleep?',
      ],
    },
    B2: {
      title: 'The Goat and the Yam',
      warmup: ['market', 'yam', 'stuck', 'drum'],
      pages: [
        'The goat and the yam',
        'market goat yam drum',
        LINE_1,
        LINE_2,
        `${LINE_3} ${LINE_4}`,
        LINE_5,
        LINE_6,
        'Did a cook run? Did the goat sell the yam?',
      ],
    },
  },
  reminder: STORYTELLERS_REMINDER,
  screens: {
    P1: {
      A1: [
        'Warm the voices up: let the class say each sound card first as a mouse, then as a lion, and invite the Advanced storytellers who want to read to the front. Say: “Whoever wants to read today, come. Whoever wants to listen is just as welcome.” When a storyteller shakes, stand beside that chair and breathe in and out together.',
        'Each card as a mouse, then as a lion. Storytellers who want to: come!',
      ],
      A2: [
        'Be mice and lions with the youngest, and turn them towards the storytellers’ chairs before the last card. When a lion forgets to stop, make the next mouse very, very small.',
        'Mice and lions with the youngest. Turn to the storytellers’ chairs.',
      ],
      A3: [
        'Find {the Advanced children’s own books} with them and choose the order in which they read. Lay the reading records on the Intermediate table. When a book is not finished, its author can read the first page only.',
        'Own books ready, in the order they choose. Reading records for Intermediate.',
      ],
      ALL: 'Say each sound as a mouse, then as a lion.',
      ADV: 'Get your own book ready. Do you want to read it today?',
    },
    P2: {
      A1: [
        'Read “Storytellers’ Week” up to the last word, let them say “hands”, and then give the front of the room to one storyteller after the other. They read their own books, in Igbo and English. After each story ask two or three children: “What did you like?” Clap for every storyteller in the same way. When a voice gets lost, say: “We listen with two ears”, and wait.',
        'They say “hands”. Then one storyteller at a time; same clap for each.',
      ],
      A2: [
        'Sit with the youngest so that they see the pictures in the storytellers’ books, and whisper the Igbo or the English for them when they need it. When they get restless, let them hold up two fingers for two ears.',
        'Youngest sit where they see the books. Whisper the other language.',
      ],
      A3: [
        'Sit beside the next storyteller, open the book at page 1 and say: “They want to hear this.” Whoever changes their mind may stay seated, and nobody asks why. Hold the pages of a reader whose hands are full.',
        'Sit beside the next storyteller: “They want to hear this.”',
      ],
      ALL: 'Listen with two ears. Say one thing that you liked.',
      ADV: 'Read your own book aloud, in Igbo and English.',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from boat to meet with F1, say six words as if from a mystery bag, ten seconds each to build them with caps, and read the four made-up words and the seven tricky words. Count the seconds down on your fingers, then show the word on the screen. Moaf and jeed are made up, and “me” is tricky. When ten seconds are too short, count in elephants: “Ten elephants, nine elephants…”',
        'Mystery bag: say the word, ten seconds, caps, show. Two are made up.',
      ],
      A2: [
        'Build the chain quick, thick, chick, check, neck, deck, duck with F2 and bottle caps in the offline corner, and make one mistake on purpose in each round. Say: “Check… nick?” They catch it, blend again and mend it. Tell them: “Good readers make mistakes and go back.” They will do it themselves in the next round.',
        'Offline: quick to duck. Make a mistake; they catch and mend it.',
      ],
      A3: [
        'Call the tricky words for the bingo at the Intermediate table; halfway through, hear the last seven tricky words at the Advanced table. Say each word in a sentence. At the Advanced table partners read eight, love, cover, after, every, mother and father; then one cheer for the whole group: “All 72!” No names, no list of who was first. A word that hides comes again next week.',
        'Intermediate: call the bingo. Halfway: Advanced, one cheer for all 72.',
      ],
      B1: 'Build the word before the fingers are gone!',
      B2: 'Catch the mistake and mend it.',
      INT: 'Cover the tricky word you hear.',
      ADV: 'Read the last seven words. Write your name on your book.',
    },
    P4: {
      A1: [
        'After the quick cards, the chain and three words to build, press “Hide dots” and let F2 read the story of the goat and the yam by themselves. When a word goes wrong, wait, then say only: “Blend it again.” They mend it themselves. Bring the dots back when a child asks for them, not before. After the fourth line ask: “Who will catch the goat?” (A drum!) At the end let them sing Nkechi’s joke like a trader.',
        'No buttons. Wait. “Blend it again.” Show the dots only when asked.',
      ],
      A2: [
        'Play real or alien with F1 in the offline corner: build moaf, goat, jeed and feet with caps, and let them be the judges. Then lay out I, the, he, she, me, we and be and let each child take a favourite. When they want to keep an alien, ask them what it eats.',
        'Offline: real or alien? Then each picks a favourite tricky word.',
      ],
      A3: [
        'Listen to the Advanced authors read their books to each other; halfway through, time the last minute of Market Day at the Intermediate table. Say: “Today it goes home with you. Who hears it first?” At the Intermediate table they look only at their own earlier numbers. When a number is smaller, ask: “Which line did you read best?”',
        'Advanced read their books. Halfway: Intermediate, the last timed minute.',
      ],
      B2: 'Read the story. A mistake? Blend it again.',
      B1: 'Real or alien? You are the judge.',
      INT: 'Read for one minute. Compare only with yourself.',
      ADV: 'Read your book to a partner, then take it home.',
    },
    P5: {
      A1: [
        'Walk among the buddies, read with the youngest, and call the swap halfway through. Sit down with “Goat and Snail” and creep along page 6 with one finger, very slowly. When both buddies are stuck, read the line together, all three of you.',
        'Walk, read with the youngest, creep with Snail. Call the swap.',
      ],
      A2: [
        `Hear the children on your phone list in the quiet corner: first the reading check, then ${COURSE_CHECK}. Put the result of the sheet into a class note, and say none aloud. When the list is empty, join the readers of “The Goat and the Yam”.`,
        'Phone list: reading check, then ten words (F1) or the sentence (F2). Tell nobody.',
      ],
      A3: [
        'Take the second quiet corner, {a copy of A2’s sheet} and the list on your phone, or be the listener for a child who has nobody. Begin every check with a breath and a smile, and end it with the same “Thank you” for all.',
        'Second corner: your list. No list: listen to a child.',
      ],
      ALL: 'One reads, one creeps along with a finger. Swap when we call.',
    },
    P6: {
      A1: [
        'Show the words, let everybody blend in a whisper, and call “Real or alien?”: thumbs up for a real word, wiggly fingers for a made-up one; at the end, invite the families to the show at the next session. Thumbs down, as the screen says, is right too. Goat is real, moaf is not; river is real, shoip is not. When the thumbs and fingers fight, blend it aloud and vote again. The last alien may take a bow.',
        'Real: thumbs up. Alien: wiggly fingers. End: “Next time: our show. Bring your families!”',
      ],
      A2: [
        'Blend with the circle and square groups and touch each sound in the air. When they only watch their neighbours, let them shut their eyes to vote.',
        'Circle and square: touch each sound, vote with closed eyes.',
      ],
      A3: [
        'Let the triangle and diamond groups blend theirs and then say what an alien word could mean. A strile may be a very long smile; the best idea goes into somebody’s next book.',
        'Triangle and diamond: what could the alien word mean?',
      ],
      ALL: 'Whisper the word. Is it real or from the moon?',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, then invite the children and their families to the show at the next session. Say: “You read, and they clap!” Read the take-home line together. When a child says that nobody can come, answer: “Then I am your family that day.”',
        'Five steps. Then: “Next time is our show. Bring your families!”',
      ],
      A2: [
        'Bring {scissors}, give “Goat and Snail” to the circle group and “The Goat and the Yam” to the square group, and at step 4 cut each sheet to the dot. Both books have a goat; let them find out which one is faster.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Open the book table, where every child can have a storyteller’s name written in the little book, and send the families a voice message that invites them to the show. Say: “Who wants an author’s signature?” Nobody has to. When one author has a long queue, bring the next children to another.',
        'Book table: storytellers sign. Invite families by voice message.',
      ],
      ALL: 'Fold your book. Would you like a storyteller’s name in it?',
      ADV: 'Sign the little book of any child who asks.',
    },
  },
});
