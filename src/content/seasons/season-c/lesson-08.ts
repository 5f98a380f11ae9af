/*
 * Assembles the next lesson in the same shape as lesson 07, again as one constant evaluated on
 * load. Word strings pass through the station helpers, the story through the picture and gloss
 * helpers, and the finished object goes to `seasonLesson` with its alert entry. What sets this
 * lesson apart is a B1 list that mixes real and made-up words, and a catch-up prompt that reaches
 * back to the two books of lesson 07. The prompts under `screens` repeat words, counts and titles
 * from the other sections as plain text, so nothing here links them automatically.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STATION_STEPS } from '../shared-texts.ts';
import {
  dictation,
  sentences,
  soundButtons,
  soundPairs,
  trickyWords,
  wordChain,
} from '../station-tools.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * Read by both the `seasonLesson` call and `soundPairs` in the B2 station, so this one key decides
 * the entry for both. It must be initialised before the lesson object, which uses it immediately
 * and not inside a later callback. Three more places carry the lesson number by hand and have to
 * agree with it: the `STATION_STEPS.L08` lookups for INT and ADV, the `#C08` card ids, which the
 * focus lines repeat, and the `ph-sc08-` picture ids, which differ from page to page within the
 * story.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L08;

/**
 * A leading `*` marks a made-up word: `*p|l|e|f` is invented, `l|a|m|p` is real. The twelve B1
 * words alternate strictly, starting with a made-up one, because P3 A1 says every second word is
 * real and names the six real ones; inserting a single word breaks that hint. Each game list holds
 * eight words to match the eight chalk lines of P1 and the one star per card in P6, so a ninth
 * word would need a ninth line. Page 2 must end in `star`, where P2 A1 pauses. Curly quotes inside
 * the texts matter too: a straight apostrophe would end the single-quoted string.
 */
