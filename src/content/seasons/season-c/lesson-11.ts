/*
 * Builds the eleventh lesson of season C as one data object and exports it together with the
 * six-line story of the stuck cart. The story array feeds two places, the B2 station, which shows
 * its lines as sentences, and the B2 little book, which lays them out as pages, so a changed line
 * reaches both. The helper texts under screens instead repeat chain words, dictation words, book
 * titles and story details by hand and have to be kept in step with the rest of the object.
 * Everything is put together once, when the module loads, and lesson-12.ts then takes a line from
 * the finished B1 little book.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STORYTELLER_PAGES } from '../shared-stories.ts';
import { COURSE_CHECK, STATION_STEPS, STORYTELLERS_REMINDER } from '../shared-texts.ts';
import { dictation, sentences, soundButtons, trickyWords, wordChain } from '../station-tools.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/** On the big screen and in the little book. */
export const SEASON_C_L11_STORY = [
  'Ada and Ugo had a big cart of yams.',
  'The cart got stuck in thick mud on the farm.',
  'Ugo got his ox to tug, but that ox just stood and slept.',
  'Then clever Hen had a plan. She got a long stick.',
  'She hung sweet corn on it, just past his lips.',
  'Sniff! The ox ran for the corn, and the cart shot out!',
] as const;

const [LINE_1, LINE_2, LINE_3, LINE_4, LINE_5, LINE_6] = SEASON_C_L11_STORY;

/**
 * In station strings a space parts words, a bar parts sounds and a star marks a made-up word, so
 * '*j|oa|f' is joaf in three sounds. Each chain step swaps one sound: horn becomes hen (or to e),
 * then ten (h to t). Every game row ends in three made-up words, and alien_words repeats these
 * nine, so change both together. The completion page counts from 1, so 4 is the last of the four
 * story pages. Keep the order of the B1 book: lesson-12.ts takes index 3 there, 'It rains. Up pops
 * green corn.'
 */
