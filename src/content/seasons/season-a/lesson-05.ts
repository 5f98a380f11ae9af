/*
 * Builds the fifth lesson of a season as one constant, made once when the module loads. The
 * station helpers run first and turn compact word strings into activities; their results sit in
 * one large literal that goes to seasonLesson with the prefix 'sa' and the red alert entry. B1 and
 * B2 get stations, game words and a small book each, while INT and ADV work from card #5A and
 * share one game list. The screens part scripts phases P1 to P7 for adults and children. It quotes
 * story, station words and book titles as plain text, so a change to one must be carried over by
 * hand.
 */
import {
  armTapWord,
  courseLessonTheme,
  picturePlaceholder,
} from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import {
  armTaps,
  dictation,
  sentences,
  sentencesWithButtons,
  soundButtons,
  soundPairs,
  wordChain,
} from '../station-tools.ts';
import { SEASON_A_RED_ALERTS } from './red-alerts.ts';

/**
 * The same entry is used twice: as the second argument of seasonLesson and in soundPairs for B2.
 * One constant keeps both on the same object, so an edit in red-alerts.ts reaches both. The prose
 * does not follow: P4 spells out “six or sick” itself, and the B2 chain ends on that very step,
 * s|i|x to s|i|ck, so another pair means rewriting those by hand. The key L05 must also agree with
 * the theme call and with the picture ids below, which repeat the lesson number as text.
 */
const RED_ALERT = SEASON_A_RED_ALERTS.L05;

/**
 * In word strings a space parts words and a bar parts sounds, so ch|i|ck is three sounds, not five
 * letters. Each chain step swaps one sound: b|o|x, f|o|x, f|i|x. The plain words after a
 * soundButtons list also stand in that list; in B2 the three plain and six listed words match the
 * “three words” and “six more words” of P4. Arm taps take sound ids, hence c_k in cup. The
 * completion counts pages from 1 and names the last word there, “hot”, where P2 tells the reader
 * to stop. Books have eight pages: title, warmup words, story, closing questions.
 */
