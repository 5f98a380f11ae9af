/*
 * Holds the script of one lesson as a single literal and passes it to seasonLesson once, when the
 * module loads. The story, questions, stations, game words and little books are the material; the
 * screens then tell the adults and the children what to do with it. Those screen texts quote
 * titles, words, page numbers and answers as plain strings, so nothing ties them to the fields
 * they describe. Changing the name of a book, for example, also means changing P5 and P7, where
 * “Toad Sets Sail” is handed to its readers. Braces in the adults' texts enclose things to bring,
 * such as {scissors}.
 */
import { armTapWord, picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { FIRST_ARM_TAPS } from '../shared-texts.ts';
import { armTaps, dictation, sentences, soundButtons, soundPairs } from '../station-tools.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * One alert serves two places: seasonLesson receives it for the lesson as a whole, and soundPairs
 * receives it for the first B2 station, so the two cannot drift apart. The key has to match the
 * lesson; with L02 both places would get the alert of the next lesson. The P4 text for A1 names
 * “wait or wet” in its own words and does not follow when the alert changes. That text also goes
 * through the B2 stations in array order, first the pairs, then the six words, then Obi's coat, so
 * moving a station means rewriting it.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L01;

/**
 * Story pages count from one: completion names page 2, whose text ends in “pail”, and P2 has A1
 * stop before that word. In station strings a space parts words and a bar parts sounds, so r|ai|n
 * is three sounds, matching the three caps in P3. Each game list mixes words with the group's
 * sound and words without it: sat against at, rain against ran, stop against top. Besides names,
 * the B1 book pages use only at, sat and tat, since s, a and t are the sounds taught here. A1
 * leads B1 in P3 and B2 in P4, while A2 takes the other group.
 */
export const LESSON_01 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'First Drops of Rain', ig: 'Mmiri Ozuzo Mbụ' },
  focus: {
    B1: 'Hear and say s, a and t with nothing added; blend at and sat.',
    B2: 'Read words with ai, j and oa: pail, jug, toad.',
    INT: 'Card #B01: glue st and sp with nothing between, then read Rain on the Roof.',
    ADV: 'Check-in reading: use the four parts of the reading bookmark on a folk tale.',
  },
  story: {
    title: 'Who Is in the Pail?',
    completion: { page: 2, word: 'pail' },
    pages: [
      {
        text: 'The town is hot and dusty. Then Titi sees big, dark clouds.',
        picture: picturePlaceholder(
          'ph-sb01-clouds',
          'A girl in a dusty street points up at big, dark clouds over the zinc roofs.',
        ),
        glosses: igbo('clouds'),
      },
      {
        text: 'Plip, plop! Titi runs out and catches the first rain in a pail.',
        picture: picturePlaceholder(
          'ph-sb01-pail',
          'The girl holds a pail under the edge of a roof as the first drops fall.',
        ),
        glosses: igbo('rain'),
      },
      {
        text: 'The pail says, “Croak!” Titi looks in. A toad sits in her water!',
        picture: picturePlaceholder(
          'ph-sb01-toad',
          'The girl bends over the pail, and a small toad looks up at her from the water.',
        ),
        glosses: igbo('toad', 'water'),
      },
      {
        text: '“Welcome, rain! Welcome, toad!” says Titi, and she gets another pail.',
        picture: picturePlaceholder(
          'ph-sb01-welcome',
          'The girl dances in the rain with a second pail; the toad sits happily in the first.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Welcome what is new',
    tiers: {
      LITERAL: {
        question: 'What sits in the water in Titi’s pail?',
        answer: 'A small toad',
        igbo_hint: igbo('water'),
      },
      SEQUENCE: {
        question: 'What does Titi do when the rain begins to fall?',
        listen_for:
          'She runs out, catches the rain in a pail, hears a croak and looks in. Ask: “What does she do last?”',
        igbo_hint: igbo('rain'),
      },
      INFERENCE: {
        question: 'Why does Titi get another pail at the end?',
        listen_for:
          'She lets the toad keep the first one, and she still needs clean water. Ask: “How does she feel about the toad?”',
      },
      MORAL: {
        question: 'Somebody new comes to your group. How do you say welcome?',
        listen_for:
          'Greet them, ask the name, make room, show how a game goes. Ask: “Who did that for you when you were new?”',
      },
    },
  },
  stations: {
    B1: [
      armTaps(
        ...FIRST_ARM_TAPS,
        armTapWord(
          'wet',
          ['w', 'e', 't'],
          picturePlaceholder(
            'ph-sb01-wet',
            'A wet child with water dripping from the hair and the shirt.',
          ),
        ),
      ),
      soundButtons('a|t s|a|t'),
      dictation('a|t s|a|t'),
    ],
    B2: [
      soundPairs(RED_ALERT),
      soundButtons('r|ai|n p|ai|l j|u|g j|o|g t|oa|d c|oa|t'),
      sentences(
        'Rain drips on Obi.',
        'Obi jogs off and gets a big coat.',
        'Rain stops. It is hot!',
        'Obi is still damp in his big, hot coat.',
      ),
    ],
    INT: {
      card_id: '#B01',
      steps: [
        'Read the card with A3, then glue st and sp: storm, spot.',
        'Read Rain on the Roof to each other. Answer, then check the back.',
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
    B2: ['rain', 'ran', 'coat', 'cot', 'road', 'rod'],
    INT_ADV: ['stop', 'top', 'spin', 'pin', 'stick', 'tick'],
  },
  books: {
    // Tat is the sound of a raindrop. Obi sits in the yard until he is wet, then under Ada's roof.
    B1: {
      title: 'Tat, Tat, Rain',
      warmup: ['at', 'sat'],
      pages: [
        'Obi sat',
        'at · sat',
        'Obi sat.',
        'Tat!',
        'Tat, tat! Obi sat.',
        'Tat, tat, tat, tat!',
        'Obi sat at Ada’s.',
        'Obi sat? Obi sat at Ada’s?',
      ],
    },
    B2: {
      title: 'Toad Sets Sail',
      warmup: ['rain', 'pail', 'toad', 'jug'],
      pages: [
        'A toad in a pail',
        'rain · pail · toad · sail · jump',
        'Toad sits on a hot road.',
        'Rain! Toad jumps in a pail.',
        'It rains and rains. Toad’s pail floats!',
        'Toad sails past Goat. Goat jumps in.',
        'Glug! Goat is stuck. Toad sits on Goat.',
        'Can Toad sail? Can a goat sail in a pail?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal that the children know: clap slow, slow, quick-quick-quick, and wait until the room is still. Say: “Some of you sit in a new group today. Welcome, everybody!” Name nobody. Show the sound cards, s, a and t first: say “My turn”, make the sound with its action, then “Your turn”. When “su” or “tu” comes back, say the sound again, short like one drop, and let the whole class copy you.',
        'Silent signal. Welcome the new groups. Each card: sound, action, everyone copies.',
      ],
      A2: [
        'Bring the newest and smallest children to the front and show them the clap signal. Hiss like a tyre for s, open your hands wide for a, tap one finger for t. When a child only watches, smile and do the action again.',
        'Newest children to the front. Show the signal and the actions.',
      ],
      A3: [
        'Put one bag of bottle caps on each mat. Bring {a book of folk tales for the Advanced table, if you have one}, and lay it there with the reading bookmarks. Meet each child who changes group at the door and say: “Nnọọ! Come, this is your place now.” Seat the child beside a friend.',
        'Caps on the mats. Show children their new places, beside a friend.',
      ],
      ALL: 'Clap it back. Then say the sound and do its action.',
    },
    P2: {
      A1: [
        'Read “Who Is in the Pail?” one page at a time, your finger under the words. On page 2 stop before the last word and let the children say “pail”. Before you turn to page 3, croak behind your hand and ask: “Who is in the pail?” Take three guesses, in Igbo or English. Tap “toad” to show the Igbo. When nobody guesses, hop once and ask again.',
        'Page 2: they say “pail”. Croak, and take three guesses.',
      ],
      A2: [
        'Sit with the youngest and point to the clouds, the pail and the toad. On page 2 tap the first drops on their open hands. When somebody gets lost, whisper: “Where is Titi looking?”',
        'Point to clouds, pail and toad. Tap raindrops on their hands.',
      ],
      A3: [
        'Sit with the older readers and whisper: “Find two words that tell you how the town is before the rain.” They show two fingers when they have hot and dusty.',
        'Older readers find two words for the town: hot, dusty.',
      ],
      ALL: 'Listen and guess: who is in the pail?',
    },
    P3: {
      A1: [
        'Teach F1 s, a and t with the sound pages: the story first, then the action, then the words. At sun and sat ask: “Which sound do you hear first?” They blend as, at and sat, tap each word down the arm and build it with bottle caps, and you show it. Let a child who knows the game sit beside a new one. When they are stuck, begin the word, “sssaaa”, and let them finish. When a song has no music yet, read its words aloud while they do the action.',
        'Sound pages s, a, t. Blend, tap and build as, at, sat.',
      ],
      A2: [
        'Build rain, pail and toad with F2 in the offline corner, one bottle cap for each sound. Show the children who are new to F2 the big caps: “Two letters, one sound.” When somebody lays four caps, say the word slowly and count its three sounds on your fingers. Bring {small cards}, and start one for each new child: write the name and one word that the child built.',
        'Offline: rain, pail, toad. Start a name card for each new child.',
      ],
      A3: [
        'Give the Book Circle its jobs for the first day: one hands out the cards, one sits beside each new child, one collects the caps. Then read the steps of card #B01 with the Intermediate table and show the newcomers the answers on its back. Say “st, storm” in one go. Halfway through, go to the Advanced table and show the four parts of the bookmark. When a pair is stuck, ask: “What do you think happens next?”',
        'Book Circle jobs. Intermediate: glue st, sp. Halfway: Advanced, the bookmark.',
      ],
      B1: 'Read at and sat. Then tap them down your arm.',
      B2: 'Lay one bottle cap for each sound you hear.',
      INT: 'Read card #B01 with A3. Glue the first two sounds.',
      ADV: 'Read or tell a folk tale with your bookmark.',
    },
    P4: {
      A1: [
        'Show F2 the caps ai, j and oa, and do the actions together: a big, slow wave, one jump, a rowing boat. Build three words. Say one word of each pair, wait or wet, and let them point to the side they heard. Blend the six words, then read about Obi’s coat. Press “Hide dots” and read it once more. Ask: “The rain has stopped. Why is Obi damp?” (He sweats.) When a child who is new to F2 stops, blend the word together and start the sentence again.',
        'New ai, j, oa. Wait or wet? Read about Obi’s coat twice.',
      ],
      A2: [
        'Build at and sat with F1 in the offline corner. Say “at”; they lay two bottle caps. Say “Now sat” and let the s cap fall in front like a raindrop. Here too, start one of the {small cards} for each new child: the name and one word that the child built. When a new child does not know what to do, lay the first cap together.',
        'Offline: build at, drop s in front. Cards for the new children.',
      ],
      A3: [
        'Start at the Advanced table and say: “Close the tale. Tell it to me in three sentences.” When a newcomer does not know how, ask: “Who was it about? What went wrong? How did it end?” Halfway through, go to the Intermediate table, listen to Rain on the Roof and ask its five questions; the answers are on the back.',
        'First Advanced: three sentences. Halfway: hear Rain on the Roof.',
      ],
      B2: 'Point to the word you hear. Then read about Obi’s coat.',
      B1: 'Build at. Drop a cap in front: sat!',
      INT: 'Read the story to your partner, then check the back.',
      ADV: 'Tell the whole tale in three sentences.',
    },
    P5: {
      A1: [
        'Start the buddies first: “One reads, one points. Swap when we call.” When every pair is reading, take the new children on your phone list to the quiet corner, one at a time, for a check of 60 seconds. Do not help: after three seconds point to the next word. Say no result aloud and thank every child in the same way.',
        'Buddies first. Then 60 seconds with each new child on your list.',
      ],
      A2: [
        'Check the rest of the new children, those on your own phone list, in the second quiet corner. Do not help, and say no result aloud. Afterwards help new buddies find their book: “Tat, Tat, Rain” for the circle group, “Toad Sets Sail” for the square group.',
        'Check the other new children. Then help new buddies find their book.',
      ],
      A3: [
        'Walk between the pairs and call the swap halfway through. Tell the readers of “Tat, Tat, Rain”: “Tat is one drop of rain. Tap it on the mat.” When a reader stops, count to three, then give the first sound.',
        'Walk, count to three, give the first sound. Call the swap.',
      ],
      ALL: 'One reads, one points. Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card: it has one word beside each shape. Say the circle word aloud yourself; that group stands up if it hears s. The square group reads its word and stands up for a long ai or oa. Triangle and diamond stand up for st or sp. Everybody else stays seated. Then press “We read it” and go to the next card. When a group is not sure, say its word slowly and let it choose again.',
        'Stand up for s (circle), ai or oa (square), st or sp (others).',
      ],
      A2: [
        'Sit with the circle and square groups. Say their word again, slowly: sat has s; rain, coat and road are long. Stand up after them, so that they do not copy you.',
        'Circle: sat. Square: rain, coat, road. Stand up last.',
      ],
      A3: [
        'Help the triangle and diamond groups: stop, spin and stick stand up; top, pin and tick stay seated. When they guess, whisper: “Look at the first two letters.”',
        'Triangle and diamond: look at the first two letters.',
      ],
      ALL: 'Listen or read. Is your sound in it? Stand up!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with a sheet of your own, held up high. After each step say: “Press with your thumb. Show me!” At step 4 the children wait, and an adult cuts. When all books are ready, read the take-home line together.',
        'Five steps on the screen. Thumbs press, sheets up. Adults cut.',
      ],
      A2: [
        'Bring {scissors}, and give “Tat, Tat, Rain” to the circle group and “Toad Sets Sail” to the square group. Fold beside the new children, and at step 4 cut each sheet to the dot. When a fold goes wrong, open the sheet and press the line again together.',
        'Hand out both books. Fold with the new children. Cut to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names on the covers. Say at the door: “Keep your book dry, and read it to somebody tonight.”',
        'Names on the covers. “Keep it dry and read it tonight.”',
      ],
      ALL: 'Fold, press, show. Then write your name.',
    },
  },
});
