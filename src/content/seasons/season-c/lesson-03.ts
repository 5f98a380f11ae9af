/*
 * Assembles the new-yam lesson of season C and exports what seasonLesson returns for it as
 * LESSON_03. The literal joins a story, questions in four tiers, station drills, a game, two books
 * and scripts for seven parts, P1 to P7. New sounds run through all of these: c, k, ck and e for
 * B1, z, w and ng for B2, and magic e for the older groups. The game sorts real words from
 * invented ones, so its word lists are tied to alien_words as well. The scripts quote words from
 * the other parts, which makes wording here a shared dependency.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { dictation, sentences, soundButtons, soundPairs, wordChain } from '../station-tools.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';

/**
 * One lookup serves two uses: seasonLesson receives the alert for the whole lesson, and soundPairs
 * receives it for the B2 listening drill. Pointing only one of them at another entry would make
 * the drill practise something other than the lesson’s alert. The pairs that A1 speaks in P4,
 * “rang or ran, back or bag”, are written out in the script, as is the rule to wait for the end of
 * the word before pointing, so neither changes along with the entry.
 */
const RED_ALERT = SEASON_C_RED_ALERTS.L03;

/**
 * Completion names page 2 because the second story page ends in “beats the gong.” Pages count from
 * one, and the P2 script has A1 whisper that page and stop before its last word, so gong must stay
 * at the very end. The glosses go with words printed on the same page: yams and sack on the first,
 * song on the third. The LITERAL and SEQUENCE questions ask for sack and song again and carry the
 * same Igbo words as hints, so a changed gloss needs its hint changed too.
 */
