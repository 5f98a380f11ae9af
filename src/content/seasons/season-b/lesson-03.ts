/*
 * Builds the third lesson of season B as one nested literal and exports what seasonLesson makes of
 * it. All the work happens while the module loads: the inner calls to igbo, picturePlaceholder and
 * the station tools run first, then their results go into the outer call together with the red
 * alert. Nothing is kept or changed afterwards, so an edit here is an edit of content. The parts
 * lean on each other through wording alone: the texts under screens quote the story, the word
 * chains, the game words and the books, and nothing in the literal ties a quote to its source.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { dictation, sentences, soundButtons, soundPairs, wordChain } from '../station-tools.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * Looked up once and used twice: as the second argument of seasonLesson and as the argument of
 * soundPairs in the B2 station. It has to stand above the export, because the literal is evaluated
 * as the module loads, and a const read before its own line throws a ReferenceError. The key L03
 * is picked by hand, so a copied lesson that keeps it would work with the entry of this one. The
 * pairs lock or log and king or kin are typed out in the P4 text for A1, which does not follow
 * when the entry changes.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L03;

/**
 * Bars in the station strings split sounds, not letters: p|a|ck has three parts, n|e|s|t has four.
 * A chain changes one part per step, as in n|e|t, p|e|t, p|e|n, p|a|n, c|a|n. alien_words repeats
 * the invented words of game in the same order, three from each list of six, so a new alien is
 * entered twice. Pages count from 1: completion names page 3 because its text ends in “frogs”,
 * where P2 tells A1 to stop. In the B1 book the seventh string, “It is Titi’s pet!”, answers what
 * P5 asks before page 7; an inserted page would shift it.
 */