export const LESSON_05 = seasonLesson('sa', RED_ALERT, {
  theme: courseLessonTheme('L05'),
  focus: {
    B1: 'Read words with g, o and u, such as dog, hot and cup, and the first short phrases.',
    B2: 'Read words with y, x and ch: yam, box, chick. The x says two quick sounds.',
    INT: 'Card #5A: ay, oy and ea on the family wall; ten tricky words.',
    ADV: 'Card #5A: adjectives in blue; dress up a plain sentence. Because, want, saw.',
  },
  story: {
    title: 'A Hot Bus to Aba',
    completion: { page: 1, word: 'hot' },
    pages: [
      {
        text: 'Ada and Grandma take the bus to Aba. Phew, it is so hot!',
        picture: picturePlaceholder(
          'ph-L05-story-1',
          'A girl and her grandmother sit in a full yellow bus under a burning sun.',
        ),
        glosses: igbo('bus'),
      },
      {
        text: 'A baby cries. A man sings to it, and a woman shakes her keys.',
        picture: picturePlaceholder(
          'ph-L05-story-2',
          'A baby cries in the bus while a man sings to it and a woman shakes a bunch of keys.',
        ),
        glosses: igbo('baby', 'keys'),
      },
      {
        text: 'The baby cries on. Then Ada waves her book like a fan.',
        picture: picturePlaceholder(
          'ph-L05-story-3',
          'The girl fans the baby with a thin open book; the baby looks up.',
        ),
        glosses: igbo('book', 'fan'),
      },
      {
        text: 'The baby smiles and sleeps. Now Ada must fan the whole bus!',
        picture: picturePlaceholder(
          'ph-L05-story-4',
          'The baby sleeps, and all the passengers lean towards the girl and her book.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Small help is big help',
    tiers: {
      LITERAL: { question: 'What does Ada use as a fan?', answer: 'Her book' },
      SEQUENCE: {
        question: 'What do the people try before Ada helps the baby?',
        listen_for:
          'First a man sings, then a woman shakes her keys. Ask: “And what happens at the very end?”',
      },
      INFERENCE: {
        question: 'Why does the baby stop crying?',
        listen_for:
          'It was hot, and the book made wind. Ask: “Why did the song and the keys not help?”',
      },
      MORAL: {
        question: 'Somebody near you is hot and tired. What small thing can you do?',
        listen_for:
          'Bring water, fan them, carry a bag, give up a seat. Ask: “Who has done that for you?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('d|o|g d|o|t g|o|t h|o|t h|u|t h|u|g'),
      soundButtons('d|o|g p|o|t c|u|p s|u|n h|o|t m|u|d r|u|n e|gg', 'dog', 'pot', 'cup', 'sun'),
      armTaps(
        armTapWord(
          'bus',
          ['b', 'u', 's'],
          picturePlaceholder('ph-L05-bus', 'A yellow bus with a bag on the roof.'),
        ),
        armTapWord(
          'cup',
          ['c_k', 'u', 'p'],
          picturePlaceholder('ph-L05-cup', 'A tin cup with a handle.'),
        ),
        armTapWord(
          'dog',
          ['d', 'o', 'g'],
          picturePlaceholder('ph-L05-dog', 'A brown dog that wags its tail.'),
        ),
        armTapWord(
          'sun',
          ['s', 'u', 'n'],
          picturePlaceholder('ph-L05-sun', 'A big hot sun over a road.'),
        ),
      ),
      sentencesWithButtons('a dog on top', 'a duck in a cup'),
      dictation('h|o|t m|u|g r|u|n t|o|p'),
    ],
    B2: [
      wordChain('b|o|x f|o|x f|i|x m|i|x s|i|x s|i|ck'),
      soundButtons('y|a|m b|o|x ch|i|ck s|i|x l|u|n|ch b|e|n|ch', 'yam', 'box', 'chick'),
      soundPairs(RED_ALERT),
      sentences(
        'Chika has six yam chips in a box.',
        'A chick hops up on a bench.',
        'Peck, peck, peck! Chika looks.',
        'Chick has six chips. Chika has a box!',
      ),
    ],
    INT: {
      card_id: '#5A',
      steps: ['Build the family wall: ay, oy, ea. Then read the ten tricky words to each other.'],
    },
    ADV: {
      card_id: '#5A',
      steps: ['Colour the adjectives blue. Then dress up a plain sentence.'],
    },
  },
  game: {
    B1: ['dog', 'nut', 'cup', 'sun', 'pot', 'hot', 'mud', 'run'],
    B2: ['box', 'six', 'yam', 'chin', 'chop', 'lunch'],
    INT_ADV: ['day', 'play', 'boy', 'toy', 'tea', 'read', 'clean', 'enjoy'],
  },
  books: {
    B1: {
      title: 'Dog Dug and Dug',
      warmup: ['dog', 'dug', 'mud', 'hot'],
      pages: [
        'Dog Dug and Dug',
        'dog · dug · mud · hot',
        'Hot, hot sun! Dog dug and dug.',
        'Mud! Pig got in. Duck got in. A man got in!',
        'Dog did not get in.',
        '“Up, Dog! Up, up, up!”',
        'Dog got on top and had a nap on a man!',
        'Did Dog dig? Did Dog nap in mud?',
      ],
    },
    B2: {
      title: 'Six in a Box',
      warmup: ['box', 'six', 'chick', 'yes'],
      pages: [
        'Six in a Box',
        'box · six · chick · yes',
        'Chidi has a box on his lap.',
        '“Cheep!” A man checks his yams. “Cheep!”',
        'Pop! Six chicks jump up. “Chicks!” yells a man.',
        'Chidi sings a soft song. Six chicks sleep.',
        'A man sleeps as well. Six chicks sit in his hat!',
        'Is a fox in Chidi’s box? Did a man sleep?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Drive the class through the sound cards: brake at each one, say its sound with the action, and let everybody copy you. Say “Hands on the wheel, brrrm… stop!” and show the next card. When x comes out slowly, cross your arms and say it fast: “ks, box”. Finger on the lips: the bus is parked, and the class is quiet.',
        'Drive and brake at each card: sound, action, everybody copies.',
      ],
      A2: [
        'Ride at the back with the youngest and do each action so big that they can copy it. When a child is lost, pick a friend who has it and copy that friend together.',
        'Ride at the back with the youngest. Do each action big.',
      ],
      A3: [
        'Put a bag of bottle caps on each mat and seat late children beside a friend who knows the sounds. Whisper to them: “You are just in time. The next stop is yours!”',
        'Bottle caps on the mats. Late children sit beside a friend.',
      ],
      ALL: 'Drive, brake, say the sound and do its action.',
    },
    P2: {
      A1: [
        'Read “A Hot Bus to Aba” one page at a time, stop before the end of page 1 so that the children can say “hot”, and after page 3 hold up {a plate}, {a hat} and {a shoe}: what else could Ada use as a fan? Let them laugh and choose. Fan yourself while you read. Tap “fan” or “keys” to show the Igbo.',
        'Read slowly. Page 1: they say “hot”. Ask: “What else can be a fan?”',
      ],
      A2: [
        'Sit with the youngest and let them cry “Waa!” softly each time the baby cries. Point to the baby, the keys and the book. When they get too loud, rock the baby to sleep together.',
        'The youngest cry “Waa!” softly with the baby. Point to keys and book.',
      ],
      A3: [
        'Ask the older readers to find two things that people try before Ada helps. Whisper it, and let them show one finger for the song and a second for the keys.',
        'Older readers: which two things do people try before Ada?',
      ],
      ALL: 'Listen. Fan your friend when the bus gets hot.',
    },
    P3: {
      A1: [
        'Teach F1 g, o and u with the sound pages, where they blend, tap and build six words from gap to mug, and then read the two funny phrases together. Feel your throat for g, make a round mouth for o, drop your shoulders for u. At “a duck in a cup” ask: “Who wants to drink?” When dog turns into “dogu”, chop the air with your hand on the g.',
        'New g, o, u: blend, tap, build. Read the two funny phrases.',
      ],
      A2: [
        'Build the chain box, fox, fix, mix, six, sick with F2 in the offline corner and change only one bottle cap each time. Say “I have a box. I want a fox. Which cap must go?” Cross your arms for the x cap: one cap, two quick sounds. When somebody is stuck, say both words slowly and touch the caps.',
        'Offline: box, fox, fix, mix, six, sick. Change one cap each time.',
      ],
      A3: [
        'Sort the words of card #5A into ay, oy and ea with the Intermediate table; halfway through, dress up plain sentences with the Advanced table. Ask: “Where does play live?” At the Advanced table say: “The bus stopped. Which bus? Dress it up!” When a sentence stays plain, ask for its colour, its size or its noise.',
        'Intermediate: families ay, oy, ea. Halfway: Advanced, dress up a sentence.',
      ],
      B1: 'Blend the word. Then tap it down your arm.',
      B2: 'Change one bottle cap and read the new word.',
      INT: 'Find the family of each word: ay, oy or ea.',
      ADV: 'Colour the adjectives blue and do their action.',
    },
    P4: {
      A1: [
        'Teach F2 y, x and ch after the quick cards, then follow the screen from the chain to the story of Chika’s chips. Punch the air for y, cross your arms for x, chop okra for ch, and show the cap each time. Build three words and read six more words. Play six or sick; when “six” turns into “sikis”, say k and s as fast as one clap. Read about the chips with and without the buttons. Before the last line stop and ask: “Who has the chips now?” (The chick.)',
        'New y, x, ch. Six or sick? Read about Chika’s chips twice.',
      ],
      A2: [
        'Build hot, cup, mud and run with F1 in the offline corner, one bottle cap for each sound. Say the word, let them lay the caps, then run a finger under them and read. When a cap is missing, say the word again and stretch the sound that got lost.',
        'Offline: hot, cup, mud, run. One cap for each sound.',
      ],
      A3: [
        'Hear each pair at the Advanced table read its dressed-up sentence; halfway through, hear the ten tricky words at the Intermediate table. Say: “I can see that bus! Which word did it?” When a tricky word is hard, they read it, turn round once and read it again.',
        'Advanced: hear the sentences. Halfway: Intermediate, ten tricky words.',
      ],
      B2: 'Read about Chika. Then read it without buttons.',
      B1: 'Build the word with bottle caps, then read it.',
      INT: 'Read the ten tricky words to your partner. Check the back.',
      ADV: 'Read your sentence to A3. Can A3 see the picture?',
    },
    P5: {
      A1: [
        'Hear the children on your phone list one at a time in a quiet corner, or listen to two buddies when the list is empty. Say: “Show me what you can read today.” Two or three minutes are enough. Thank each child in the same way and say no result aloud.',
        'Phone list: one child at a time. Empty list: listen to two buddies.',
      ],
      A2: [
        'Take the second quiet corner with your own phone list, or sit with the youngest pair when nobody is listed. Do not help: after three seconds point to the next word.',
        'Second corner with your list. No list: sit with the youngest pair.',
      ],
      A3: [
        'Walk between the pairs that read “Dog Dug and Dug” and “Six in a Box”, and call the swap halfway through. Pause when a reader stops, then give only the first sound. Praise what you heard: “You read chick to the very end!”',
        'Walk, wait, give the first sound. Call the swap halfway through.',
      ],
      ALL: 'One reads, one points and says “Cheep!” Then swap.',
    },
    P6: {
      A1: [
        'Show a card, let each group whisper its word, and on “Spin!” let everybody turn round once and say it out loud. Start slowly and get faster, like a bus on a good road. When two groups mix up their words, hold up their shapes and spin again.',
        'Whisper your word. “Spin!” Turn once and say it out loud.',
      ],
      A2: [
        'Spin with the circle and square groups and whisper the first sound when their word is hard. Keep the youngest away from walls and benches.',
        'Circle and square: whisper the first sound, then spin with them.',
      ],
      A3: [
        'Spin with the triangle and diamond groups and ask for their word’s family: ay, oy or ea. When a group is always first, let it say the word in a whisper.',
        'Triangle and diamond: say the word and its family.',
      ],
      ALL: 'Whisper your word, spin once and say it!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and go on when every sheet is up in the air. Say: “Fold, press, and fan yourself with it!” When a fold is crooked, it is a bus on a bad road: open it and press again.',
        'Five steps on the screen: fold, press, sheets up.',
      ],
      A2: [
        'Bring {scissors}, give “Dog Dug and Dug” to the circle group and “Six in a Box” to the square group, and at step 4 cut each sheet to the dot. When a sheet is upside down, find page 1 together: it has the title.',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Help the older children fold now, and after class sit down for ten minutes with the other adults and the level list on your phones. Ask of each child: too easy, just right, too hard? Talk about children only when they and their families have gone.',
        'Help with folding. After class: ten minutes together, the level list.',
      ],
      ALL: 'Fold your book and fan yourself with it.',
    },
  },
});
