/*
 * Puts together the lesson on food carried for an elder, from the story to the folding of the
 * books, and exports what seasonLesson returns for it. New sounds are taught in a fixed path: the
 * stations list the words, the game and the books use many of them again, and the scripts tell
 * three adults when to bring them in. The B1 and B2 stations are arrays whose order is the order
 * of teaching, while INT and ADV hold a card number with written steps. All of it is built once at
 * import, so no later call is needed to fill the lesson.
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
 * The key L05 has to agree with several other labels that are typed by hand: the name LESSON_05,
 * the picture ids that begin with ph-sc05 and the card number #C05, which also appears in the
 * focus lines, the steps and a P3 script. None of them is worked out from another. When this
 * lesson serves as the pattern for a new one, each label must be changed, or the new lesson would
 * show the sound pairs or the card of this one. The words “mix or miss” in the P4 script belong to
 * the same set of things to check by eye.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L05;

/**
 * The parts between bars follow the bottle caps, not the count of sounds: b|o|x has three parts
 * although x says two quick sounds, and l|u|n|ch has four because ch is one cap. In P4, A1 goes
 * through chain, pairs, the ten button words and the sentences in the order of the B2 array, so
 * move a station and its script together. The answer “Nothing” to the question about the box rests
 * on the second and third sentences, where the chicks come and peck. Each INT_ADV game word
 * belongs to ay, oy or ea, because A3 asks for its family in P6.
 */
