/*
 * Assembles a lesson in which one small vocabulary travels from the story into the stations, the
 * game, the books and the screens. Everything sits in one object literal that seasonLesson
 * receives at load time, and the helper calls inside it run first, since arguments are evaluated
 * before the call. B1 and B2 station steps are written out here, while the INT and ADV steps come
 * from STATION_STEPS, so their wording is edited in the shared texts. The screens P1 to P7 then
 * tell A1, A2 and A3 how to use this material, and give the children one-line texts by level or
 * under ALL.
 */
import { armTapWord, picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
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
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/**
 * Held in a constant because the lesson call and the B2 soundPairs station must receive the same
 * entry; with two separate lookups, one could be moved to another key and the other forgotten.
 * Only those two places follow a change to the entry. Spoken practice on the screens is typed out
 * as plain text, such as “cloud or loud” in P4 and its help for a child who says “kiloud”, so it
 * stays as it is when the entry changes and has to be compared by hand.
 */
const RED_ALERT = SEASON_B_RED_ALERTS.L07;

export const LESSON_07 = seasonLesson('sb', RED_ALERT, {
  theme: { en: 'Rain on the Yam Farm', ig: 'Mmiri Ozuzo n’ugbo Ji' },
  focus: {
    B1: 'Review groups 1 to 3, meet the first seven tricky words and read whole sentences.',
    B2: 'Read words with qu, ou and oi: quick, cloud, soil. He, she, me, we, be.',
    INT: 'Card #B07: igh and the two sounds of ow; little, down, what, when, why, where, who, which.',
    ADV: 'Card #B07: adverbs in orange: how did it rain? Would, right, two.',
  },
  story: {
    title: 'Rain on the Yam Farm',
    completion: { page: 3, word: 'water' },
    pages: [
      {
        text: 'The soil on the yam farm is dry. All the leaves hang down.',
        picture: picturePlaceholder(
          'ph-sb07-soil',
          'A girl kneels on dry, cracked soil beside a yam plant with hanging leaves.',
        ),
        glosses: igbo('soil', 'yam farm'),
      },
      {
        text: 'Chika looks up and sings to a cloud: “Come here, we are thirsty!”',
        picture: picturePlaceholder(
          'ph-sb07-cloud',
          'The girl sings with her arms stretched up to one big grey cloud over the farm.',
        ),
        glosses: igbo('cloud'),
      },
      {
        text: 'Rain falls! It soaks the farm and fills Mama’s big pot with water.',
        picture: picturePlaceholder(
          'ph-sb07-pot',
          'Rain pours into a big pot; the girl and her mother laugh, and the yam leaves stand up.',
        ),
        glosses: igbo('big pot'),
      },
      {
        text: 'Mama boils yam for everybody. “Thank you, cloud!” calls Chika.',
        picture: picturePlaceholder(
          'ph-sb07-meal',
          'The mother and the father eat yam; the girl waves to the cloud with her piece in her hand.',
        ),
      },
    ],
  },
  questions: {
    moral: 'Say thanks for rain',
    tiers: {
      LITERAL: {
        question: 'What fills Mama’s big pot?',
        answer: 'Rain water',
        igbo_hint: igbo('big pot'),
      },
      SEQUENCE: {
        question: 'What happens after Chika sings to the cloud?',
        listen_for:
          'Rain falls, it soaks the farm and fills the pot, and Mama boils yam. Ask: “How was the farm before?”',
        igbo_hint: igbo('cloud'),
      },
      INFERENCE: {
        question: 'Why does Chika thank the cloud while she eats yam?',
        listen_for:
          'Its rain saved the yam plants and filled the pot for cooking. Ask: “What if it had not come?”',
      },
      MORAL: {
        question: 'Rain makes us wet. Why do we still say thank you for it?',
        listen_for:
          'Crops grow, pots fill, the air gets cool. Ask: “What did you eat today that needed rain?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('t|u|b t|u|g b|u|g b|a|g b|a|t h|a|t'),
      trickyWords('I the he she me we be'),
      sentencesWithButtons(
        'A bug sits in the tub.',
        'Drip, drip! The tub fills up.',
        'He gets on a big stick.',
        '“Help, Ada! Pick me up fast!”',
      ),
      armTaps(
        armTapWord(
          'bug',
          ['b', 'u', 'g'],
          picturePlaceholder('ph-sb07-bug', 'One round bug with six legs and two feelers.'),
        ),
        armTapWord(
          'tub',
          ['t', 'u', 'b'],
          picturePlaceholder('ph-sb07-tub', 'A wide washing tub with two handles, full of water.'),
        ),
        armTapWord(
          'hut',
          ['h', 'u', 't'],
          picturePlaceholder('ph-sb07-hut', 'A small mud hut with a thatched roof.'),
        ),
        armTapWord(
          'log',
          ['l', 'o', 'g'],
          picturePlaceholder('ph-sb07-log', 'A thick log with rings at its cut end.'),
        ),
      ),
      dictation('m|u|d t|u|b l|o|g d|r|i|p'),
    ],
    B2: [
      wordChain('j|oi|n c|oi|n c|oi|l s|oi|l s|ai|l'),
      soundButtons(
        's|oi|l b|oi|l p|oi|n|t c|l|ou|d m|ou|th sh|ou|t qu|i|ck qu|a|ck qu|ee|n',
        'soil',
        'cloud',
        'mouth',
      ),
      soundPairs(RED_ALERT),
      trickyWords('he she me we be'),
      sentences(
        'A loud cloud booms. Rain hits the soil.',
        'We shout, “Quick! Get in that hut!”',
        'Duck sits out on the wet ground.',
        '“Quack! This rain is just for me!”',
      ),
    ],
    INT: { card_id: '#B07', steps: STATION_STEPS.L07.INT },
    ADV: { card_id: '#B07', steps: STATION_STEPS.L07.ADV },
  },
  game: {
    B1: ['I', 'the', 'he', 'she', 'me', 'we', 'be'],
    B2: ['soil', 'boil', 'point', 'cloud', 'mouth', 'shout', 'quick', 'quack'],
    INT_ADV: ['little', 'down', 'what', 'when', 'why', 'where', 'who', 'which'],
  },
  books: {
    B1: {
      title: 'The Big Drip',
      warmup: ['drip', 'hut', 'fill', 'tub'],
      pages: [
        'The Big Drip',
        'drip · hut · pot · tub',
        'Drip, drip! Ada’s hut has a drip.',
        'She gets a cup. It fills up.',
        'She gets a pot. It fills up.',
        'She gets the big tub. It fills up!',
        'Plop! Duck hops in. “A pond in a hut!”',
        'Did the pot fill up? Is Duck sad?',
      ],
    },
    B2: {
      title: 'Queen Hen',
      warmup: ['queen', 'proud', 'point', 'soil'],
      pages: [
        'Queen Hen',
        'queen · proud · cloud · soil',
        'Hen is proud. She thinks she is a queen.',
        'She points at a cloud. “Stop that rain! Quick!”',
        'The cloud is loud. It rains and rains.',
        'Wet soil sticks on Hen’s wings and feet.',
        'At last the sun peeps out. “See? I did that!”',
        'Is Hen a queen? Did she stop the rain?',
      ],
    },
  },
  screens: {
    P1: {
      A1: [
        'Show the sound cards with their actions and then the word cards I, the, he and she, and let the class grow a little taller with each card, like yam plants in the rain. Give the silent signal while everybody crouches. When a word card gets sounded out, nod, say the whole word and let them say it after you.',
        'Crouch. Each card: say it and grow. Sounds first, then four words.',
      ],
      A2: [
        'Grow beside the youngest, say every sound with them, and let them listen and copy at the word cards. For qu set a crown on your head. When a child shoots up too fast, start again as seeds.',
        'Grow with the youngest. They copy the word cards.',
      ],
      A3: [
        'Lay out the bags of bottle caps, put ORANGE and RED pencils on the Advanced table, and write BOOM big on a sheet of paper for the game. Seat late children where they see the cards.',
        'Caps on the mats. ORANGE and RED pencils. Write the BOOM card for the game.',
      ],
      ALL: 'Say the card and grow a little taller.',
    },
    P2: {
      A1: [
        'Read “Rain on the Yam Farm” one page at a time, let the class sing Chika’s line with you on page 2, and stop before the end of page 3 so that they can say “water”. Any tune will do. Tap “soil” or “cloud” to show the Igbo. At the end ask: “What would you say to the cloud?” When nobody speaks, begin: “Thank you for my…”',
        'Page 2: sing with Chika. Page 3: they say “water”.',
      ],
      A2: [
        'Let the youngest hang their arms like dry leaves on page 1 and lift them when the rain falls, and point to the soil, the cloud and the pot. When somebody gets lost, whisper: “Is the farm dry or wet now?”',
        'Arms hang, then lift in the rain. Point to soil, cloud, pot.',
      ],
      A3: [
        'Ask the older readers in a whisper to collect the words with oi and ou that they hear. They show a finger each for soil, cloud and boils.',
        'Older readers collect soil, cloud and boils.',
      ],
      ALL: 'Sing to the cloud with Chika.',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from tub to hat with F1, blend each tricky word as far as it goes and point out its odd letter, read the four sentences about the bug, tap bug, tub, hut and log down the arm, and build mud, tub, log and drip. Sh, th and w are new to F1: say them first, and let the children copy you. In he, me and be the e says ee. When a sentence falls apart, read it once in one breath and let them read it again.',
        'Chain. Seven tricky words. Read about the bug. Tap four, build four.',
      ],
      A2: [
        'Bring {a cup of soil} and {a cup of water} to the offline corner, and let F2 build soil, cloud, shout and quick with caps, each word earning the soil one drop. Ou, oi and qu have one cap each. When the l gets lost at the end of soil, keep your tongue up and wait.',
        'Offline: build soil, cloud, shout, quick. One drop for each word.',
      ],
      A3: [
        'Sort igh and the two sounds of ow on card #B07 with the Intermediate table; halfway through, find and act the adverbs with the Advanced table. At the Intermediate table say “town” and “flow”: the same letters, two sounds. When an ow word sounds wrong, say: “Try the other sound.” At the Advanced table drum on the table and ask: “How does it rain?” (Softly, loudly.)',
        'Intermediate: igh and both sounds of ow. Halfway: Advanced, “How?” in orange.',
      ],
      B1: 'Find the odd letter. Then read a whole sentence!',
      B2: 'Build the word and give the soil a drop.',
      INT: 'Sort the words: cow or slow?',
      ADV: 'Ask “How?” and underline the answer in orange.',
    },
    P4: {
      A1: [
        'Begin with the quick cards, teach F2 qu, ou and oi, and read your way from the chain to Duck in the rain. Set a crown on your head for qu, cry “ou!” at a hot pot, rub oil into your hands for oi. Build three words, read nine more words and play cloud or loud. When cloud turns into “kiloud”, say “cl” alone, twice, then the word. Look at the five tricky words: in each the e says ee. Read about Duck twice and ask: “Why does Duck stay outside?” (Ducks like water.)',
        'New qu, ou, oi. Cloud or loud? He, she, me. Read about Duck.',
      ],
      A2: [
        'Write “A bug sits in the tub” and “He gets on a big stick” on {paper strips}, tear them into words, and let F1 put each sentence together again in the offline corner. Read aloud whatever they lay, also when it is wrong: “The tub sits in a bug?” They will laugh and mend it. When they are stuck, ask: “Which word has the capital letter?”',
        'Offline: put the two bug sentences together again and read them.',
      ],
      A3: [
        'Guess the adverbs that the Advanced pairs act; halfway through, let the Intermediate pairs ask you about the farm with what, when, why, where, who and which. Answer every question that is read right. When a pair has no question, begin one: “Why is the soil”, and let them end it.',
        'Advanced: guess their adverb. Halfway: Intermediate asks you questions.',
      ],
      B2: 'Cloud or loud? Then read about Duck.',
      B1: 'Put the sentence together again and read it.',
      INT: 'Ask your partner a question with each w word.',
      ADV: 'Act it. Can they guess how?',
    },
    P5: {
      A1: [
        'Check the children on your phone list one after the other in the quiet corner, or hear “The Big Drip” when the list is empty. Do not help: after three seconds point to the next word. Say no result aloud.',
        'Phone list in the quiet corner. No list: hear “The Big Drip”.',
      ],
      A2: [
        'Check the children on your own phone list in the second corner, or hear “Queen Hen” when nobody is listed. Thank every child in the same way. Ask the readers of the book: “Did Hen stop the rain?” (No, it stopped by itself.)',
        'Your list in the second corner, or hear “Queen Hen”.',
      ],
      A3: [
        'Walk between the pairs, say a tricky word when it stops a reader, let them blend all other words themselves, and call the swap halfway through. Praise a buddy who waited.',
        'Say tricky words, let them blend the others. Call the swap.',
      ],
      ALL: 'One reads, one points. Swap when we call.',
    },
    P6: {
      A1: [
        'Show the cards quickly, let each group read the word beside its shape, and now and then hold up {a card that says BOOM} instead: everybody freezes like a statue. Boom like thunder when you show it. When a word is missed, nobody is out: say it together and read it once more.',
        'Read your word. BOOM card? Freeze like a statue!',
      ],
      A2: [
        'Stand with the circle and square groups, and say a tricky word with them when they look at you. Freeze with them at the BOOM card.',
        'Circle and square: say the word with them. Freeze together!',
      ],
      A3: [
        'Read with the triangle and diamond groups, and see that they look at the whole word: when, where and which begin alike. When they guess, cover the first two letters and let them look at the rest.',
        'Triangle and diamond: look at the whole word, not its start.',
      ],
      ALL: 'Read your word. BOOM card? Freeze!',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, and let everybody hold the sheet overhead like a cloud between the steps. Go on when the whole sky is full. Then read the take-home line together.',
        'Five steps on the screen. Sheets up like clouds between them.',
      ],
      A2: [
        'Bring {scissors}, give “The Big Drip” to the circle group and “Queen Hen” to the square group, and at step 4 cut each sheet to the dot. Give each of the youngest an Advanced helper.',
        'Hand out “The Big Drip” and “Queen Hen”. Cut to the dot.',
      ],
      A3: [
        'Send the Advanced children to help the youngest fold, and fold with the Intermediate group yourself. Remind the helpers: “Show it on your own sheet. Their hands do the work.”',
        'Advanced help the youngest. “Show it, do not do it.”',
      ],
      ALL: 'Fold, press and hold up your cloud.',
      ADV: 'Help a younger child fold. Show it on your own sheet.',
    },
  },
});