export const LESSON_11 = seasonLesson('sc', SEASON_C_RED_ALERTS.L11, {
  theme: { en: 'Harvest Storytellers’ Week', ig: 'Ndị Na-akọ Akụkọ Emume' },
  focus: {
    B1: 'Build words from groups 1 to 4 in ten seconds: a mystery-bag dictation.',
    B2: 'Read the story of the stuck cart without sound buttons and mend your own mistakes.',
    INT: 'Card #C11: bingo with all 28 tricky words; the last one-minute reading of the season.',
    ADV: 'The last seven tricky words, now all 72; finish your harvest book, read it and take it home.',
  },
  story: {
    title: 'Titi Tells Her Story',
    completion: { page: 4, word: 'hands' },
    pages: [
      {
        text: 'Titi has her own book about the harvest, and a very small voice.',
        picture: picturePlaceholder(
          'ph-sc11-storyteller',
          'A shy girl holds a little book with a yam on its cover; festival flags hang on the wall.',
        ),
        glosses: igbo('book'),
      },
      {
        text: STORYTELLER_PAGES.listen,
        picture: picturePlaceholder(
          'ph-sc11-listen',
          'Two children sit on a mat before the girl, each with a finger on the lips.',
        ),
      },
      {
        text: STORYTELLER_PAGES.share,
        picture: picturePlaceholder(
          'ph-sc11-share',
          'The girl shows a page with a big drum and speaks with a wide open mouth; the two children lean forward.',
        ),
      },
      {
        text: STORYTELLER_PAGES.clap,
        picture: picturePlaceholder(
          'ph-sc11-clap',
          'The girl holds her book high under the flags while the two children clap.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Pass a story on',
    tiers: {
      LITERAL: {
        question: 'What did somebody grow, cook or celebrate in one of the children’s stories?',
        listen_for: 'Any crop, meal or feast from one of the stories. Ask: “Who was there?”',
      },
      SEQUENCE: {
        question: 'Tell one of the children’s stories again. What came first, next and last?',
        listen_for:
          'Three things from the same story, in their order. Let the storyteller say if anything is missing.',
      },
      INFERENCE: {
        question: 'Which part do you think the storyteller liked best? How could you tell?',
        listen_for: 'A louder voice, a smile, a big picture. Let the storyteller answer last.',
      },
      MORAL: {
        question: 'Which story has somebody told you that you would like to pass on?',
        listen_for:
          'A tale from a grandparent, a friend or today’s stories. Ask: “Who will hear it from you? What gives you courage?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('h|or|n h|e|n t|e|n t|ee|n t|or|n'),
      dictation('g|r|ai|n l|oa|f b|e *j|oa|f f|or|k *f|ee|p'),
      soundButtons('*j|oa|f *f|ee|p *n|or|p *p|ai|b'),
      trickyWords('I the he she me we be'),
    ],
    B2: [wordChain('c|ar|t ch|ar|t ch|ar|m f|ar|m f|oa|m'), sentences(...SEASON_C_L11_STORY)],
    INT: { card_id: '#C11', steps: STATION_STEPS.L11.INT },
    ADV: { card_id: 'Our own books', steps: STATION_STEPS.L11.ADV },
  },
  game: {
    B1: ['loaf', 'seed', 'corn', 'joaf', 'feep', 'norp'],
    B2: ['cart', 'shout', 'coin', 'zart', 'vout', 'voin'],
    INT_ADV: ['feast', 'flame', 'night', 'gleast', 'drame', 'glight'],
  },
  alien_words: ['joaf', 'feep', 'norp', 'zart', 'vout', 'voin', 'gleast', 'drame', 'glight'],
  books: {
    B1: {
      title: 'Corn, Corn, Corn',
      warmup: ['seed', 'rain', 'goat', 'corn'],
      pages: [
        'Corn, Corn, Corn',
        'ai oa ee or · rain groan seed corn',
        'Obi plants a seed in the mud.',
        'It rains. Up pops green corn.',
        'It gets as big as a tree!',
        'Obi and Goat tug at the cob. Bump! It drops.',
        'Hot corn, roast corn, corn in a pot. Obi groans!',
        'Did the corn get big? Is Obi fed up?',
      ],
    },
    // Hen sits on the head of the ox and holds the stick out in front of him.
    B2: {
      title: 'Clever Hen and the Cart',
      warmup: ['cart', 'stuck', 'clever', 'corn'],
      pages: [
        'Clever Hen and the Cart',
        'cart · stuck · clever · corn',
        LINE_1,
        LINE_2,
        LINE_3,
        `${LINE_4} ${LINE_5}`,
        LINE_6,
        'Did the cart get stuck? Was Hen clever?',
      ],
    },
  },
  reminder: STORYTELLERS_REMINDER,
  screens: {
    P1: {
      A1: [
        'Let the class say each sound card first in a tiny voice and then in a storyteller’s voice, and invite the Advanced storytellers who want to read to the front. Say: “Whoever wants to read today, come. Whoever wants to listen is just as welcome.” When a storyteller is shaking, stand close and breathe in and out together.',
        'Each card tiny, then big. Storytellers who want to: come!',
      ],
      A2: [
        'Say the cards with the youngest in both voices, and turn them towards the storytellers before the last card. When the big voice becomes a shout, make the next one very, very small.',
        'Tiny and big voices with the youngest. Turn to the storytellers.',
      ],
      A3: [
        'Find {the Advanced children’s own books} with them and choose the order in which they read, and lay the reading records on the Intermediate table. When a book is not finished, its author can tell the rest from the storyboard.',
        'Own books ready, in the order they choose. Reading records for Intermediate.',
      ],
      ALL: 'Say each sound in a tiny voice, then in a big one.',
      ADV: 'Get your own book ready. Do you want to read it today?',
    },
    P2: {
      A1: [
        'Read “Titi Tells Her Story” up to the last word, let them say “hands”, and then give the front of the room to one storyteller after the other. They read their own festival and harvest books, in Igbo and English. After each story ask two or three children: “What will you tell at home from this story?” Clap for every storyteller in the same way. When a voice is very small, say: “So was Titi’s on page 1”, and wait.',
        'They say “hands”. Then one storyteller at a time; same clap for each.',
      ],
      A2: [
        'Seat the youngest where they see the pictures in the storytellers’ books, and whisper the Igbo or the English when they need it. When they get restless, let them touch their two ears and their two eyes.',
        'Youngest sit where they see the books. Whisper the other language.',
      ],
      A3: [
        'Sit beside the next storyteller, open the book at page 1 and say quietly that we all want to hear it. Whoever changes their mind may stay seated, and nobody asks why.',
        'Sit beside the next storyteller. Whoever changes their mind may stay seated.',
      ],
      ALL: 'Listen with two ears. What will you tell at home?',
      ADV: 'Read your own book aloud, in Igbo and English.',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from horn to torn with F1, say grain, loaf, be, joaf, fork and feep and give ten seconds to build each with caps, then read the four made-up words and the seven tricky words. Pretend to pull each word out of a bag, count down on your fingers, and only then show it on the screen. Joaf and feep are made up, and “be” is tricky. When ten seconds are too short, count more slowly.',
        'Mystery bag: say the word, ten seconds, caps, show. Two are made up.',
      ],
      A2: [
        'Build the chain cart, chart, charm, farm, foam with F2 in the offline corner, and read one word wrongly on purpose in each round for them to catch. Say “chat” for chart. They blend it again and mend it. Tell them: “Good readers make mistakes and go back.” When nobody notices, ask: “Did I read every cap?”',
        'Offline: cart to foam. Make a mistake; they catch and mend it.',
      ],
      A3: [
        'Call the tricky words for the bingo of card #C11 at the Intermediate table; halfway through, hear eight, love, cover, after, every, mother and father at the Advanced table. Say each bingo word in a sentence. After the seven words give one cheer for the whole Advanced group: “All 72!” No names, and no list of who was first. When a word is hard, say it and come back to it.',
        'Intermediate: call the bingo. Halfway: Advanced, one cheer for all 72.',
      ],
      B1: 'Ten seconds! Build the word with your caps.',
      B2: 'Catch the mistake and mend it.',
      INT: 'Cover the tricky word you hear.',
      ADV: 'Read the last seven words. Write your name on your book.',
    },
    P4: {
      A1: [
        'Use the quick cards, the chain and three words to build as a warm-up; then hide the dots and let F2 read the story of the stuck cart. Tell them first that an ox looks like a big cow and pulls carts. When a word goes wrong, wait, and say only: “Blend it again.” After the fourth line ask: “What is the stick for?” and let them guess. At the end ask: “Why does the ox run?” (He wants the corn and cannot reach it.)',
        'No buttons. Wait. “Blend it again.” Why does the ox run?',
      ],
      A2: [
        'Build loaf, joaf, feed and feep with F1 in the offline corner, let them judge which words are real, and then read I, the, he, she, me, we and be from {scraps of paper} on which you have written them. Loaf and feed are real. When they guess, touch each cap and say its sound together.',
        'Offline: loaf or joaf, feed or feep? Then the seven tricky words.',
      ],
      A3: [
        'Listen to the Advanced authors read their books to each other; halfway through, time the last minute of The Beast at the Feast at the Intermediate table. Ask each author: “Who hears it first at home?” The Intermediate children look only at their own earlier numbers. When a number is smaller, ask: “Which line did you read best?”',
        'Advanced read their books. Halfway: Intermediate, the last timed minute.',
      ],
      B2: 'Read the story. A mistake? Blend it again.',
      B1: 'Real or alien? You are the judge.',
      INT: 'Read for one minute. Compare only with yourself.',
      ADV: 'Read your book to a partner, then take it home.',
    },
    P5: {
      A1: [
        'Walk among the buddies, read “Corn, Corn, Corn” with the youngest, and call the swap halfway through. Ask: “Why does Obi groan?” (He must eat corn every day.) When both buddies are stuck, blend the word together, all three of you.',
        'Walk, read with the youngest, call the swap.',
      ],
      A2: [
        `Run the last checks with the children on your phone list in the quiet corner: the reading check, 30 seconds of made-up words if the phone asks for them, then ${COURSE_CHECK}. After three seconds point to the next word. Put these results into a class note.`,
        'Reading check, made-up words if asked, ten words or the sentence. Say no result.',
      ],
      A3: [
        'Run the same checks with your own phone list and {a copy of A2’s sheet} in the second corner, or hear “Clever Hen and the Cart” from a child without a buddy when the list is empty. Do not help in a check, and end with the same “Thank you” for all.',
        'Second corner: your list. No list: hear the story of the cart.',
      ],
      ALL: 'One reads, one points. A mistake? Blend it again.',
    },
    P6: {
      A1: [
        'Show a card, let each group blend its word in a whisper, call for thumbs up for a real word and thumbs down for an alien, and press “Show”; at the end, invite the families to the show at the next session. Wiggly fingers for an alien are right too. Corn is real, norp is not; cart is real, zart is not. When a group is split, blend its word aloud and vote again.',
        'Real: thumbs up. Alien: thumbs down. End: “Next time: our show. Bring your families!”',
      ],
      A2: [
        'Blend with the circle and square groups and touch each sound in the air, because an alien can look very like a real word. When they only watch their neighbours, let them shut their eyes to vote.',
        'Circle and square: touch each sound, vote with closed eyes.',
      ],
      A3: [
        'Let the triangle and diamond groups blend their word, vote, and then find a real word that rhymes with each alien. Gleast goes with feast, drame with flame, and glight with night.',
        'Triangle and diamond: which real word rhymes with the alien?',
      ],
      ALL: 'Whisper the word. Is it real or alien?',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, then invite the children and their families to the show at the next session. Say: “It is our own harvest festival. You read, and they clap!” When a child says that nobody can come, answer: “Then you read to me that day.”',
        'Five steps. Then: “Next time is our show. Bring your families!”',
      ],
      A2: [
        'Bring {scissors}, give “Corn, Corn, Corn” to the circle group and “Clever Hen and the Cart” to the square group, and at step 4 cut each sheet to the dot. Tell the square group: “Read it often. Next time you show this story.”',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Open the book table, where a storyteller signs the little book of any child who asks, and send the families a voice message that invites them to the show. When one author has a long queue, bring the next children to another.',
        'Book table: storytellers sign. Invite families by voice message.',
      ],
      ALL: 'Fold your book. Would you like a storyteller’s name in it?',
      ADV: 'Sign the little book of any child who asks.',
    },
  },
});