export const LESSON_03 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'The Singing Stream', ig: 'Iyi Na-abụ Abụ' },
  focus: {
    B1: 'Add c, k, ck and e: net, kit, peck. Three spellings, one sound.',
    B2: 'Read words with z, w and ng: zip, wet, sing. Let ng ring.',
    INT: 'Card #B03: magic e in lake and dive; you, your, come, some, said.',
    ADV: 'Card #B03: pronouns in pink; read full stops, question marks and exclamation marks with feeling.',
  },
  story: {
    title: 'No Fish, but a Song',
    completion: { page: 3, word: 'frogs' },
    pages: [
      {
        text: 'Chidi throws his net into the stream, but he gets no fish.',
        picture: picturePlaceholder(
          'ph-sb03-net',
          'One big, empty fishing net, spread wide over the water.',
        ),
        glosses: igbo('net', 'fish'),
      },
      {
        text: '“Sit on this stone,” says Grandma. “Shut your eyes and open your ears.”',
        picture: picturePlaceholder(
          'ph-sb03-listen',
          'A boy sits on a stone beside his grandmother, his eyes shut and one hand behind his ear.',
        ),
        glosses: igbo('stone', 'eyes', 'ears'),
      },
      {
        text: 'The water goes plip, plop. “Croak, croak!” sing three fat frogs.',
        picture: picturePlaceholder(
          'ph-sb03-frogs',
          'Three fat frogs sit in a row beside the stream and sing with wide open mouths.',
        ),
      },
      {
        text: 'A bird sings too. “No fish today,” says Chidi, “but I have a song!”',
        picture: picturePlaceholder(
          'ph-sb03-bird',
          'A bird sings on a branch; the boy walks by below with his net and sings with it.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Listening to nature',
    tiers: {
      LITERAL: {
        question: 'How many fish does Chidi get in his net?',
        answer: 'No fish at all',
        igbo_hint: igbo('fish', 'net'),
      },
      SEQUENCE: {
        question: 'Chidi opens his ears. What does he hear first, and what next?',
        listen_for:
          'First the water, then the three frogs, and last the bird. Ask: “Can you make the three sounds in that order?”',
        igbo_hint: igbo('ears'),
      },
      INFERENCE: {
        question: 'Why does Grandma tell Chidi to shut his eyes?',
        listen_for:
          'He is sad about the fish, and with shut eyes he hears more. Ask: “How does he feel at the end? How do you know?”',
      },
      MORAL: {
        question: 'What can you hear outside when you keep very still?',
        listen_for:
          'Birds, wind, rain, insects, a goat far away. Ask: “What does that sound tell you? Is rain coming, or night?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('n|e|t p|e|t p|e|n p|a|n c|a|n'),
      soundButtons('n|e|t c|a|p k|i|t p|a|ck p|e|ck k|i|ck n|e|s|t'),
      dictation('t|e|n c|a|t s|e|t s|a|ck'),
    ],
    B2: [
      wordChain('w|i|ng r|i|ng r|a|ng s|a|ng s|o|ng'),
      soundPairs(RED_ALERT),
      soundButtons('w|e|t w|e|b w|ee|d s|w|i|m z|i|p z|a|p s|i|ng l|o|ng'),
      sentences(
        'A wet frog sings a long song.',
        'Zip! A bug lands on a weed.',
        'Zap! Frog gulps it.',
        'Buzz, buzz! A bug sings in Frog!',
      ),
    ],
    INT: {
      card_id: '#B03',
      steps: [
        'Add the magic e with A3: slid, slide. What does the i say now?',
        'Read the sentences and find every magic e. Check the back.',
      ],
    },
    ADV: {
      card_id: '#B03',
      steps: [
        'Underline the pronouns in pink. Who is “he”? Say the name.',
        'Add the end marks and read to A3 with feeling.',
      ],
    },
  },
  game: {
    B1: ['net', 'nen', 'peck', 'snep', 'cap', 'nesk'],
    B2: ['wet', 'zoat', 'sing', 'weng', 'zip', 'zeeg'],
    INT_ADV: ['lake', 'snabe', 'slide', 'plime', 'wave', 'frake'],
  },
  alien_words: ['nen', 'snep', 'nesk', 'zoat', 'weng', 'zeeg', 'snabe', 'plime', 'frake'],
  books: {
    // The net lies in a stream. Titi's pet, seen only on the last page, is a duck.
    B1: {
      title: 'What Is in the Net?',
      warmup: ['tin', 'nap', 'net', 'peck'],
      pages: [
        'Titi’s net',
        'net · cat · pet · peck',
        'Titi sets a net.',
        'A tin is in it. A cap is in it.',
        'It kicks! Is a cat in it?',
        'Peck, peck! It pecks Titi’s net.',
        'It is Titi’s pet!',
        'Is a cat in Titi’s net? Can a pet peck?',
      ],
    },
    // The log breaks, and the band sings on in the water.
    B2: {
      title: 'The Frog Band',
      warmup: ['reed', 'corn', 'sing', 'wet'],
      pages: [
        'Frog sings a song',
        'sing · bang · buzz · wet · wing',
        'Frog sings on a wet log.',
        'Bee lands on it. His wings buzz.',
        'Duck swims up and bangs on a tin.',
        'Bang! Buzz! It is a band!',
        'Crack! Plop! A wet band sings on.',
        'Did Bee buzz? Did Frog stop his song?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal and let everybody listen to the room for three breaths. Then show the cards: say each sound with its action, softly like a small stream, and let the class answer loudly like a big one. When ng turns into n, hum through your nose and let it ring, and have them copy you.',
        'Listen first. Each card: you say it softly, they answer loudly.',
      ],
      A2: [
        'Stay with the youngest, say the sounds they know and do the actions for the others. For ng pull the rope of a big bell. When a child is silent, do the action together and hum.',
        'With the youngest: the sounds they know. A bell rope for ng.',
      ],
      A3: [
        'Put the big ck cap into every F1 and F2 bag, lay the bags on the mats, and put PINK pencils on the Advanced table. Seat late children beside a friend.',
        'The ck cap into the bags. PINK pencils for Advanced.',
      ],
      ALL: 'Listen to the soft sound. Say it back loudly.',
    },
    P2: {
      A1: [
        'Read “No Fish, but a Song” one page at a time, and tap “net” or “stone” to show the Igbo. After page 2 let everybody shut their eyes for five breaths, then ask: “What did you hear?” On page 3 stop before the last word and let them say “frogs”. At the end make the song together: one side plips, one side croaks, and you whistle. When nobody heard anything, drop a bottle cap and ask again.',
        'Page 2: eyes shut, listen. Page 3: they say “frogs”.',
      ],
      A2: [
        'Sit with the youngest and point to the net, the stone and the three frogs. Let them touch their own eyes and ears on page 2. They are the frogs of the song: croak with them.',
        'Point to net, stone and frogs. The youngest croak.',
      ],
      A3: [
        'Whisper to the older readers: “Find three words that sound like the noise they name.” They show a finger each for plip, plop and croak. They are the water of the song.',
        'Older readers find the noise words: plip, plop, croak.',
      ],
      ALL: 'Shut your eyes and listen. Then sing the stream’s song.',
    },
    P3: {
      A1: [
        'Teach F1 the new sounds: one knock on your palm for c, for k and for ck, eyebrows up and a finger to the floor for e. On the sound pages they blend, tap and build cat and kit, then pen and net. Hold up the big ck cap before you go on to e, and let them knock once for it. When pen turns into “pin”, point at the floor and ask: “e, e, pen?”',
        'New c, k, ck, e. Blend, tap and build cat, kit, pen, net.',
      ],
      A2: [
        'Build sing with F2 in the offline corner: three caps, s, i, ng. Then sing the next word, and let them change one cap: sang, song, long. Pull the bell rope on every ng. When somebody lays n and g apart, ask: “How many bells do you hear?” One bell, one cap.',
        'Offline: sing, sang, song, long. One cap for ng.',
      ],
      A3: [
        'Give out {the Book Circle’s chapter book} for the next chapter, and paper for clue notes: “Write down what tells you how the story may go on.” After that its readers help F2. Start card #B03 at the Intermediate table: read “slid”, add the e and let the i say its name, “slide”. Halfway through, go to the Advanced table and ask: “Chidi has a net. He throws it. Who is he? What is it?” When a pronoun hides, read the line again and swap your hands.',
        'Book Circle: chapter, clue notes. Intermediate: slid, slide. Halfway: Advanced, pronouns.',
      ],
      B1: 'Point at the floor for e! Build pen and net.',
      B2: 'Build sing. Change one cap and let the ng ring.',
      INT: 'Add the magic e and read the new word.',
      ADV: 'Underline the pronouns in pink and swap your hands.',
    },
    P4: {
      A1: [
        'Let F2 call out the quick cards. Three new sounds join them: buzz like a mosquito for z, flap your wings for w, ring a bell for ng. Read the chain from wing to song, where every word rings, and build three words. Say lock or log, king or kin; they wait for the end before they point. When song turns into “songu”, catch the bell with your hand and say it again. Blend the eight words and read about the frog and the bug, with buttons and without. Ask: “Where is the bug now?” (Inside Frog.)',
        'New z, w, ng. Lock or log? Read about the frog twice.',
      ],
      A2: [
        'Spread {a cloth} as a net in the offline corner, lay the caps on it and let F1 catch the sounds of net, cap, ten and kit. Say the word slowly; one child catches each sound, and all read the word. When a child catches the wrong cap, say its sound together and throw it back.',
        'Offline: catch the caps for net, cap, ten, kit.',
      ],
      A3: [
        'Start at the Advanced table. Read “The frogs can sing” three times, with a full stop, a question mark and an exclamation mark, and let them draw the mark in the air. Halfway through, go to the Intermediate table; each child reads you one sentence and shows its magic e words. When they read “div” for dive, point to the e and wait.',
        'First Advanced: three marks, three voices. Halfway: Intermediate, magic e.',
      ],
      B2: 'Wait for the end of the word, then point.',
      B1: 'Catch the three sounds and read the word.',
      INT: 'Read a sentence and show its magic e words.',
      ADV: 'Read with a voice for each mark.',
    },
    P5: {
      A1: [
        'Check the first half of this week’s phone list in a quiet corner, two or three minutes for each child. Say only what your phone tells you to say, and no result aloud. When your list is empty, hear “What Is in the Net?” and ask before page 7: “What can it be?” (Her duck.)',
        'First half of the phone list. No list: hear the net book.',
      ],
      A2: [
        'Check the second half of the list in the other corner, two or three minutes each. Do not help: after three seconds point to the next word. When your list is empty, hear “The Frog Band” and bang along.',
        'Second half of the list. No list: hear “The Frog Band”.',
      ],
      A3: [
        'Give each child who is back after a missed lesson five minutes with last week’s words: tin, sip and nap for F1; reed, tie and corn for F2. Then remind the buddies: “Pause, prompt, praise.” Call the swap halfway through, and praise one buddy for waiting.',
        'Five minutes of catch-up words. Then pause, prompt, praise. Call the swap.',
      ],
      ALL: 'One reads, one points and listens. Then swap.',
    },
    P6: {
      A1: [
        'Show a card and count to three while each group blends the word beside its shape in a whisper. Call “Real or alien?”: thumbs up for a real word, thumbs down for an alien. Then press “Show”. Net and sing are real; nen and zoat mean nothing at all. When a group is split, blend its word aloud together and vote again.',
        'Blend in a whisper. Real: thumbs up. Alien: thumbs down.',
      ],
      A2: [
        'Help the circle and square groups to say every sound before they decide. Show your own thumb last, so that they do not copy you.',
        'Circle and square: every sound first. Vote last yourself.',
      ],
      A3: [
        'Let the triangle and diamond groups find the magic e and read the word before they vote. When they call a word real, ask for a sentence with it.',
        'Triangle and diamond: find the magic e, read, then vote.',
      ],
      ALL: 'Blend it. Real: thumbs up. Alien: thumbs down!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen, so quietly that everybody hears the paper. At step 4 an adult cuts. Read the take-home line together and say: “This week your families get two voice notes, on Tuesday and on Thursday. Listen to them together.” Ask who needs help to get them.',
        'Five steps. Tell them: voice notes come on Tuesday and Thursday.',
      ],
      A2: [
        'Bring {scissors}, and give “What Is in the Net?” to the circle group and “The Frog Band” to the square group. At step 4 cut each sheet to the dot. When a child cannot press hard enough, press with the side of a bottle cap.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names. Say at the door: “Find one new sound on your way home, and tell us next week.”',
        'Names on the covers. “Find one sound on your way home.”',
      ],
      ALL: 'Fold quietly. Can you hear the paper?',
    },
  },
});
