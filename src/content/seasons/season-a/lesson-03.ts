/*
 * Builds one complete reading lesson as a constant and exports it; the data is put together once,
 * when the module is first imported. Story, questions, group stations, game words, take-home books
 * and adult screens are written as literals, with small builders turning strings into pictures,
 * glosses and station tasks. The whole object then passes through seasonLesson, whose result is
 * the export. The parts lean on each other through plain words: the screens name story pages, book
 * titles, the card number and word counts set elsewhere in the object. No code here ties those
 * mentions together, so after editing one part, read the screens again.
 */
import {
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { dictation, sentences, soundButtons, soundPairs, wordChain } from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * Looks the entry up once and keeps it under a local name because two places need it: the second
 * argument of seasonLesson and soundPairs in the B2 station. Both get the same value, so station
 * and lesson stay in step when the entry changes. The lookup runs while the module loads, so
 * red-alerts.ts has to be evaluated first; the import sees to that as long as that file does not
 * import this lesson back. The examples spoken in P4, back or bag and wing or win, are typed by
 * hand and do not follow a change to the entry.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L03;

/**
 * Bars split a word into sounds and spaces split words, so n|e|ck is three sounds and k|i|ng ends
 * on one. Chains change one sound per step: cat, can, pan, pen, ten, tin. The completion page
 * counts from 1 and its word closes that page: page 2 ends on sack, where the P2 screen tells the
 * adult to stop. Game lists alternate real and alien words, and the aliens are repeated in
 * alien_words, so zeg must be changed in both. Screen entries A1 to A3 pair full instructions with
 * a short form. P4 promises seven words, matching the seven in B2's soundButtons.
 */
export const LESSON_03 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L03'),
  focus: {
    B1: 'Add c, k, ck and e: cat, kit, neck. Three spellings, one sound.',
    B2: 'Read words with z, w and ng: buzz, wet, king. Let ng ring.',
    INT: 'Card #3A: magic e in cake and bike; you, your, come, some, said.',
    ADV: 'Card #3A: pronouns in pink; read full stops, question marks and exclamation marks.',
  },
  story: {
    title: 'What Is in the Sack?',
    completion: { page: 2, word: 'sack' },
    pages: [
      {
        text: 'Obi sits on Ada’s red mat and plays king. “Bring my cake!” he says.',
        picture: picturePlaceholder(
          'ph-l03-king',
          'A boy with a paper crown sits on a red mat in a yard like a king.',
        ),
        glosses: igbo('mat'),
      },
      {
        text: 'But half the cake is gone! And look, something moves in the sack.',
        picture: picturePlaceholder(
          'ph-l03-sack',
          'Beside a half-eaten cake lies a tied sack with a big bump in it.',
        ),
        glosses: igbo('sack'),
      },
      {
        text: 'Ada puts her hand in. Out jumps the cat, with cake on its nose!',
        picture: picturePlaceholder(
          'ph-l03-cat',
          'A cat with cake crumbs on its nose leaps out of the sack past a laughing girl.',
        ),
        glosses: igbo('hand', 'cat', 'nose'),
      },
      {
        text: 'King Obi cuts the rest of the cake. Everybody gets some, even the cat.',
        picture: picturePlaceholder(
          'ph-l03-cake',
          'The whole family sits on the red mat and eats cake; the cat licks a small piece.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Sharing what is left',
    tiers: {
      LITERAL: {
        question: 'Who jumps out of the sack?',
        answer: 'The cat',
        igbo_hint: igbo('cat'),
      },
      SEQUENCE: {
        question: 'What happens between “Bring my cake!” and the last piece?',
        listen_for:
          'Half the cake is gone, the sack moves, Ada puts her hand in, the cat jumps out, Obi cuts the rest.',
        igbo_hint: igbo('sack'),
      },
      INFERENCE: {
        question: 'How do you know who ate the cake?',
        listen_for:
          'The cat has cake on its nose. Ask: “Who else could it have been? What would you look for?”',
      },
      MORAL: {
        question: 'There is one small cake and there are many of you. What is fair?',
        listen_for:
          'Small pieces for all, the youngest chooses first, keep some for who is late. Ask: “Why is that fair?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('c|a|t c|a|n p|a|n p|e|n t|e|n t|i|n'),
      soundButtons('c|a|t k|i|t n|e|t p|e|n n|e|ck s|a|ck t|e|n|t'),
      dictation('c|a|p p|e|t p|i|ck'),
    ],
    B2: [
      wordChain('k|i|ng w|i|ng r|i|ng s|i|ng s|o|ng l|o|ng'),
      soundPairs(RED_ALERT),
      soundButtons('z|i|p b|u|zz w|e|t w|ai|t s|w|i|m w|i|ng s|o|ng'),
      sentences(
        'King Eze sings a long song.',
        'Buzz! A bee creeps up his leg.',
        'Eze swings his feet and runs.',
        'Ada claps. “Sing it! Swing it!”',
      ),
    ],
    INT: {
      card_id: '#3A',
      steps: [
        'Add the magic e with A3: cap, cape. What does the a say now?',
        'Read the sentences and find every magic e. Check the back.',
      ],
    },
    ADV: {
      card_id: '#3A',
      steps: [
        'Colour the pronouns pink. Who is “she”? Say the name.',
        'Read to A3 with feeling: what do . ? and ! do to your voice?',
      ],
    },
  },
  game: {
    B1: ['pen', 'nep', 'cat', 'tep', 'neck', 'snat'],
    B2: ['king', 'zeg', 'sweet', 'zoam', 'buzz', 'zung'],
    INT_ADV: ['cake', 'brafe', 'bike', 'gribe', 'stop', 'spob'],
  },
  alien_words: ['nep', 'tep', 'snat', 'zeg', 'zoam', 'zung', 'brafe', 'gribe', 'spob'],
  books: {
    B1: {
      title: 'Obi’s Cap',
      warmup: ['cap', 'cat', 'nap', 'pick'],
      pages: [
        'Obi’s Cap',
        'cap · cat · pet · stick',
        'It is Obi’s cap.',
        'A pet cat naps in it.',
        '“Psst, cat! Psst!” It naps.',
        'Obi pets it. Obi tips it. It sticks!',
        'Is it a cap? It is a cat cap!',
        'Can a cat nap? Can a cap nap?',
      ],
    },
    B2: {
      title: 'Eze’s Long Wig',
      warmup: ['king', 'wig', 'long', 'wait'],
      pages: [
        'A long wig',
        'king · wig · long · wait',
        'King Eze has a long, long wig.',
        'Zip, zap! A twig grabs it.',
        'A hen gets in. It sings. It sits.',
        'Eze waits and waits. A week!',
        'His wig is back. It has ten eggs in it!',
        'Did a twig grab his wig? Did a bee sit in it?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal and put on your paper crown, or two fingers on your head: today the king wants sounds. Say “Bring me this one!”, show a card, and everybody brings its sound with the action. When ng turns into n, hum through your nose and let it ring: a king can wait.',
        '“Bring me this one!” Each card: sound and action for the king.',
      ],
      A2: [
        'Kneel among the youngest and bring the king the sounds they know; for ng pull the rope of a big bell. When a child pulls and says nothing, pull together and hum it into each other’s ears.',
        'With the youngest: the sounds they know. A bell rope for ng.',
      ],
      A3: [
        'Put the big ck cap in the bag of each F1 and F2 mat, then lay out the bags. Tell late children: “The new cap has two letters and one sound.”',
        'Put the big ck cap in every F1 and F2 bag.',
      ],
      ALL: 'Bring the king the sound, with its action.',
    },
    P2: {
      A1: [
        'Read “What Is in the Sack?” as a secret, quieter on every page. On page 2 stop before the last word: they whisper “sack”. Do not turn the page yet! Ask: “What is in it?” and take five guesses, in Igbo or English. Then turn, and let the cat jump. When nobody guesses, wriggle like the sack and ask again.',
        'Page 2: they say “sack”. Take five guesses before you turn the page.',
      ],
      A2: [
        'Put your hand in a bag with the youngest when Ada puts her hand in the sack. Point to the mat, the sack and the cat’s nose. When somebody is frightened, whisper: “It is only somebody who loves cake.”',
        'Point to mat, sack and nose. Hands in a bag on page 3.',
      ],
      A3: [
        'Whisper to the older readers: “Be detectives. Which clue on page 3 tells you who ate the cake?” They touch their own nose when they hear it.',
        'Older readers find the clue on page 3: cake on its nose.',
      ],
      ALL: 'Guess what is in the sack. Whisper it to a friend.',
    },
    P3: {
      A1: [
        'Teach F1 the new sounds with the sound pages: knock on your palm for c and for k, lift your eyebrows and point at the floor for e. They blend, tap and build cat and kit, then pen and net. When they begin kit with c, say: “Right sound! Here it needs the cap with k.” After kit let them find the big ck cap in their bag: two letters, and still one knock.',
        'New c, k, ck and e. Blend, tap and build cat, kit, pen, net.',
      ],
      A2: [
        'Play the bell with F2 in the offline corner. Build king with three caps, k, i, ng, pull the bell rope on the last one and let it ring. Then they change one cap: wing, ring, sing. When four caps lie there, pull the rope and ask: “How many bells do you hear?” One bell, one cap.',
        'Offline: build king, wing, ring, sing. Pull the bell rope for ng.',
      ],
      A3: [
        'Start with card #3A at the Intermediate table. Read “cap”, add the e, and let the a say its name: “cape”. The e itself stays silent, so put a finger on your lips. Halfway through, go to the Advanced table and ask: “Ada is hungry. She eats. Who is she?” When a pronoun hides, swap your hands and read the line again.',
        'First Intermediate: cap, cape. Halfway: Advanced, who is “she”?',
      ],
      B1: 'Knock for c and for k. Build cat and kit.',
      B2: 'Build king and let the ng ring.',
      INT: 'Add the magic e and read the new word.',
      ADV: 'Colour the pronouns pink and swap your hands.',
    },
    P4: {
      A1: [
        'When the quick cards are done, let a mosquito fly for z, flap your wings for w and pull a bell rope for ng, and show F2 the cap of each. Read the chain from king to long and build three words. Say back or bag, wing or win, and they point. Only the end tells them apart, so make them wait for it. When “wing” comes out as “win”, let the bell ring on in your nose. Read the seven words, then the story of King Eze’s song, twice. Before the last line ask: “What do the people think he is doing?” (Dancing.)',
        'Back or bag? Wait for the end. Read King Eze’s song twice.',
      ],
      A2: [
        'Build cat with F1 in the offline corner, then let the cat run away: take off the c and ask: “What is left?” (at) Put p, s or n in its place and read: pat, sat, nat. Real words get a clap, nonsense gets a giggle. When nobody is sure, ask: “Can you do it, or see it?”',
        'Offline: build cat, change the first cap. Real word or nonsense?',
      ],
      A3: [
        'Start at the Advanced table. Read “Obi ate the cake” three times: with a full stop, a question mark and an exclamation mark, and let them point to the right one. Halfway through, go to the Intermediate table; each child reads you one sentence and draws the arc from the magic e. When they read “bik” for bike, point to the e and wait.',
        'First Advanced: . ? ! with your voice. Halfway: Intermediate, magic e.',
      ],
      B2: 'Wait for the end of the word, then point.',
      B1: 'Change the first cap. Is it a real word?',
      INT: 'Draw the arc from the magic e and read.',
      ADV: 'Read with a voice for each mark.',
    },
    P5: {
      A1: [
        'Check your phone for names. Take each child listed for a short reading check to a quiet corner, two or three minutes, and say only what your phone tells you to say. If there are no names, sit down with two buddies and ask them to show you the cat in “Obi’s Cap”.',
        'Names on your phone: quiet corner. No names: hear “Obi’s Cap”.',
      ],
      A2: [
        'Use the other corner for the names on your own phone. Seat the child with the back to the room, so that the others are out of sight. If there are no names, listen to “Eze’s Long Wig” and ask how many eggs there are.',
        'Other corner: your names. No names: hear “Eze’s Long Wig”.',
      ],
      A3: [
        'Walk round with your hands behind your back, so that they do the pointing. When a word stops a reader, ask the buddy: “What is its first sound?” Call the swap halfway through and praise one pair for waiting.',
        'Ask the buddy for the first sound. Call the swap.',
      ],
      ALL: 'One reads, one points. Help with the first sound only.',
    },
    P6: {
      A1: [
        'Show a word and count to three while they blend it in a whisper. Then call “Real or alien?” Thumbs up for a real word, thumbs down for an alien; then press “Show”. Aliens such as nep and zeg mean nothing at all; read them just as well. When the class is split, blend it together and ask: “Have you ever seen one?”',
        'Blend in a whisper. Real: thumbs up. Alien: thumbs down.',
      ],
      A2: [
        'Help the circle and square groups to touch each letter before they decide. Show your own thumb last, so that they do not copy you.',
        'Circle and square: touch each letter first. Vote last yourself.',
      ],
      A3: [
        'Ask the triangle and diamond groups to find the magic e before they vote. When they argue, let one side use the word in a sentence.',
        'Triangle and diamond: look for the magic e, then vote.',
      ],
      ALL: 'Blend it. Real: thumbs up. Alien: thumbs down!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen and say at each one: “The king folds, you fold.” At step 4 an adult cuts. Then read the take-home line together and tell the families: “Two short voice messages a week help you to practise at home. Listen to them with your child.” Ask who needs help to get them.',
        'Five steps on the screen. Tell families about the two voice messages a week.',
      ],
      A2: [
        'Bring {scissors}, and give “Obi’s Cap” to the circle group and “Eze’s Long Wig” to the square group. At step 4 cut each sheet to the dot. When a child cannot press hard enough, press with the side of a bottle cap.',
        'Hand out “Obi’s Cap” and “Eze’s Long Wig”. Cut to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names. Let those who are ready draw a crown on the cover for a younger child.',
        'Names on covers. Early finishers draw a crown for a friend.',
      ],
      ALL: 'Fold when the king folds.',
    },
  },
});