export const LESSON_08 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'Stars Over the Harvest Square', ig: 'Kpakpando n’Ogige Emume' },
  focus: {
    B1: 'Read real and made-up words with the 18 sounds: blend every sound, do not guess.',
    B2: 'Meet ue, er and ar, the last of the 42 sounds; clap words of two beats.',
    INT: 'Card #C08: er, ir and ur; ew, aw and au; second one-minute reading.',
    ADV: 'Card #C08: joining words in purple; plan a second book in English and Igbo. Four, goes, does.',
  },
  story: {
    title: 'When the Lantern Goes Out',
    completion: { page: 2, word: 'star' },
    pages: [
      {
        text: 'The harvest is in. Papa and Titi rest in the quiet yard.',
        picture: picturePlaceholder(
          'ph-sc08-yard',
          'A father and his daughter sit on a bench at dusk, with a lantern and a heap of yams.',
        ),
      },
      {
        text: 'The lantern goes out! Titi is afraid, until she sees one star.',
        picture: picturePlaceholder(
          'ph-sc08-lantern',
          'Smoke curls from a dark lantern; the girl holds her father’s arm and looks up at one star.',
        ),
        glosses: igbo('star'),
      },
      {
        text: 'Then come a hundred stars, and a moon as round as a pot.',
        picture: picturePlaceholder(
          'ph-sc08-moon',
          'The girl points up at a full moon in a sky full of stars.',
        ),
      },
      {
        text: '“Thank you for the yams and the night,” whispers Titi. Papa snores.',
        picture: picturePlaceholder(
          'ph-sc08-peace',
          'The girl leans on her sleeping father and smiles up at the stars.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Peace and thanks',
    tiers: {
      LITERAL: {
        question: 'What does Titi see when the lantern goes out?',
        answer: 'She sees one star',
      },
      SEQUENCE: {
        question: 'What does Titi see first, next and last in the sky?',
        listen_for:
          'One star, then a hundred stars, and last the round moon. Ask: “What happened just before the first star?”',
      },
      INFERENCE: {
        question: 'Why can Titi see the stars only when the lantern is out?',
        listen_for:
          'The lantern was too bright, and she was not looking up. Ask: “Is she still afraid at the end? How do you know?”',
      },
      MORAL: {
        question: 'What are you thankful for at the end of a day?',
        listen_for:
          'Food, rest, a friend, somebody who was near. Ask: “What helps you to feel at peace when it is dark?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('s|u|n r|u|n r|u|g r|a|g b|a|g b|e|g'),
      soundButtons(
        '*p|l|e|f l|a|m|p *d|r|o|f d|r|u|m *s|n|e|m g|i|f|t *b|l|u|p s|a|ck *t|e|b m|a|s|k *c|r|a|d f|l|a|g',
      ),
      dictation('*p|l|e|f m|a|s|k *t|e|b s|a|ck'),
    ],
    B2: [
      wordChain('p|ar|t c|ar|t c|ar|d c|ar j|ar'),
      soundButtons(
        'd|ue h|er s|t|ar y|ar|d d|ar|k f|ar|m s|u|pp|er r|e|s|c|ue d|r|u|mm|er l|a|n|t|er|n h|ar|v|e|s|t',
        'star',
      ),
      soundPairs(RED_ALERT),
      trickyWords('was to do are all'),
      sentences(
        'It was dark on Ada’s farm.',
        'Ada took her lantern to the yard.',
        'A big, dark monster stood in the corn!',
        'It was just Dad with his harvest sack.',
      ),
    ],
    INT: { card_id: '#C08', steps: STATION_STEPS.L08.INT },
    ADV: { card_id: '#C08', steps: STATION_STEPS.L08.ADV },
  },
  game: {
    B1: ['lamp', 'drum', 'gift', 'sack', 'mask', 'flag', 'clap', 'bell'],
    B2: ['due', 'her', 'star', 'yard', 'supper', 'rescue', 'lantern', 'harvest'],
    INT_ADV: ['stir', 'third', 'burn', 'turn', 'stew', 'new', 'yawn', 'dawn'],
  },
  books: {
    // Plef and Snem are small made-up creatures, one tall and one round. The bugs are fireflies.
    B1: {
      title: 'Snem Gets a Lamp',
      warmup: ['lamp', 'bug', 'trip', 'blink'],
      pages: [
        'Snem Gets a Lamp',
        'plef · snem · lamp · blink',
        'Plef has a lamp. Snem has not.',
        'It is dim. Snem trips and bumps his leg.',
        'A bug lands on him. It blinks on and off!',
        'Ten bugs land on Snem. Blink, blink!',
        'Plef has a lamp. Snem is a lamp!',
        'Did Snem trip? Is he lit up?',
      ],
    },
    B2: {
      title: 'Ada and Obi Argue',
      warmup: ['moon', 'loud', 'star', 'argue'],
      pages: [
        'Ada and Obi Argue',
        'argue · star · under · ladder',
        'Ada and Obi sit under a big star.',
        '“That star is for me!” “It is not! It is for me!”',
        'Ada gets her stool. Obi gets a ladder.',
        'Ada and Obi argue and argue until morning.',
        'Then the sun is up, and the star has left!',
        'Did Ada and Obi argue? Did Obi get the star?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Show each sound card, let the class say it with its action, and then let everybody stick it high on the sky like a star. Give the silent signal first. The sound ue is new: hold out your hands to a friend and say it twice, as in rescue. When a sound is missed, take that star down and say it again together.',
        'Each card: sound, action, then stick it on the sky.',
      ],
      A2: [
        'Reach up with the youngest, join in the sounds they know, and do only the action for the others. Keep an arm’s length between the children.',
        'Reach up with the youngest. Say the sounds they know.',
      ],
      A3: [
        'Lay out bottle caps, reading records for the Intermediate table, and storyboard sheets and PURPLE pencils for the Advanced table, and draw a trail of eight {chalk} lines across the floor for the game, each with a star. Make each line so long that the whole class can stand on it.',
        'Caps, Intermediate reading records, Advanced storyboards and PURPLE pencils. Eight chalk lines for the game.',
      ],
      ALL: 'Say the sound and stick it on the sky!',
    },
    P2: {
      A1: [
        'Read “When the Lantern Goes Out” one page at a time, each page more softly, and stop before the end of page 2 so that the children can say “star”. Let them cover their eyes when the lantern goes out. After page 4 keep still for three breaths, then ask: “What would you say thank you for?” When nobody speaks, name one thing yourself.',
        'Softer on each page. Page 2: they say “star”. Three quiet breaths.',
      ],
      A2: [
        'Point to the lantern, the star and the moon with the youngest, and let their fingers twinkle on page 3. When a child fears the dark, whisper: “Look, Papa is right beside her.”',
        'Point to lantern, star and moon. Fingers twinkle on page 3.',
      ],
      A3: [
        'Ask the older readers in a whisper what the moon is compared with, and what else it could be compared with. In the story it is a pot.',
        'Older readers: as round as what?',
      ],
      ALL: 'Cover your eyes. Now look: what is in the sky?',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from sun to beg with F1, build four review words, let them blend every sound of the twelve words before they say real or made up, and build plef, mask, teb and sack. Say: “Do not guess, read!” Lamp, drum, gift, sack, mask and flag are real. When somebody reads “drop” for drof, point to the f and wait.',
        'Every second word is real. Blend first, then decide. Build four words.',
      ],
      A2: [
        'Say the sound of the cap ar for F2 in the offline corner, build star, and change the word step by step: start, tart, part, park. Open wide for the doctor each time the ar cap is touched. When the last sound gets lost, say “star, start” and clap on the t.',
        'Offline: star, start, tart, part, park. Open wide for ar.',
      ],
      A3: [
        'Time one minute of The Beast at the Feast at the Intermediate table; halfway through, join sentences with and, but, so and because at the Advanced table. Say before the minute: “You race only against yourself.” At the Advanced table say “The lantern went out” and “It had no oil”, and let them find the word that joins them (because). When two words fit, ask what changes.',
        'Intermediate: one minute. Halfway: Advanced, join two sentences.',
      ],
      B1: 'Blend every sound. Real or made up?',
      B2: 'Change the word and read to the last sound.',
      INT: 'Read for one minute. Race only against yourself.',
      ADV: 'Join two sentences with a purple word.',
    },
    P4: {
      A1: [
        'Show the quick cards, teach F2 ue, er and ar, the last of all the sounds, and read on from the chain to the monster in the corn. Build four review words, read eleven more words and clap the long ones; when lantern is too long, cover its second beat. Play farm or far, look at the five tricky words and read about the monster. Ask: “Who was it?” (Dad with his sack.) Then stop the whole room: “These children have now met all 42 sounds!” One cheer, and no names.',
        'New ue, er, ar. Clap har-vest. Read about the monster. One cheer: 42 sounds!',
      ],
      A2: [
        'Let F1 make names for star people in the offline corner: they lay the caps pl or dr, then a, e or o, then m, b or d, and blend what they get. Everybody greets the new name: “Good evening, Dreb!” When a child guesses, touch each cap in turn. A rude word? Swap a cap and say nothing.',
        'Offline: pl or dr, a vowel, a last cap. Greet the name.',
      ],
      A3: [
        'Ask each Advanced child who is in the new harvest story and what goes wrong; halfway through, let each Intermediate child compare today’s one-minute number with their own of two weeks ago. The new book will be in English and Igbo. When a number is smaller, say: “Some days are slow. Which line went well?”',
        'Advanced: “What goes wrong in your book?” Halfway: Intermediate, my own two numbers.',
      ],
      B2: 'Clap the two beats and close each one.',
      B1: 'Build a new name, blend it and greet it.',
      INT: 'Look at your own two numbers. What helped?',
      ADV: 'Draw the problem of your new story in box 5.',
    },
    P5: {
      A1: [
        'Give {last week’s little book} to the buddies who missed a session in the last three weeks and let them read it again, then check the children on your phone list in the quiet corner. Bring spare copies: they are “Fun at the Lamp” and “Oil for the Lamp”. In a check do not help: after three seconds point to the next word.',
        'Catch-up first: last week’s book. Then your phone list.',
      ],
      A2: [
        'Check the children on your own phone list in the second corner, or hear “Ada and Obi Argue” when there are no names. Say no result aloud. Ask the readers: “Why is the star gone?” (It is morning.)',
        'Your list in the second corner, or “Ada and Obi Argue”.',
      ],
      A3: [
        'Walk between the pairs, stop where it is quiet too long, give the first sound, and call the swap halfway through. Ask a reader of “Snem Gets a Lamp”: “What kind of bugs are they?” (Fireflies.)',
        'Stop where it is quiet too long. Call the swap.',
      ],
      ALL: 'Read every sound. Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card, let every group read the word beside its shape, and move the whole class on to the next {chalk} star for each card. There is one star for each card, and the last one is at the moon. No stars yet? Draw eight first. Everybody steps together, or nobody does. When a word is hard, the whole class blends it, and then you step.',
        'Read the card, then everybody steps to the next star.',
      ],
      A2: [
        'Step with the circle and square groups, and give the first sound of their word when the others are waiting. Clap the two beats of supper, rescue, lantern and harvest with them.',
        'Circle and square: first sound, then step with them.',
      ],
      A3: [
        'Read with the triangle and diamond groups, and let them name the letters that make the vowel: ir, ur, ew or aw. They call “Ready!” when each of them has read the word.',
        'Triangle and diamond: read it, name the vowel letters, call “Ready!”',
      ],
      ALL: 'Read your word. All together: on to the next star!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and stop in step 5 to look from above: the pages stand like a star. Go on when every sheet is up. Read the take-home line together.',
        'Five steps on the screen. Look: the pages make a star.',
      ],
      A2: [
        'Bring {scissors}, give “Snem Gets a Lamp” to the circle group and “Ada and Obi Argue” to the square group, and at step 4 cut each sheet to the dot. Tell the families at the door: “Plef and Snem are made-up names. Your child reads them by the sounds.”',
        'Both books. Cut to the dot. Tell families: the names are made up.',
      ],
      A3: [
        'Help the older children fold, collect the reading records face down, and put the new storyboards into the bag with the first ones. Tell the authors: “In three weeks you may read your book to us.”',
        'Help with folding. Records and storyboards into the bag.',
      ],
      ALL: 'Fold your book. Can you see the star?',
    },
  },
});
