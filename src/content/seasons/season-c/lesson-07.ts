/*
 * Builds one lesson as a single constant when the module loads; there is no logic beyond the calls
 * to imported helpers. Station helpers turn compact word strings into exercises, picture and gloss
 * helpers fill the story, and `seasonLesson` receives the whole object together with the season
 * key and the alert entry. The parts lean on each other through plain text: the adult prompts
 * under `screens` quote the story, the station words, the game words and the book titles. Changing
 * a word in one place therefore usually means changing the prompts that mention it.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { ARM_TAP_WORDS } from '../arm-tap-words.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STATION_STEPS } from '../shared-texts.ts';
import {
  armTaps,
  dictation,
  sentences,
  sentencesWithButtons,
  soundButtons,
  soundPairs,
  trickyWords,
  wordChain,
} from '../station-tools.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * Looked up once because the same entry is needed twice: as the second argument of `seasonLesson`
 * and inside the B2 station, where `soundPairs` takes it. Sharing one constant keeps the lesson
 * and its sound-pair exercise on the same entry; if only one use switched to another key, the two
 * would drift apart. The line has to stay above the lesson, since the object below is evaluated at
 * load time and reading a `const` before its declaration throws. When copying this module for
 * another lesson, change the key here along with the `STATION_STEPS` keys and the card ids.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L07;

/**
 * In word strings a space parts words and a bar parts sounds, so `qu|i|ck` is three sounds and
 * `sh|ou|t` keeps two-letter sounds whole. Chains change one sound per step: lit, lip, lap, cap,
 * cup, cut. Station order matches the prompts: P3 A1 walks through B1 and P4 A1 through B2, with
 * counts such as seven tricky words and ten more words. Page 1 must end in the completion word
 * `lamps`, because P2 A1 stops just before it. Each book has eight pages: title, word list, five
 * story pages, questions. Its titles also appear in P5, P7 and lesson 08's P5.
 */