export const LESSON_05 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'Nuts, Cups & Hot Pots', ig: 'Akị, Iko na Ite' },
  focus: {
    B1: 'Read words with g, o and u, such as nut, cup and pot, and two short sentences.',
    B2: 'Read words with y, x and ch: yam, box, lunch. The x says two quick sounds.',
    INT: 'Card #C05: ay, oy and ea on the family wall; ten tricky words.',
    ADV: 'Card #C05: adjectives in blue; make a plain sentence longer. Because, want, saw.',
  },
  story: {
    title: 'Sit Down, Grandma!',
    completion: { page: 3, word: 'pot' },
    pages: [
      {
        text: 'The sun is hot, and Grandma has many boxes to carry.',
        picture: picturePlaceholder(
          'ph-sc05-sun',
          'A grandmother wipes her face under a big hot sun, beside a pile of boxes.',
        ),
        glosses: igbo('sun'),
      },
      {
        text: '“Sit down, Grandma!” Chika and Ugo carry all the festival food for her.',
        picture: picturePlaceholder(
          'ph-sc05-boxes',
          'A girl and a boy carry boxes on their heads; the grandmother rests on a stool.',
        ),
      },
      {
        text: '“Sit down, children!” Grandma brings them cool zobo from her clay pot.',
        picture: picturePlaceholder(
          'ph-sc05-pot',
          'The grandmother fills two cups from a round clay pot for the two tired children.',
        ),
        glosses: igbo('pot'),
      },
      {
        text: 'The children jump for joy. “Grandma, do you have any more boxes?”',
        picture: picturePlaceholder(
          'ph-sc05-joy',
          'The two children jump with their cups held high, and the grandmother laughs.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Help elders gladly',
    tiers: {
      LITERAL: { question: 'What do Chika and Ugo carry?', answer: 'Boxes of festival food' },
      SEQUENCE: {
        question: 'What happens after Grandma sits down?',
        listen_for:
          'The children carry the food, Grandma brings them zobo, and they jump for joy. Ask: “Why did she need to sit?”',
      },
      INFERENCE: {
        question: 'Why do the children ask for more boxes?',
        listen_for:
          'They liked helping, and they hope for more zobo! Ask: “Did they know about the zobo when they began?” (No)',
      },
      MORAL: {
        question: 'How can you help an older person before they ask you?',
        listen_for:
          'Look at what is heavy, fetch water, bring a seat, read something for them. Ask: “How does it feel afterwards?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('c|u|p c|u|t n|u|t n|o|t h|o|t p|o|t'),
      soundButtons('n|u|t c|u|p h|o|t p|o|t m|u|g g|o|t d|i|g d|o|g s|u|n t|o|p d|r|u|m'),
      dictation('n|u|t p|o|t m|u|g d|o|g'),
      sentencesWithButtons('Ugo has ten nuts in a cup.', 'Rat has ten nuts in him!'),
    ],
    B2: [
      wordChain('m|i|x s|i|x s|i|p ch|i|p ch|o|p'),
      soundPairs(RED_ALERT),
      soundButtons('y|a|m y|e|s y|u|m b|o|x m|i|x s|i|x ch|o|p ch|i|n b|e|n|ch l|u|n|ch'),
      sentences(
        'Chika has a box. It has chin chin in it!',
        'Six chicks hop up on a bench.',
        'Peck, peck! Yum, yum!',
        'Chika has a box. Yes, just a box.',
      ),
    ],
    INT: {
      card_id: '#C05',
      steps: [
        'Build the family wall of card #C05 with A3: ay, oy, ea.',
        'Read the ten tricky words of card #C05 to each other. Then check the back.',
      ],
    },
    ADV: {
      card_id: '#C05',
      steps: [
        'Underline the adjectives of card #C05 in blue and do their action.',
        'Make the plain sentences of card #C05 longer and read them to A3.',
      ],
    },
  },
  game: {
    B1: ['nut', 'cup', 'hot', 'pot', 'mug', 'got', 'dog', 'top'],
    B2: ['yam', 'yes', 'box', 'mix', 'six', 'chop', 'chin', 'lunch'],
    INT_ADV: ['tray', 'play', 'clay', 'joy', 'boy', 'feast', 'meat', 'beads'],
  },
  books: {
    B1: {
      title: 'Crack, Nut, Crack',
      warmup: ['mat', 'red', 'nut', 'pot'],
      pages: [
        'Ugo and a nut',
        'nut · pot · rock · dig · pig',
        'Ugo can not crack a nut.',
        'Ugo taps it on a pot. It cracks his pot!',
        'Ugo digs up a rock and hits it. Not a crack!',
        'Ugo is sad. Ugo drops it on a mat.',
        'Pig sits on it. Crack! Ugo grins.',
        'Did a rock crack it? Did Pig crack it?',
      ],
    },
    B2: {
      title: 'The Two Boxes',
      warmup: ['van', 'cook', 'box', 'yam'],
      pages: [
        'A box for lunch',
        'box · mix · yam · chick · lunch',
        'Ugo has yam for lunch in a box.',
        'Chika has a pet chick in a box.',
        'Bump! Box and box drop. It is a mix-up!',
        'Chika checks. “Yam! Yum, yum!”',
        'Ugo yells. His lunch cheeps at him!',
        'Did Chika get yam? Did Ugo get a chick?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Show each sound card, say its sound with the action, and let the class copy you and then lift it onto their heads like a box. Give the silent signal first. For x cross your arms and say it fast: “ks, box”. When a sound is dropped, pick it up and say it again together.',
        'Each card: sound, action, then lift it like a box.',
      ],
      A2: [
        'Stand with the youngest and do each action so big that they can copy it. Breathe on your glasses for h, as Grandma does. When a child is lost, do the next action face to face.',
        'Stand with the youngest. Do each action big.',
      ],
      A3: [
        'Put a bag of bottle caps on each mat and BLUE pencils on the Advanced table, and seat late children beside a friend. Let two early children carry the bags for you, and thank them.',
        'Caps on the mats. BLUE pencils for Advanced. Seat late children.',
      ],
      ALL: 'Say the sound, do its action, lift it up!',
    },
    P2: {
      A1: [
        'Read the story of Grandma’s boxes one page at a time, and stop before the end of page 3 so that the children can say “pot”. Let the class call “Sit down!” with you both times. Tap “sun” to show the Igbo. At the end ask: “Who helps whom?” (The children help Grandma, then she helps them.) When nobody knows, look at pages 2 and 3 again.',
        'All call “Sit down!” Page 3: they say “pot”.',
      ],
      A2: [
        'Sit with the youngest, point to the sun, the boxes and the pot, and carry and drink with them. When they jump too long on page 4, say: “Sit down, children!”',
        'Point to sun, boxes and pot. Carry and drink with them.',
      ],
      A3: [
        'Ask the older readers in a whisper to find two describing words that are opposites. They show a finger each for hot on page 1 and cool on page 3.',
        'Older readers find the opposites: hot and cool.',
      ],
      ALL: 'Carry the boxes. Then call: “Sit down!”',
    },
    P3: {
      A1: [
        'Teach F1 the sounds g, o and u with the sound pages, let them blend, tap and build two words for each, and read the two sentences about the nuts. Feel your throat for g, make a round mouth for o, drop your shoulders for u. Ask: “Who ate the nuts?” (Rat.) When pot turns into “potu”, tap once on the t and stop.',
        'New g, o, u: blend, tap, build. Read about the nuts.',
      ],
      A2: [
        'Hide the caps y, x and ch under {three cups} in the offline corner, let F2 lift a cup, say the sound for them, and build a word with it: yam, box or chop. Mix the cups and go on with yes, six and chin. When somebody is stuck, say the word slowly and touch a place for each sound.',
        'Offline: lift a cup for y, x or ch. Build yam, box, chop.',
      ],
      A3: [
        'Sort the words of card #C05 into ay, oy and ea with the Intermediate table; halfway through, find the adjectives with the Advanced table. The readers of {the Book Circle’s chapter book} go on with it, then help F1. Ask: “Where does treat live?” (With ea.) When an adjective hides, ask: “What is the pot like?”',
        'Intermediate: ay, oy, ea. Halfway: Advanced, adjectives.',
      ],
      B1: 'Blend the words. Then read about the nuts.',
      B2: 'Lift a cup and build a word with its cap.',
      INT: 'Find the family of each word: ay, oy or ea.',
      ADV: 'Underline the adjectives in blue and do their action.',
    },
    P4: {
      A1: [
        'Teach F2 y, x and ch as soon as the quick cards are done, and follow the screen from the chain to Chika’s chin chin. Each sound has its cap and its action: punch the air for y, cross your arms for x, chop okra for ch. Build three words, play mix or miss and blend the ten words. When mix loses its k, say “mik” and “s”, slowly and then faster, until they meet. Read about the chin chin with and without the buttons. Ask: “What is in the box at the end?” (Nothing: the chicks ate it all.)',
        'New y, x, ch. Mix or miss? Read about the chin chin twice.',
      ],
      A2: [
        'Build nut, cup, hot and dog with F1 in the offline corner, then let them crack each word like a nut: knock once, push the caps apart and say each sound. Push the caps together again and read the word. When o and u get mixed up, show the round mouth for o and the shoulders for u.',
        'Offline: build nut, cup, hot, dog. Crack each into its sounds.',
      ],
      A3: [
        'Hear each Advanced pair read the plain sentences that it made longer; halfway through, hear the ten tricky words at the Intermediate table. Say: “Now I can taste that soup! Which word did it?” When a tricky word is hard, say it, let them read it, and come back to it last.',
        'Advanced: hear the longer sentences. Halfway: Intermediate, ten tricky words.',
      ],
      B2: 'Read about the chin chin. Then read it without buttons.',
      B1: 'Build the word, crack it and put it together.',
      INT: 'Read the ten tricky words to your partner.',
      ADV: 'Read your long sentence. Can A3 see the picture?',
    },
    P5: {
      A1: [
        'Check the last children on your phone list one at a time in a quiet corner, or hear “Crack, Nut, Crack” when the list is empty. Do not help: after three seconds point to the next word. Say no result aloud. Ask the readers of the book: “Who cracks the nut?” (Pig, by sitting on it.)',
        'The last children on the list. No list: hear the buddies.',
      ],
      A2: [
        'Check the rest of the listed children in the second quiet corner, or hear “The Two Boxes” when nobody is left. Seat the child with the back to the room. Ask the readers of the book: “Why does Ugo’s lunch cheep?” (He has Chika’s box.)',
        'The rest of the list, or hear “The Two Boxes”.',
      ],
      A3: [
        'Walk between the pairs, count to three when a reader stops, give only the first sound, and call the swap halfway through. Praise what you heard: “You read crack to the very end!”',
        'Walk, wait, give the first sound. Call the swap halfway through.',
      ],
      ALL: 'One reads, one points. Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card, let each group whisper the word beside its shape, and on “Spin!” let everybody turn round once with a hand on the head, as under a box, and say it aloud. Then press “We read it”. When two groups mix up their words, point to their shapes and spin again.',
        'Whisper your word. “Spin!” Turn once and say it aloud.',
      ],
      A2: [
        'Turn with the circle and square groups, and whisper the first sound when their word is hard. Keep the youngest away from walls and benches.',
        'Circle and square: whisper the first sound, then turn with them.',
      ],
      A3: [
        'Turn with the triangle and diamond groups, and ask for the family of their word: ay, oy or ea. When it is too easy, let them turn with a bottle cap on the head.',
        'Triangle and diamond: say the word and its family.',
      ],
      ALL: 'Whisper your word, turn once and say it!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and go on when every sheet lies on a head like a box. Say: “If you are ready, help your neighbour before they ask.” Read the take-home line together.',
        'Five steps on the screen. Sheets on heads, then go on.',
      ],
      A2: [
        'Bring {scissors}, give “Crack, Nut, Crack” to the circle group and “The Two Boxes” to the square group, and at step 4 cut each sheet to the dot. When a book is upside down, find page 1 together.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names, and let those who are ready carry the bags of caps back for you. Ask at the door: “What will you carry for somebody this week?”',
        'Help with folding and names. Early finishers carry the caps.',
      ],
      ALL: 'Fold your book. Then help your neighbour.',
    },
  },
});
