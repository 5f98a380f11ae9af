/*
 * Hands seasonLesson the content of a lesson about crossing water and wet roads, and exports the
 * result. The keys B1, B2, INT and ADV stand for the same learner groups in focus, stations and
 * the group lines of screens; game joins the last two as INT_ADV, and books serves the first two.
 * Under screens, A1, A2 and A3 each get a pair of strings, the full instruction and then its short
 * form. P3 and P4 speak to the four groups separately, the other screens to ALL. Between those two
 * the work crosses over: A1 teaches F1 and then F2, while A2 takes the other group offline.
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
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * Kept in a const so that seasonLesson and soundPairs cannot end up with different keys when one
 * of them is edited. soundPairs runs first, since arguments are evaluated before the call they
 * belong to; seasonLesson then gets the entry itself and, inside the literal, what soundPairs made
 * from it. The pairs stand between the chain and the sound buttons in the B2 list, and the P4 text
 * for A1 keeps that order: chain, pairs, nine words, van sentences. That text spells out pool or
 * pull, soon or sun, band or ban, so read it again whenever the entry changes.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L04;

/**
 * P6 rests on the make-up of the game lists: six words each, three to stand and three to squat.
 * Circle stands for mat, man and map, and squats for hat, red and dip. Square stands for moon,
 * pool and boot, but not for the short oo of wood, foot and brook. Hope, tube and rode stand; hop,
 * tub and rod squat. A swapped word can upset this balance and the examples given to A2 and A3.
 * The storyboard grows over three screens, so their order matters: boxes 1 and 2 begin in P3, 1 to
 * 4 are finished in P4, 5 to 8 in P7.
 */
