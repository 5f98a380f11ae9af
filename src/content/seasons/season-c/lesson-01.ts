/*
 * Builds the opening lesson of Season C from one set of words that returns in every part: a story,
 * questions, station work, a sorting game, two little books and the scripts for the adults. The B1
 * track works with s, a and t, and B2 with ai, j and oa. In P3 the B1 children blend with the
 * sound pages while B2 drums words offline, and in P4 the two swap. The scripts quote words,
 * titles and answers from the other parts, so an edit in one place usually needs a matching edit
 * in the scripts.
 */
import { armTapWord, picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { FIRST_ARM_TAPS } from '../shared-texts.ts';
import { armTaps, dictation, sentences, soundButtons, soundPairs } from '../station-tools.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * Taken out once because it is used twice: it goes to seasonLesson as the lesson's alert and to
 * soundPairs for the B2 station, so both work from the same entry.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L01;

/**
 * In soundButtons and dictation a space parts words and a bar parts sounds: "t|ai|l" is three
 * sounds from four letters, matching the three beats and caps of the P3 script. Keep these in
 * step: P4 announces eight words, the number in the B2 list; P2 stops before the last word of page
 * 1, which must remain the completion word "drums"; each glossed word occurs in its page's text.
 * In the B2 and INT_ADV game lists, the first word of each couple has the sound to stand up for,
 * as in tail/tap and stop/top.
 */
export const LESSON_01 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'Harvest Drums Call!', ig: 'Igba Owuwe Ihe Ubi' },
  focus: {
    B1: 'Hear and say s, a and t with nothing added; blend at and sat.',
    B2: 'Read words with ai, j and oa: tail, jump, goat.',
    INT: 'Card #C01: glue st and sp with nothing between, then read Obi Steps Out.',
    ADV: 'Check-in reading: use the four parts of the reading bookmark on a folk tale.',
  },
  story: {
    title: 'The Drums Say Come',
    completion: { page: 1, word: 'drums' },
    pages: [
      {
        text: 'Boom, boom! “Come to the yam festival!” call the big drums.',
        picture: picturePlaceholder(
          'ph-sc01-drums',
          'Two drummers beat big drums in a village square with flags.',
        ),
        glosses: igbo('yam', 'drums'),
      },
      {
        text: 'Ada and her friends spread a mat for the reading club.',
        picture: picturePlaceholder(
          'ph-sc01-mat',
          'A girl and a boy spread a big mat under a tree; a drum stands beside it.',
        ),
        glosses: igbo('friends', 'mat'),
      },
      {
        text: 'Ugo is new and shy. Ada takes his hand: “Welcome! Sit with us.”',
        picture: picturePlaceholder(
          'ph-sc01-welcome',
          'The girl takes a shy boy by the hand and points to the mat.',
        ),
        glosses: igbo('hand'),
      },
      {
        text: 'Ugo claps a beat from his own village. Soon everybody claps it too!',
        picture: picturePlaceholder(
          'ph-sc01-clap',
          'The new boy claps proudly on the mat, and two children clap with him.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Proud of our own ways',
    tiers: {
      LITERAL: {
        question: 'What do the drums call the people to?',
        answer: 'The yam festival',
        igbo_hint: igbo('drums'),
      },
      SEQUENCE: {
        question: 'What happens after the children spread the mat?',
        listen_for:
          'Ugo comes, Ada welcomes him, he claps his beat, and all join in. Ask: “What was the very first sound?” (The drums)',
        igbo_hint: igbo('mat'),
      },
      INFERENCE: {
        question: 'How does Ugo feel at the end? How do you know?',
        listen_for:
          'He is glad and no longer shy: he shows his own beat, and the others like it. Ask: “What changed it?” (Ada’s welcome)',
      },
      MORAL: {
        question: 'What song, dance or food of your home would you like to show us?',
        listen_for:
          'Anything from the child’s own family or town; all are welcome. Ask: “Who taught it to you?”',
      },
    },
  },
  stations: {
    B1: [
      armTaps(
        ...FIRST_ARM_TAPS,
        armTapWord(
          'yam',
          ['y', 'a', 'm'],
          picturePlaceholder(
            'ph-sc01-yam',
            'One long brown yam with rough skin and a cut white end.',
          ),
        ),
      ),
      soundButtons('a|t s|a|t'),
      dictation('a|t s|a|t'),
    ],
    B2: [
      soundPairs(RED_ALERT),
      soundButtons('r|ai|n t|ai|l p|ai|d j|u|m|p j|o|g g|oa|t r|oa|d l|oa|d'),
      sentences(
        'Dad has a big drum.',
        'Dad jumps and jigs on a road.',
        'Rain! Dad has not got a coat.',
        'His drum is his hat!',
      ),
    ],
    INT: {
      card_id: '#C01',
      steps: [
        'Read card #C01 with A3, then glue st and sp: step, spin.',
        'Read Obi Steps Out on card #C01. Answer, then check the back.',
      ],
    },
    ADV: {
      card_id: 'FOUR_SQUARE',
      steps: [
        'Read a folk tale, or tell one you know. Stop often: Predict, Question, Clarify.',
        'Close the tale. Summarize it for A3 in three sentences.',
      ],
    },
  },
  game: {
    B1: ['sat', 'at', 'tat', 'sat', 'at', 'tat'],
    B2: ['tail', 'tap', 'goat', 'got', 'main', 'man'],
    INT_ADV: ['stop', 'top', 'spot', 'pot', 'still', 'till'],
  },
  books: {
    // Each in turn sits at one drum, and tat is its sound. The Igwe drums until his cap flies off.
    B1: {
      title: 'At the Drum',
      warmup: ['at', 'sat'],
      pages: [
        'Igwe sat',
        'at · sat',
        'Ada sat. Tat!',
        'Obi sat. Tat, tat!',
        'Titi sat. Tat-a-tat!',
        'Igwe sat.',
        'Tat-a-tat-a-tat-a-TAT!',
        'Ada sat? Igwe sat?',
      ],
    },
    // Goat is seen only from page 6 on, with his back to the drum.
    B2: {
      title: 'Goat Can Drum',
      warmup: ['drum', 'nap', 'tail', 'goat'],
      pages: [
        'Obi and his drum',
        'rain · tail · goat · coat · jump',
        'Obi jogs up a road. Obi has a drum.',
        'Obi stops and naps on his coat.',
        'Tap, tap, tap! Is it rain?',
        'It is not rain. It is Goat’s tail!',
        'Goat drums, and Obi jumps and jigs.',
        'Is it rain? Can Goat drum?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal: clap slow, slow, quick-quick-quick, and wait until the room is still. Say: “Our drums call everybody, old friends and new. Welcome to your groups!” Name nobody. Show the sound cards, s, a and t first: say “My turn”, make the sound with its action, then “Your turn”. When “su” or “tu” comes back, say the sound again, short like one drum beat, and let the whole class copy you.',
        'Silent signal. Welcome all groups. Each card: sound, action, everyone copies.',
      ],
      A2: [
        'Bring the newest and smallest children to the front and clap the signal with them once more. Press your palms together for s, open your hands wide for a, tap one finger for t. When a child only watches, smile and do the action again.',
        'Newest children to the front. Show the signal and the actions.',
      ],
      A3: [
        'Put one bag of bottle caps on each mat. Bring {a book of folk tales for the Advanced table, if you have one}, and lay it there with the reading bookmarks. Greet each child who is new or changes group: “Nnọọ! We kept a place for you.” Seat the child beside a friend.',
        'Caps on the mats. Show children their new places, beside a friend.',
      ],
      ALL: 'Clap it back. Then say the sound and do its action.',
    },
    P2: {
      A1: [
        'Read “The Drums Say Come” one page at a time, your finger under the words. On page 1 stop before the last word and let the children say “drums”. Tap “yam” or “mat” to show the Igbo. After page 4 ask: “Who knows a beat from home?” Let two children clap one, and the class claps it back. When nobody dares, clap one from your own home.',
        'Page 1: they say “drums”. At the end: beats from home.',
      ],
      A2: [
        'Sit with the youngest and point to the drums, the mat and the new boy. Let them drum on their knees on page 1. When somebody gets lost, whisper: “Who is holding Ugo’s hand?” (Ada.)',
        'Point to drums, mat and Ugo. Drum on the knees.',
      ],
      A3: [
        'Sit with the older readers and whisper: “Find two words that tell you about Ugo when he comes.” They show two fingers when they have new and shy.',
        'Older readers find two words for Ugo: new, shy.',
      ],
      ALL: 'Drum on your knees. Then clap with Ugo.',
    },
    P3: {
      A1: [
        'Teach F1 s, a and t with the sound pages. Watch each story to its end, then hiss together for s, open your hands wide for a, tap one finger for t. At sun and sat ask: “Which sound do you hear first?” They blend as, at and sat, tap each word down the arm and build it with bottle caps. When they are stuck, begin the word, “sssaaa”, and let them finish. When a song has no music yet, read its words aloud while they do the action.',
        'Sound pages s, a, t. Blend, tap and build as, at, sat.',
      ],
      A2: [
        'Drum the words tail, jog and goat with F2 in the offline corner: one beat on the mat for each sound, then one bottle cap for each beat. Show the big caps ai and oa, say their sounds, and add: “Two letters, one beat.” When somebody lays four caps, drum the word again slowly: three beats.',
        'Offline: drum and build tail, jog, goat. Three beats, three caps.',
      ],
      A3: [
        'Ask the Book Circle to hand out the cards and to sit beside the new children. Read the steps of card #C01 with the Intermediate table and show newcomers the answers on its back. Say “st, step” in one go. Halfway through, go to the Advanced table and show the four parts of the bookmark. When a pair is stuck, ask: “What do you think happens next?”',
        'Intermediate: glue st, sp. Halfway: Advanced, the four-part bookmark.',
      ],
      B1: 'Read at and sat. Then tap them down your arm.',
      B2: 'Drum the sounds. Lay one cap for each beat.',
      INT: 'Read card #C01 with A3. Glue the first two sounds.',
      ADV: 'Read or tell a folk tale with your bookmark.',
    },
    P4: {
      A1: [
        'Hold up the caps ai, j and oa, and let F2 say each sound with its action: a big, slow wave, one jump, a rowing boat. Build three words. Say main or man, and they point to the word they heard; let the long one ring like a drum. Blend the eight words, then read about Dad’s drum. Press “Hide dots” and read it again. Ask: “Why is the drum on Dad’s head?” (It keeps the rain off.) When a child who is new to F2 stops, blend the word together and start the sentence again.',
        'New ai, j, oa. Main or man? Read about Dad’s drum twice.',
      ],
      A2: [
        'Lay the caps s, a and t far apart in the offline corner, and let F1 tap each like a small drum and say its sound. Push a and t together and tap faster, until they say “at”. Then bring the s: “sat”. When a child says the letter’s name, answer with its sound and tap it together.',
        'Offline: tap s, a, t like drums. Push them together: at, sat.',
      ],
      A3: [
        'Start at the Advanced table and say: “Close the tale. Tell it to me in three sentences.” When somebody does not know how, ask: “Who was it about? What went wrong? How did it end?” Halfway through, go to the Intermediate table, listen to Obi Steps Out and ask its five questions; the answers are on the back.',
        'First Advanced: three sentences. Halfway: hear Obi Steps Out.',
      ],
      B2: 'Point to the word you hear. Then read about Dad’s drum.',
      B1: 'Tap each cap. Push them together: sat!',
      INT: 'Read the story to your partner, then check the back.',
      ADV: 'Tell the whole tale in three sentences.',
    },
    P5: {
      A1: [
        'Start the buddies first: “One reads, one points. Swap when we call.” When every pair is reading, take the new children on your phone list to the quiet corner, one at a time, for a short check. Do not help: after three seconds point to the next word. Say no result aloud and thank every child in the same way.',
        'Buddies first. Then a short check with each new child on your list.',
      ],
      A2: [
        'Check the new children on your own phone list in the second quiet corner. Do not help, and say no result aloud. Afterwards help new buddies find their book: “At the Drum” for the circle group, “Goat Can Drum” for the square group.',
        'Check the other new children. Then help buddies find their book.',
      ],
      A3: [
        'Walk between the pairs and call the swap halfway through. Tell the readers of “At the Drum”: “Tat is one beat of the drum. Play it on your knee.” Say the names in the book for them. When a reader stops, count to three, then give the first sound.',
        'Walk, count to three, give the first sound. Call the swap.',
      ],
      ALL: 'One reads, one points. Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card: it has one word beside each shape. Say the circle word aloud yourself; that group stands up if it hears s. The square group reads its word and stands up for ai or oa. Triangle and diamond stand up for st or sp. Whoever stands does one dance step. Then press “We read it” and go to the next card. When a group is not sure, say its word slowly and let it choose again.',
        'Stand up for s (circle), ai or oa (square), st or sp (others).',
      ],
      A2: [
        'Sit with the circle and square groups and say their word again, slowly. Sat stands up; so do tail, goat and main. Stand up after them, so that they do not copy you.',
        'Circle: sat. Square: tail, goat, main. Stand up last.',
      ],
      A3: [
        'Help the triangle and diamond groups: stop, spot and still stand up; top, pot and till stay seated. When they guess, whisper: “Look at the first two letters.”',
        'Triangle and diamond: look at the first two letters.',
      ],
      ALL: 'Listen or read. Is your sound in it? Stand up!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with a sheet of your own, held up high. Beat the table twice before each step and say: “Fold, press, show me!” At step 4 the children wait, and an adult cuts. When all books are ready, read the take-home line together.',
        'Five steps on the screen: fold, press, show. Adults cut.',
      ],
      A2: [
        'Bring {scissors}, and give “At the Drum” to the circle group and “Goat Can Drum” to the square group. Fold beside the new children, and at step 4 cut each sheet to the dot. When a fold goes wrong, open the sheet and press the line again together.',
        'Hand out both books. Fold with the new children. Cut to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names on the covers. Say at the door: “Read your book to somebody tonight, and let them drum along.”',
        'Names on the covers. “Read it to somebody tonight.”',
      ],
      ALL: 'Fold, press, show. Then write your name.',
    },
  },
});