export const LESSON_03 = seasonLesson('sc', RED_ALERT, {
  theme: { en: 'Sacks of New Yams', ig: 'Akpa Ji Ọhụrụ' },
  focus: {
    B1: 'Add c, k, ck and e: cap, kit, sack, ten. Three spellings, one sound.',
    B2: 'Read words with z, w and ng: zip, wait, gong. Let ng ring.',
    INT: 'Card #C03: magic e in cake and bite; you, your, come, some, said.',
    ADV: 'Card #C03: pronouns in pink; end marks in an invitation, read with feeling.',
  },
  story: {
    title: 'Who Will Wake the Igwe?',
    completion: { page: 2, word: 'gong' },
    pages: [
      {
        text: 'The farmers bring new yams to the Igwe, sack after sack.',
        picture: picturePlaceholder(
          'ph-sc03-sacks',
          'A man and a woman carry big sacks of yams on their heads to a palace gate.',
        ),
        glosses: igbo('yams', 'sack'),
      },
      {
        text: 'But the old Igwe is asleep! Softly, softly, Chidi beats the gong.',
        picture: picturePlaceholder(
          'ph-sc03-gong',
          'A boy on tiptoe taps an iron gong beside the Igwe, who sleeps on his stool.',
        ),
      },
      {
        text: 'The Igwe wakes up. The farmers greet him with a song.',
        picture: picturePlaceholder(
          'ph-sc03-igwe',
          'The Igwe in his red cap smiles and lifts his fan; two farmers bow and sing.',
        ),
        glosses: igbo('song'),
      },
      {
        text: '“You did the work,” he says, “so you eat the cake first!”',
        picture: picturePlaceholder(
          'ph-sc03-cake',
          'The Igwe hands the first slice of a big cake to the woman; the boy holds out his plate.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Respect and thanks',
    tiers: {
      LITERAL: { question: 'What is in each sack?', answer: 'New yams', igbo_hint: igbo('sack') },
      SEQUENCE: {
        question: 'What happens before the farmers sing their song?',
        listen_for:
          'They bring the yams, the Igwe is asleep, Chidi beats the gong, and he wakes. Ask: “And what comes after the song?”',
        igbo_hint: igbo('song'),
      },
      INFERENCE: {
        question: 'Why does Chidi beat the gong softly?',
        listen_for:
          'The Igwe is old and asleep, and Chidi does not want to frighten him. Ask: “How does the Igwe show respect too?”',
      },
      MORAL: {
        question: 'How do you show respect to an older person, and how can they show it to you?',
        listen_for:
          'We greet, listen and help; they listen too and say thank you. Ask: “How do you greet in your home?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('s|a|ck p|a|ck p|i|ck p|e|ck n|e|ck n|e|t'),
      soundButtons('s|a|ck p|a|ck p|i|ck n|e|ck t|e|n p|e|n c|a|p k|i|t t|e|n|t s|t|a|ck'),
      dictation('t|e|n t|i|n p|e|n p|i|n'),
    ],
    B2: [
      wordChain('k|i|ng s|i|ng s|o|ng g|o|ng l|o|ng'),
      soundPairs(RED_ALERT),
      soundButtons('k|i|ng s|o|ng g|o|ng b|r|i|ng w|ai|t w|e|n|t z|i|p b|u|zz'),
      sentences(
        'A king waits for his sacks.',
        'Ugo bangs a long gong. Bong!',
        'Buzz! It has a bee in it!',
        'Zip! Ugo and his king run.',
      ),
    ],
    INT: {
      card_id: '#C03',
      steps: [
        'Add the magic e on card #C03 with A3: cap, cape. What does the a say now?',
        'Read the sentences of card #C03 and find every magic e. Check the back.',
      ],
    },
    ADV: {
      card_id: '#C03',
      steps: [
        'Underline the pronouns of card #C03 in pink. Swap your hands for each one.',
        'Add the end marks on card #C03 and read the invitation to A3 with feeling.',
      ],
    },
  },
  game: {
    B1: ['sack', 'snet', 'ten', 'nisk', 'cap', 'tesp'],
    B2: ['king', 'zail', 'wait', 'woab', 'zip', 'heng'],
    INT_ADV: ['cake', 'blape', 'time', 'smide', 'gate', 'trabe'],
  },
  alien_words: ['snet', 'nisk', 'tesp', 'zail', 'woab', 'heng', 'blape', 'smide', 'trabe'],
  books: {
    B1: {
      title: 'Ten Sacks',
      warmup: ['pan', 'tip', 'sack', 'ten'],
      pages: [
        'Obi packs sacks',
        'sack · pack · ten · set · kick',
        'Obi packs a sack.',
        'Obi packs ten sacks.',
        'Obi sets ten sacks in a stack.',
        'An ant kicks a sack. Tap!',
        'It tips! Ten sacks spin past Obi!',
        'Can Obi pack a sack? Can an ant kick?',
      ],
    },
    // The king wakes at the small sound of the zip on Chidi’s bag.
    B2: {
      title: 'Wake Up, King!',
      warmup: ['corn', 'seed', 'gong', 'zip'],
      pages: [
        'King Eze sleeps',
        'king · gong · song · sweet · zip',
        'King Eze sleeps in his big bed.',
        'Chidi bangs a gong. King Eze sleeps on.',
        'Chidi sings a long song. King Eze sleeps on.',
        'Chidi sits and waits. A sweet is in his bag.',
        'Zip, zip! King Eze jumps up. “A sweet!”',
        'Did Chidi sing? Did a gong get King Eze up?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal and say: “Our sack is full of sounds for the Igwe.” Reach into a sack in the air, show the next card, and say its sound with the action; the class copies you. When ng turns into n, hum through your nose like a gong that rings on, and have them copy you.',
        'One card at a time: sound and action. Let ng ring on.',
      ],
      A2: [
        'Stay with the youngest, say the sounds they know and do the actions for the others. For ng pull the rope of a big bell. When a child is silent, do the action together and hum.',
        'With the youngest: the sounds they know. A bell rope for ng.',
      ],
      A3: [
        'Put the big ck cap into every F1 and F2 bag, lay the bags on the mats, and put PINK pencils on the Advanced table. Seat late children beside a friend.',
        'The ck cap into the bags. PINK pencils for Advanced.',
      ],
      ALL: 'Say the sound and do its action.',
    },
    P2: {
      A1: [
        'Read “Who Will Wake the Igwe?” one page at a time, and tap “sack” or “song” to show the Igbo. Read page 2 in a whisper, stop before the last word and let them say “gong”; it is the ogene. On page 3 let everybody greet: “Igwe!” At the end ask: “Why do the farmers eat first?” (They did the work.) When nobody knows, read page 4 again.',
        'Page 2: whisper, they say “gong”. “Why do the farmers eat first?”',
      ],
      A2: [
        'Sit with the youngest and point to the sacks, the gong and the cake. Let them carry a heavy sack on page 1 and sleep on page 2. When they snore too loudly, tap a bottle cap: the gong wakes them.',
        'Point to sacks, gong and cake. Carry, sleep, wake up.',
      ],
      A3: [
        'Whisper to the older readers: “Page 3 has the word him, and page 4 the word you. Who is meant?” (The Igwe; the farmers.) Those small words are pronouns, as on the Advanced card.',
        'Older readers: who is “him”, who is “you”?',
      ],
      ALL: 'Whisper, the Igwe is asleep! Then greet him.',
    },
    P3: {
      A1: [
        'Teach F1 the new sounds: knock on your palm for c, k and ck, all three; lift your eyebrows and point at the floor for e. The sound pages show c and k; the big ck cap is in their bags. They blend, tap and build cat and kit, then pen and net. When they mix up e and i, say the word again with its action: the floor for e, one finger up for i.',
        'New c, k, ck, e. Blend, tap and build cat, kit, pen, net.',
      ],
      A2: [
        'Bring {an empty tin} and {a spoon} to the offline corner as a gong. Build king with F2: three caps, k, i, ng. Say sing, song and gong, and let them change one cap each time; whoever reads the word may strike the tin. When somebody lays n and g apart, strike once and say: “One sound, one cap.”',
        'Offline: king, sing, song, gong. One cap for ng.',
      ],
      A3: [
        'Give out {the Book Circle’s chapter book} for the next chapter; after that its readers help F2. Start card #C03 at the Intermediate table: read “cap”, add the e and let the a say its name, “cape”. Halfway through, go to the Advanced table and ask: “Chidi has a gong. He beats it. Who is he? What is it?” When a pronoun hides, read the line again and swap your hands.',
        'Intermediate: cap, cape. Halfway: Advanced, pronouns.',
      ],
      B1: 'Knock for c and for k. Build cat and kit.',
      B2: 'Build king. Change one cap and strike the gong.',
      INT: 'Add the magic e and read the new word.',
      ADV: 'Underline the pronouns in pink and swap your hands.',
    },
    P4: {
      A1: [
        'Play the quick cards, then show F2 the caps z, w and ng: a mosquito, two wings, a bell. Read the chain from king to long and build three words. Say rang or ran, back or bag, and keep one finger up until the word has ended; then they point. Blend the eight words and read about Ugo’s gong, once with the buttons and once without. Ask: “Why do they run?” (A bee comes out of the gong.) When gong turns into “gongu”, let the ng ring in your nose, close your hand and stop.',
        'New z, w, ng. Rang or ran? Read about the gong twice.',
      ],
      A2: [
        'Pack words with F1 in the offline corner: say sack, ten, cap or neck, let them lay its three caps and read it, then drop the caps into the bag like yams. Tip the bag out for the next word. When they end sack with c or k, say: “Right sound! Here it needs the big cap, ck.”',
        'Offline: build sack, ten, cap, neck. Pack each into the bag.',
      ],
      A3: [
        'Start at the Advanced table. Read “The Igwe is here” three times, with a full stop, a question mark and an exclamation mark, and let them draw the mark in the air; then hear the invitation. Halfway through, go to the Intermediate table; each child reads you one sentence and shows its magic e words. When they read “bit” for bite, point to the e and wait.',
        'First Advanced: three marks, three voices. Halfway: Intermediate, magic e.',
      ],
      B2: 'Wait for the end of the word, then point.',
      B1: 'Build the word, read it and pack it.',
      INT: 'Read a sentence and show its magic e words.',
      ADV: 'Read the invitation with a voice for each mark.',
    },
    P5: {
      A1: [
        'Check the first half of this week’s phone list in a quiet corner. Say only what your phone tells you to say, and no result aloud. When your list is empty, hear “Ten Sacks” and ask: “Who knocks the sacks down?” (An ant.)',
        'First half of the phone list. No list: hear “Ten Sacks”.',
      ],
      A2: [
        'Check the second half of the list in the other corner. Do not help: after three seconds point to the next word. When your list is empty, hear “Wake Up, King!” and ask: “What wakes him?” (The zip of the bag with the sweet.)',
        'Second half of the list. No list: hear “Wake Up, King!”',
      ],
      A3: [
        'Give each child who is back after a missed lesson five minutes with last week’s words: pan, tip and nap for F1; corn, peel and tie for F2. Then remind the buddies: “Pause, prompt, praise.” Call the swap halfway through, and praise one buddy for waiting.',
        'Five minutes of catch-up words. Then pause, prompt, praise. Call the swap.',
      ],
      ALL: 'One reads, one points. Swap when we call.',
    },
    P6: {
      A1: [
        'Show a card and count to three while each group blends the word beside its shape in a whisper. Call “Real or alien?”: thumbs up for a real word, thumbs down for an alien. Then press “Show”. Sack and king are real; snet and zail mean nothing at all. When a group is split, blend its word aloud together and vote again.',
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
        'Follow the five steps on the screen, so softly that the Igwe sleeps on. At step 4 an adult cuts. Read the take-home line together and say: “Your families get two short voice notes each week. Listen to them together.” Ask who needs help to get them.',
        'Five steps, softly. Remind them of the two voice notes.',
      ],
      A2: [
        'Bring {scissors}, and give “Ten Sacks” to the circle group and “Wake Up, King!” to the square group. At step 4 cut each sheet to the dot. When a child cannot press hard enough, press with the side of a bottle cap.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold and write their names. Say at the door: “Greet the oldest person in your house, and ask if you may read to them.”',
        'Names on the covers. “Read to the oldest person at home.”',
      ],
      ALL: 'Fold softly. The Igwe is asleep!',
    },
  },
});