export const LESSON_04 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'The Wood Bridge', ig: 'Akwa Mmiri Osisi' },
  focus: {
    B1: 'Add h, r, m and d, and read the first short lines: Ram is damp.',
    B2: 'Read words with v and with the long and the short oo: van, pool, wood.',
    INT: 'Card #B04: magic e in rope and tube; here, there, they, go, no.',
    ADV: 'Card #B04: verbs in red, acted out; plan a rainy-season story on the storyboard.',
  },
  story: {
    title: 'Slowly, Slowly',
    completion: { page: 2, word: 'bridge' },
    pages: [
      {
        text: 'Rain fills the brook, and Ngozi must take little Obi home.',
        picture: picturePlaceholder(
          'ph-sb04-brook',
          'A girl and a small boy stand hand in hand in the rain and look at a full brook.',
        ),
        glosses: igbo('brook'),
      },
      {
        text: 'They hold the rail and step slowly, slowly over the wet bridge.',
        picture: picturePlaceholder(
          'ph-sb04-bridge',
          'The two children hold the rail and step carefully over a bridge of wooden planks.',
        ),
        glosses: igbo('bridge'),
      },
      {
        text: 'On the road a van comes to a big puddle. Will it splash them?',
        picture: picturePlaceholder(
          'ph-sb04-van',
          'A van drives towards a big puddle; at the roadside the girl pulls the boy behind her.',
        ),
      },
      {
        text: 'No! The driver sees them and goes slowly, slowly. The children wave.',
        picture: picturePlaceholder(
          'ph-sb04-wave',
          'The van creeps through the puddle; its driver and the two children wave to each other.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Care on wet roads',
    tiers: {
      LITERAL: {
        question: 'What do the children hold on the bridge?',
        answer: 'They hold the rail',
        igbo_hint: igbo('bridge'),
      },
      SEQUENCE: {
        question: 'What happens after the children cross the brook?',
        listen_for:
          'A van comes to a puddle, the driver sees them and slows down, and they wave. Ask: “What came before the van?”',
        igbo_hint: igbo('brook'),
      },
      INFERENCE: {
        question: 'Why do the children wave to the driver?',
        listen_for:
          'They thank him, because he went slowly and did not splash them. Ask: “What would happen if he drove fast?”',
      },
      MORAL: {
        question: 'You walk home in the rain with a smaller child. How do you take care?',
        listen_for:
          'Hold hands, walk slowly, keep away from cars and fast water. Ask: “What if water covers the bridge?” (Do not cross.)',
      },
    },
  },
  stations: {
    B1: [
      wordChain('h|a|t h|a|d h|i|d d|i|d d|i|p r|i|p'),
      soundButtons('h|e|n r|a|m d|a|d m|a|t d|a|m|p d|r|i|p h|a|n|d'),
      dictation('r|e|d h|i|m m|a|p'),
      sentencesWithButtons('Hen steps.', 'Ram stamps.', 'Crack! Ram is damp!'),
    ],
    B2: [
      wordChain('w|oo|d g|oo|d h|oo|d h|oo|k l|oo|k'),
      soundPairs(RED_ALERT),
      soundButtons('v|a|n v|e|t v|e|s|t w|oo|d b|r|oo|k f|oo|t b|oo|t p|oo|l r|oo|f'),
      sentences(
        'A van zooms up a wet road.',
        'It hits a deep pool. Oops!',
        'Look! A cook has mud on his vest.',
        'And his pot has a frog in it!',
      ),
    ],
    INT: {
      card_id: '#B04',
      steps: [
        'Add the magic e with A3: rod, rode. Then tub, tube.',
        'Read the sentences to your partner and find every magic e.',
      ],
    },
    ADV: {
      card_id: '#B04',
      steps: [
        'Underline the verbs in red and act them. Then start your story plan.',
        'Draw boxes 1 to 4 of your story plan and tell them to A3.',
      ],
    },
  },
  game: {
    B1: ['mat', 'hat', 'man', 'red', 'map', 'dip'],
    B2: ['moon', 'wood', 'pool', 'foot', 'boot', 'brook'],
    INT_ADV: ['hop', 'hope', 'tub', 'tube', 'rod', 'rode'],
  },
  books: {
    // Dad holds the mat over the animals as a roof, and stands in the rain himself.
    B1: {
      title: 'Dad’s Tent',
      warmup: ['net', 'pack', 'hen', 'drip'],
      pages: [
        'A mat is a tent',
        'ram · hen · mat · drip · damp',
        'Dad has a ram and a hen.',
        'Drip, drip! Hen is damp. Ram is damp.',
        'Dad has a mat. It is a tent!',
        'Hen is in it. Ram is in it.',
        'And Dad? Drip, drip, drip! Dad is damp.',
        'Is Hen in a tent? Is Dad in it?',
      ],
    },
    B2: {
      title: 'The Wet Vet',
      warmup: ['wet', 'swim', 'van', 'brook'],
      pages: [
        'A vet at a brook',
        'van · vet · wood · brook · boots',
        'A vet in a van stops at a brook.',
        'A wood plank! His van can not fit on it.',
        'Vet steps on it. It is wet. His boots slip!',
        'Oops! Vet sits in a cool pool.',
        'Duck looks at him. “Good! A vet for ducks!”',
        'Did his van slip? Did his boots get wet?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Give the silent signal and say: “Each card is one plank of our bridge.” Show a card and say its sound with the action; the class copies you and takes one slow step on the spot. For the long oo follow the moon across the sky. When a sound wobbles, step back and say it again together.',
        'Each card is a plank: sound, action, one slow step.',
      ],
      A2: [
        'Stand with the youngest, say the sounds they know and do the actions for the others. When a child adds a small u, as in “su”, say the sound again, short, and step together.',
        'The youngest say the sounds they know and do all the actions.',
      ],
      A3: [
        'Lay out the bags of bottle caps, and put a storyboard sheet and a RED pencil for each child on the Advanced table. Seat late children and show them the card that is up.',
        'Caps on the mats. Storyboard sheets and RED pencils for Advanced.',
      ],
      ALL: 'Say the sound, do its action, take one step.',
    },
    P2: {
      A1: [
        'Read “Slowly, Slowly” one page at a time, and let the class say “slowly, slowly” with you each time. On page 2 stop before the last word: they say “bridge”. Tap “brook” to show the Igbo. After page 3 ask: “Will it splash them?” and let them vote. At the end say: “When water covers a bridge, we do not cross. We find an adult.” When nobody votes, ask it in Igbo.',
        'Page 2: they say “bridge”. Page 3: “Will it splash them?”',
      ],
      A2: [
        'Sit with the youngest and let them walk two fingers over their arm as over the bridge. Point to the rail, the puddle and the driver. On page 4 wave with them.',
        'Fingers walk over the arm. Point to rail, puddle, driver.',
      ],
      A3: [
        'Whisper to the older readers: “Roll your hands when you hear what somebody does.” They find hold, step, sees and wave. Those are verbs, as on the Advanced card.',
        'Older readers roll their hands at each verb: hold, step, wave.',
      ],
      ALL: 'Say “slowly, slowly” each time. Then wave to the driver.',
    },
    P3: {
      A1: [
        'Teach F1 h, r, m and d with the sound pages: hat and hit, rat and rip, mat and map, dip and pad. Breathe on your glasses for h, roll your hands for r, touch your lips for m, nod for d. They blend each word, tap it and build it. Last, say: “Hen and Ram are on a bridge”, and let them read the three lines. Ask: “Why is Ram damp?” (The bridge broke.) When damp turns into “dam”, shut your lips on the p and say it again.',
        'New h, r, m, d: blend, tap, build. Read about Ram.',
      ],
      A2: [
        'Lay {a stick} on the floor of the offline corner as a bridge, with a moon side and a book side. Say wood, pool, foot, boot, look and roof; F2 step to the side whose oo they hear, then build the word with one cap for oo. Pool, boot and roof are moon words. When they cannot agree, say it very slowly and let everybody choose again.',
        'Offline: moon side or book side? Wood, pool, foot, boot, look, roof.',
      ],
      A3: [
        'Ask the Book Circle to line up the children who wait for a check today, quietly, and to read to them while they wait. Start card #B04 at the Intermediate table: read “rod”, add the e and jump your finger back to the o, “rode”. Halfway through, go to the Advanced table, call “paddle!”, and let them act it; then they begin boxes 1 and 2 of the storyboard. When a verb is hard to find, ask: “What does somebody do here?”',
        'Book Circle: the waiting line. Intermediate: rod, rode. Halfway: Advanced, verbs.',
      ],
      B1: 'Blend the words. Then read about Hen and Ram.',
      B2: 'Moon or book? Step to that side and build the word.',
      INT: 'Add the magic e: rod, rode.',
      ADV: 'Act the verb and underline it in red.',
    },
    P4: {
      A1: [
        'Go through the quick cards, then show F2 the caps v and oo: the wheel of a van for v, the moon for long oo, a small book for short oo. Read the chain from wood to look, all book words, and build four review words. Say pool or pull, soon or sun, band or ban, and let them point. Blend the nine words and read about the van, the second time without buttons. Ask: “How did the frog get into the pot?” (The van splashed it out of the pool.) When an oo sounds wrong, say: “Try the other one.”',
        'New v and both oo. Pool or pull? Read about the van, then hide buttons.',
      ],
      A2: [
        'Build a bridge of caps with F1 in the offline corner: say hen, mat, dip and ram, and let them lay one plank for each sound. A finger walks over the planks, says each sound and then the word. When a plank is missing, the finger falls in: say the word again and stretch the lost sound.',
        'Offline: one plank for each sound of hen, mat, dip, ram.',
      ],
      A3: [
        'Start at the Advanced table and let each child finish boxes 1 to 4 of the storyboard. Ask: “Who is out in the rain, and what do they want?” Stick people are enough. When somebody has no idea, give them a goat at a broken bridge. Halfway through, go to the Intermediate table and hear one sentence from each child.',
        'First Advanced: storyboard boxes 1 to 4. Halfway: hear Intermediate read.',
      ],
      B2: 'Long oo or short oo? Then read about the van.',
      B1: 'Lay one plank for each sound and walk over.',
      INT: 'Read to your partner and count the magic e words.',
      ADV: 'Draw the first four boxes of your story.',
    },
    P5: {
      A1: [
        'Check the first half of the children on your phone list in the quiet corner, two or three minutes each. Do not help: after three seconds point to the next word. When nobody is listed, hear “Dad’s Tent” and ask: “Why is Dad damp?” (The animals have his mat.)',
        'Phone list in the quiet corner. No list: hear “Dad’s Tent”.',
      ],
      A2: [
        'Check the children on your own phone list in the other corner. Say no result aloud, and thank every child in the same way. When nobody is listed, read “The Wet Vet” with a pair; tell them first that a vet is a doctor for animals.',
        'Your list in the other corner. No list: “The Wet Vet”.',
      ],
      A3: [
        'Gather every child who missed a lesson in the last three weeks, for this is the catch-up week. Blend sat, tin, net and peck with those of F1, and rain, reed, corn and sing with those of F2. When a sound is new to a child, show its action first. Send them back to their buddies and call the swap halfway through.',
        'Catch-up words for all who missed a lesson. Call the swap.',
      ],
      ALL: 'One reads, one listens for the last sounds. Then swap.',
    },
    P6: {
      A1: [
        'Show a card and let each group read the word beside its shape in a whisper. On “Now!” they stand or squat. Circle stands when its word begins with m. Square stands for the long oo of moon. Triangle and diamond stand for a magic e. For every other word they squat. Let each group say its word aloud, then press “We read it”. When legs disagree, say the word slowly together.',
        'Stand for m (circle), long oo (square), magic e (others). Else squat.',
      ],
      A2: [
        'Play with the circle and square groups. Mat, man and map stand; so do moon, pool and boot. When they are not sure, ask: “Can you hum the first sound?” or “Is it a moon word?”',
        'Stand: mat, man, map, and moon, pool, boot.',
      ],
      A3: [
        'Play with the triangle and diamond groups: hope, tube and rode stand. Ask before the call: “Does the vowel say its name?”',
        'Triangle and diamond: does the vowel say its name?',
      ],
      ALL: 'Read your word. Stand or squat?',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen and say at each one: “Slowly, slowly.” After the first fold stand your sheet on the table like a roof. At step 4 an adult cuts. Read the take-home line together.',
        'Five steps on the screen: slowly, slowly. Adults cut.',
      ],
      A2: [
        'Bring {scissors}, and give “Dad’s Tent” to the circle group and “The Wet Vet” to the square group. At step 4 cut each sheet to the dot. When a corner runs away, hold it down with a bottle cap.',
        'Hand out “Dad’s Tent” and “The Wet Vet”. Cut to the dot.',
      ],
      A3: [
        'Let the Advanced children finish the last four boxes of their storyboards. Ask each: “What goes wrong in box 5, and who mends it?” Check that every sheet has a name, and keep them all in one dry bag.',
        'Advanced finish boxes 5 to 8. Keep the sheets in one bag.',
      ],
      ALL: 'Fold slowly, slowly. Then write your name.',
    },
  },
});