export const LESSON_07 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'Oil Lamps & Joyful Voices', ig: 'Oriọna na Olu Ọṅụ' },
  focus: {
    B1: 'Review groups 1 to 3, meet the first seven tricky words and read whole sentences.',
    B2: 'Read words with qu, ou and oi: quick, shout, oil. He, she, me, we, be.',
    INT: 'Card #C07: igh and the two sounds of ow; little, down, what, when, why, where, who, which.',
    ADV: 'Card #C07: adverbs in orange: how did they sing? Would, right, two.',
  },
  story: {
    title: 'A Place in the Circle',
    completion: { page: 1, word: 'lamps' },
    pages: [
      {
        text: 'Night comes, and people walk to the square with their oil lamps.',
        picture: picturePlaceholder(
          'ph-sc07-lamps',
          'A woman and a girl walk through the dusk, each with a burning oil lamp.',
        ),
        glosses: igbo('oil lamps'),
      },
      {
        text: 'They sit in a tight circle. Chidi comes late and finds no place.',
        picture: picturePlaceholder(
          'ph-sc07-circle',
          'The woman and the girl sit close together by a ring of lamps; a boy stands alone behind their backs.',
        ),
      },
      {
        text: '“Shift, shift!” calls Ada. She gives him a place and some roasted yam.',
        picture: picturePlaceholder(
          'ph-sc07-yams',
          'The girl makes room for the boy and holds out a plate of roasted yams.',
        ),
      },
      {
        text: 'Now the circle is bigger, and so is the song. Chidi sings loudest!',
        picture: picturePlaceholder(
          'ph-sc07-song',
          'The boy sings with a wide open mouth between the girl and the woman, in the light of the lamps.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Room for everyone',
    tiers: {
      LITERAL: { question: 'What does Ada give Chidi to eat?', answer: 'Some roasted yam' },
      SEQUENCE: {
        question: 'What happens after the people come with their oil lamps?',
        listen_for:
          'They sit in a circle, Chidi finds no place, Ada makes room, and all sing. Ask: “What does Ada call?” (Shift, shift!)',
        igbo_hint: igbo('oil lamps'),
      },
      INFERENCE: {
        question: 'Why is the song bigger at the end?',
        listen_for:
          'One more voice is in it, and Chidi is so glad that he sings loudest. Ask: “How did he feel on page 2?”',
      },
      MORAL: {
        question: 'Somebody stands outside your game and only watches. What can you do?',
        listen_for:
          'Call them by name, make room, show how it goes, share. Ask: “Does the game get worse or better?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('l|i|t l|i|p l|a|p c|a|p c|u|p c|u|t'),
      trickyWords('I the he she me we be'),
      sentencesWithButtons(
        'Ada gets the big lamp.',
        'A fat bug lands on it.',
        'She puffs and puffs at it.',
        'The bug is still on. The lamp is off!',
      ),
      armTaps(ARM_TAP_WORDS.lamp, ARM_TAP_WORDS.bag, ARM_TAP_WORDS.fan, ARM_TAP_WORDS.pot),
      dictation('l|a|m|p f|a|n b|u|g d|r|u|m'),
    ],
    B2: [
      wordChain('b|oi|l c|oi|l c|oi|n j|oi|n j|oi|n|t'),
      soundButtons(
        'oi|l b|oi|l j|oi|n p|oi|n|t ou|t l|ou|d sh|ou|t m|ou|th qu|i|ck qu|ee|n',
        'oil',
      ),
      soundPairs(RED_ALERT),
      trickyWords('he she me we be'),
      sentences(
        'We sit on the ground and sing a loud song.',
        'A moth flaps round the oil lamp.',
        'It zooms at Ugo’s mouth. Quick, duck!',
        'Gulp! Ugo can not join in.',
      ),
    ],
    INT: { card_id: '#C07', steps: STATION_STEPS.L07.INT },
    ADV: { card_id: '#C07', steps: STATION_STEPS.L07.ADV },
  },
  game: {
    B1: ['I', 'the', 'he', 'she', 'me', 'we', 'be'],
    B2: ['oil', 'boil', 'join', 'point', 'loud', 'shout', 'quick', 'queen'],
    INT_ADV: ['little', 'down', 'what', 'when', 'why', 'where', 'who', 'which'],
  },
  books: {
    // The duck, the dog and the big cat are shadows on the wall. The real cat is very small.
    B1: {
      title: 'Fun at the Lamp',
      warmup: ['lamp', 'hand', 'duck', 'bell'],
      pages: [
        'Fun at the Lamp',
        'lamp · hand · duck · cat',
        'Ada sets the lamp on a mat.',
        'She lifts a hand. It is a duck!',
        'Obi lifts his hands. It is a dog!',
        'Up pops a big, big, BIG cat. “Help!”',
        'It is Ada’s pet. He sits at the lamp!',
        'Did Ada lift a hand? Is the cat big?',
      ],
    },
    B2: {
      title: 'Oil for the Lamp',
      warmup: ['lamp', 'moon', 'oil', 'shout'],
      pages: [
        'Oil for the Lamp',
        'oil · coin · quick · shout',
        'The lamp is out. It needs oil.',
        'Chidi gets a coin and runs off, quick, quick!',
        'He brings oil in a tin, but it drips on the ground.',
        '“Not a drop is left!” he shouts. “I quit!”',
        'Ada points up. The moon is out! “A free lamp!”',
        'Did Chidi spill the oil? Is the moon out?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Show the sound cards with their actions and then the word cards I, the, he and she, and let the class say each one and light a finger for it like a lamp. Give the silent signal first. Ten cards light both hands. When a word card gets sounded out, nod, say the whole word and let them say it after you.',
        'Each card lights one finger. Sounds first, then four words.',
      ],
      A2: [
        'Sit beside the youngest, say every sound with them, and let them listen and copy at the word cards. For qu set a crown on your head. At the end blow all the finger lamps out together.',
        'With the youngest: every sound. They copy the word cards.',
      ],
      A3: [
        'Lay out the bags of bottle caps, put ORANGE and RED pencils on the Advanced table, and write BOOM big on a sheet of paper for the game. Call “Shift, shift!” for late children.',
        'Caps on the mats. ORANGE and RED pencils. Write the BOOM card for the game.',
      ],
      ALL: 'Say the card and light one more finger.',
    },
    P2: {
      A1: [
        'Read “A Place in the Circle” one page at a time, stop before the end of page 1 so that the children can say “lamps”, and let them call “Shift, shift” with Ada. Tap “oil lamps” to show the Igbo. After page 2 ask: “What would you do?” At the end sing one line of a song that they all know. When nobody begins, hum it yourself.',
        'Page 1: they say “lamps”. Page 3: all call “Shift, shift!”',
      ],
      A2: [
        'Point to the lamps, the circle and the yam with the youngest, and let them really shift on page 3 to make a place for you. When somebody gets lost, whisper: “Who has no place?” (Chidi.)',
        'Point to lamps, circle, yam. They shift to make room for you.',
      ],
      A3: [
        'Ask the older readers in a whisper to find two words that rhyme, one on page 1 and one on page 2. They are night and tight, with igh as on the Intermediate card.',
        'Older readers find the rhyme: night, tight.',
      ],
      ALL: 'Shift, shift! Make room, then sing.',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from lit to cut with F1, blend each tricky word as far as it goes and point out its odd letter, read the four sentences about the lamp, tap lamp, bag, fan and pot down the arm, and build lamp, fan, bug and drum. Sh, th and w are new to F1: say them first, and let the children copy you. Lamp has four sounds: the last one goes on the fingers. Ask: “Why is the lamp off?” (Ada blew it out.) When a sentence falls apart, read it once in one breath and let them read it again.',
        'Chain. Seven tricky words. Read about the lamp. Tap four, build four.',
      ],
      A2: [
        'Seat F2 in a circle in the offline corner, say the sounds of the caps oi, ou and qu, and build oil, join, shout and quick, each child laying one cap and passing the turn on. Those three sounds have one cap each. When the l gets lost at the end of oil, keep your tongue up and wait.',
        'Offline, in a circle: build oil, join, shout, quick.',
      ],
      A3: [
        'Sort igh and the two sounds of ow on card #C07 with the Intermediate table; halfway through, find and act the adverbs with the Advanced table. At the Intermediate table say “crowd” and “glow”: the same letters, two sounds. When an ow word sounds wrong, say: “Try the other sound.” At the Advanced table hum a tune and ask: “How do I sing?” (Softly, sadly.)',
        'Intermediate: igh and both sounds of ow. Halfway: Advanced, “How?” in orange.',
      ],
      B1: 'Find the odd letter. Then read a whole sentence!',
      B2: 'Lay one cap and pass the turn on.',
      INT: 'Sort the words: cow or slow?',
      ADV: 'Ask “How?” and underline the answer in orange.',
    },
    P4: {
      A1: [
        'Work with F2 from the quick cards to the story of Ugo’s song, and teach qu, ou and oi before the chain. A queen’s crown for qu, a hot pot for ou, oily hands for oi. Build three words, read ten more words and play boil or boy; the l lasts as long as your tongue stays up. Look at the five tricky words. When a reader stops at one, just say it and go on. Read about Ugo with and without buttons and ask: “Why can he not join in?” (The moth flew into his mouth.)',
        'New qu, ou, oi. Boil or boy? He, she, me. Read about the moth.',
      ],
      A2: [
        'Write “Ada gets the big lamp” and “A fat bug lands on it” on {paper strips}, tear them into words, and let F1 put each sentence together again in the offline corner. Read aloud whatever they lay, also when it is wrong: “The big lamp gets Ada?” They will laugh and mend it. When they are stuck, ask: “Who does something here?”',
        'Offline: put the two lamp sentences together again and read them.',
      ],
      A3: [
        'Guess the adverbs that the Advanced pairs act; halfway through, let the Intermediate pairs ask you about a festival night with what, when, why, where, who and which. Answer every question that is read right. When a pair has no question, begin one: “Who lights the”, and let them end it.',
        'Advanced: guess their adverb. Halfway: Intermediate asks you questions.',
      ],
      B2: 'Boil or boy? Then read about Ugo’s song.',
      B1: 'Put the sentence together again and read it.',
      INT: 'Ask your partner a question with each w word.',
      ADV: 'Act it. Can they guess how?',
    },
    P5: {
      A1: [
        'Check the children on your phone list one after the other in the quiet corner, or hear “Fun at the Lamp” when the list is empty. Do not help: after three seconds point to the next word. Ask the readers of the book: “Why does the cat look so big?” (It is its shadow.)',
        'Phone list in the quiet corner. No list: hear “Fun at the Lamp”.',
      ],
      A2: [
        'Check the children on your own phone list in the second corner, or hear “Oil for the Lamp” when nobody is listed. Say no result aloud. Ask the readers of the book: “Which lamp needs no oil?” (The moon.)',
        'Your list in the second corner, or hear “Oil for the Lamp”.',
      ],
      A3: [
        'Walk between the pairs, say a tricky word when it stops a reader, let them blend all other words themselves, and call the swap halfway through. A child without a partner joins a pair: “Shift, shift!”',
        'Say tricky words, let them blend the others. Call the swap.',
      ],
      ALL: 'One reads, one points. Swap when we call.',
    },
    P6: {
      A1: [
        'Show the cards quickly, let each group read the word beside its shape, and now and then hold up {a card that says BOOM} instead: everybody freezes like a statue. Count softly to three, and all move again. When a word is missed, nobody is out: say it together and read it once more.',
        'Read your word. BOOM card? Freeze like a statue!',
      ],
      A2: [
        'Stand with the circle and square groups, and say a tricky word with them when they look at you. Freeze with them at the BOOM card.',
        'Circle and square: say the word with them. Freeze together!',
      ],
      A3: [
        'Read with the triangle and diamond groups, and see that they look at the whole word: what, why and who begin alike. When they guess, cover the first two letters and let them look at the rest.',
        'Triangle and diamond: look at the whole word, not its start.',
      ],
      ALL: 'Read your word. BOOM card? Freeze!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and let everybody lift the sheet like a lamp between the steps. Go on when every lamp is up. Read the take-home line together and add: “Keep your book far from a real flame.”',
        'Five steps on the screen. Sheets up like lamps between them.',
      ],
      A2: [
        'Bring {scissors}, give “Fun at the Lamp” to the circle group and “Oil for the Lamp” to the square group, and at step 4 cut each sheet to the dot. Give each of the youngest an Advanced helper.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Send the Advanced children to help the youngest fold, and fold with the Intermediate group yourself. Remind the helpers: “Show it on your own sheet. Their hands do the work.”',
        'Advanced help the youngest. “Show it, do not do it.”',
      ],
      ALL: 'Fold, press and lift your sheet like a lamp.',
      ADV: 'Help a younger child fold. Show it on your own sheet.',
    },
  },
});
