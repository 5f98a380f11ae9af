/*
 * Defines the toad story once as six fixed lines and builds the storyteller lesson around it. The
 * lines flow two ways: spread whole into the B2 station, and one by one into the B2 book, where
 * the last two share a page. Other wording comes from shared texts, so an edit there changes this
 * lesson as soon as it is loaded again. The story has to be defined before the lesson, since
 * seasonLesson receives its finished strings at load time. Lesson 12 retells the toad story in
 * four lines of its own, which do not change with these.
 */
import { picturePlaceholder } from '../../../rules/course/lesson/lesson-builders.ts';
import { igbo } from '../igbo-words.ts';
import { seasonLesson } from '../season-lesson.ts';
import { STORYTELLER_PAGES } from '../shared-stories.ts';
import { COURSE_CHECK, STATION_STEPS, STORYTELLERS_REMINDER } from '../shared-texts.ts';
import { dictation, sentences, soundButtons, trickyWords, wordChain } from '../station-tools.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';

/** On the big screen and in the little book. */
export const SEASON_B_L11_STORY = [
  'A fat toad sat on a rock and sang for rain.',
  'He sang all morning, but the sun just got hotter.',
  'Then Ada ran past with a bucket, and it went splash!',
  'The wet toad sang, “Look at that! I am a rain king!”',
  'Just then a big storm hit the river with a crash.',
  'Toad hid in the bucket and did not sing a bit.',
] as const;

/**
 * Gives each line a name so that the B2 book can place them singly. A book here has eight pages:
 * title, word line, five story pages and a closing question page. Six lines must therefore fit
 * five places, and LINE_5 and LINE_6 are joined with a space. Because the story is a constant
 * tuple, removing a line makes this destructuring a type error. Adding a seventh gives no error:
 * the station would show it through the spread, but the book would leave it out. Order counts too,
 * as P4 A1 asks its first question after the fourth line.
 */
const [LINE_1, LINE_2, LINE_3, LINE_4, LINE_5, LINE_6] = SEASON_B_L11_STORY;

/**
 * A star before a word marks it as made up: the dictation has six words, and the starred foap and
 * jeeb are the two that P3 A1 names. In game, each list holds three real words and then three
 * aliens, and alien_words repeats those nine, so a new alien must be entered in both places; P6
 * also quotes jorp, zarm and blawp. The story blank is “hands” on page 4, whose text is
 * STORYTELLER_PAGES.clap, so that shared line must keep ending in this word. trickyWords gets
 * seven words, the number that P3 calls for.
 */
export const LESSON_11 = seasonLesson('sb', SEASON_B_RED_ALERTS.L11, {
  theme: { en: 'River & Rain Storytellers', ig: 'Akụkọ Osimiri na Mmiri' },
  focus: {
    B1: 'Build words from groups 1 to 4 in ten seconds: a mystery-bag dictation.',
    B2: 'Read the story of the toad without sound buttons and mend your own mistakes.',
    INT: 'Card #B11: bingo with all 28 tricky words; the last one-minute reading of the season.',
    ADV: 'The last seven tricky words, now all 72; finish your river and rain book, read it and take it home.',
  },
  story: {
    title: 'A Story for a Rainy Day',
    completion: { page: 4, word: 'hands' },
    pages: [
      {
        text: 'Titi has her own book about the rain, and a very small voice.',
        picture: picturePlaceholder(
          'ph-sb11-storyteller',
          'A shy girl holds a little book with a rain cloud on its cover; rain pours past the window.',
        ),
        glosses: igbo('book'),
      },
      {
        text: STORYTELLER_PAGES.listen,
        picture: picturePlaceholder(
          'ph-sb11-listen',
          'Two children sit at the girl’s feet with wide eyes, each with a hand behind one ear.',
        ),
        glosses: igbo('ears'),
      },
      {
        text: STORYTELLER_PAGES.share,
        picture: picturePlaceholder(
          'ph-sb11-share',
          'The girl shows a page with a storm cloud and speaks with a wide open mouth; the two children laugh.',
        ),
      },
      {
        text: STORYTELLER_PAGES.clap,
        picture: picturePlaceholder(
          'ph-sb11-clap',
          'The girl bows with her book while the two children clap; the sun shines in at the window.',
        ),
        glosses: igbo('hands'),
      },
    ],
  },
  questions: {
    moral: 'Listen to each other',
    tiers: {
      LITERAL: {
        question: 'Where did one of the children’s stories happen?',
        listen_for:
          'Any place from one of the stories: a river, a farm, a road in the rain. Ask: “Who was there?”',
      },
      SEQUENCE: {
        question: 'What went wrong in one of the children’s stories, and what happened then?',
        listen_for: 'The problem and the end of the same story, in that order. Ask: “Who helped?”',
      },
      INFERENCE: {
        question: 'How did somebody in one of the stories feel? How do you know?',
        listen_for:
          'A feeling, with a word or a picture that shows it. Let the storyteller answer last.',
      },
      MORAL: {
        question: 'What helps a storyteller who is afraid to begin?',
        listen_for:
          'We keep still, look at them, wait, smile and clap. Ask: “What would help you?”',
      },
    },
  },
  stations: {
    B1: [
      wordChain('t|oa|d r|oa|d r|ee|d r|ai|d r|ai|n'),
      dictation('s|ai|l t|oa|d h|e *f|oa|p h|or|n *j|ee|b'),
      soundButtons('*f|oa|p *j|ee|b *n|or|p *d|ai|g'),
      trickyWords('I the he she me we be'),
    ],
    B2: [
      wordChain('sh|ar|k sh|ar|p sh|ee|p sh|i|p ch|i|p ch|i|n'),
      sentences(...SEASON_B_L11_STORY),
    ],
    INT: { card_id: '#B11', steps: STATION_STEPS.L11.INT },
    ADV: { card_id: 'Our own books', steps: STATION_STEPS.L11.ADV },
  },
  game: {
    B1: ['snail', 'boat', 'storm', 'teeg', 'noaf', 'jorp'],
    B2: ['shout', 'river', 'queen', 'choig', 'thoop', 'zarm'],
    INT_ADV: ['stream', 'bright', 'prawn', 'froy', 'blawp', 'sprine'],
  },
  alien_words: ['teeg', 'noaf', 'jorp', 'choig', 'thoop', 'zarm', 'froy', 'blawp', 'sprine'],
  books: {
    B1: {
      title: 'Goat Can Not Sleep',
      warmup: ['storm', 'sleep', 'snail', 'goat'],
      pages: [
        'Goat Can Not Sleep',
        'ai oa ee or · rain goat sleep storm',
        'It is a big storm. Goat can not sleep.',
        'Rain drums on the hut. Rain drips on his feet.',
        'Snail creeps in. “I can help, Goat!”',
        'Snail hums and hums. Goat nods off.',
        'Snort, snort, snort! And Snail can not sleep!',
        'Did Goat sleep? Did Snail sleep?',
      ],
    },
    B2: {
      title: 'The Rain King',
      warmup: ['toad', 'morning', 'bucket', 'storm'],
      pages: [
        'The Rain King',
        'toad · rock · bucket · storm',
        LINE_1,
        LINE_2,
        LINE_3,
        LINE_4,
        `${LINE_5} ${LINE_6}`,
        'Did Toad sing for rain? Did he sing in the storm?',
      ],
    },
  },
  reminder: STORYTELLERS_REMINDER,
  screens: {
    P1: {
      A1: [
        'Let the class say each sound card first like one soft drop and then like thunder, and invite the Advanced storytellers who want to read to the front. Say: “Whoever wants to read today, come. Whoever wants to listen is just as welcome.” When a storyteller is shaking, stand close and breathe in and out together.',
        'Each card as a drop, then as thunder. Storytellers who want to: come!',
      ],
      A2: [
        'Be drops and thunder with the youngest, and turn them towards the storytellers before the last card. When the thunder goes on too long, make the next drop very, very small.',
        'Drops and thunder with the youngest. Turn to the storytellers.',
      ],
      A3: [
        'Find {the Advanced children’s own books} with them and choose the order in which they read, and lay the reading records on the Intermediate table. When a book is not finished, its author can tell the rest from the storyboard.',
        'Own books ready, in the order they choose. Reading records for Intermediate.',
      ],
      ALL: 'Say each sound as a drop, then as thunder.',
      ADV: 'Get your own book ready. Do you want to read it today?',
    },
    P2: {
      A1: [
        'Read “A Story for a Rainy Day” up to the last word, let them say “hands”, and then give the front of the room to one storyteller after the other. They read their own river and rain books, in Igbo and English. After each story ask two or three children: “What did you like?” Clap for every storyteller in the same way. When a voice is too small, say: “Let us move close and listen with two ears.”',
        'They say “hands”. Then one storyteller at a time; same clap for each.',
      ],
      A2: [
        'Seat the youngest where they see the pictures in the storytellers’ books, and whisper the Igbo or the English when they need it. When they get restless, let them make soft finger rain for the next story.',
        'Youngest sit where they see the books. Whisper the other language.',
      ],
      A3: [
        'Sit beside the next storyteller, open the book at page 1 and say quietly that we all want to hear it. Whoever changes their mind may stay seated, and nobody asks why.',
        'Sit beside the next storyteller. Whoever changes their mind may stay seated.',
      ],
      ALL: 'Move close and listen. Say one thing that you liked.',
      ADV: 'Read your own book aloud, in Igbo and English.',
    },
    P3: {
      A1: [
        'After the quick cards, read the chain from toad to rain with F1, say six words as if you pulled each one out of {an empty bag}, give ten seconds to build it with caps, then read the four made-up words and the seven tricky words. Count down on your fingers, then show the word on the screen. Foap and jeeb are made up, and “he” is tricky. When ten seconds are too short, count more slowly.',
        'Mystery bag: say the word, ten seconds, caps, show. Two are made up.',
      ],
      A2: [
        'Build the chain shark, sharp, sheep, ship, chip, chin with F2 in the offline corner, and read one word wrongly on purpose in each round for them to catch. Say: “Sheep, shop?” They blend it again and mend it. Tell them: “Good readers make mistakes and go back.” When nobody notices, ask: “Did I read every cap?”',
        'Offline: shark to chin. Make a mistake; they catch and mend it.',
      ],
      A3: [
        'Call the tricky words for the bingo of card #B11 at the Intermediate table; halfway through, hear eight, love, cover, after, every, mother and father at the Advanced table. Say each bingo word in a sentence. After the seven words give one cheer for the whole Advanced group: “All 72!” No names, and no list of who was first. When a word is hard, say it and come back to it.',
        'Intermediate: call the bingo. Halfway: Advanced, one cheer for all 72.',
      ],
      B1: 'Build the word before the fingers are gone!',
      B2: 'Catch the mistake and mend it.',
      INT: 'Cover the tricky word you hear.',
      ADV: 'Read the last seven words. Write your name on your book.',
    },
    P4: {
      A1: [
        'Finish the quick cards, read the chain, build three words, and then let F2 read the story of the toad with the dots hidden. You only wait. When a word goes wrong, say: “Blend it again.” Show the dots when a child asks for them, not before. After the fourth line ask: “Did Toad make it rain?” (No, it was Ada’s bucket.) At the end ask: “Why does he stop singing?” (He thinks that he made the storm, and he is afraid.)',
        'No buttons. Wait. “Blend it again.” Show the dots only when asked.',
      ],
      A2: [
        'Build foap, soap, jeeb and jeep with F1 in the offline corner, let them judge which words are real, and then read I, the, he, she, me, we and be from seven {sheets of paper} on which you have written them. Soap and jeep are real. When they guess, touch each cap and say its sound together.',
        'Offline: foap or soap, jeeb or jeep? Then the seven tricky words.',
      ],
      A3: [
        'Listen to the Advanced authors read their books to each other; halfway through, time the last minute of A Day at the River at the Intermediate table. Ask each author: “Who hears it first at home?” The Intermediate children look only at their own earlier numbers. When a number is smaller, ask: “Which line did you read best?”',
        'Advanced read their books. Halfway: Intermediate, the last timed minute.',
      ],
      B2: 'Read the story. A mistake? Blend it again.',
      B1: 'Real or alien? You are the judge.',
      INT: 'Read for one minute. Compare only with yourself.',
      ADV: 'Read your book to a partner, then take it home.',
    },
    P5: {
      A1: [
        'Walk among the buddies, read “Goat Can Not Sleep” with the youngest, and call the swap halfway through. Ask: “Why can Snail not sleep?” (Goat snores.) When both buddies are stuck, blend the word together, all three of you.',
        'Walk, read with the youngest, call the swap.',
      ],
      A2: [
        `Run the end-of-season check with the children on your phone list in the quiet corner: first the reading check, then ${COURSE_CHECK}. Do not help. Put the result of the sheet into a class note, and say none aloud.`,
        'Phone list: reading check, then ten words (F1) or the sentence (F2). Tell nobody.',
      ],
      A3: [
        'Run the same check with your own phone list and {a copy of A2’s sheet} in the second corner, or hear “The Rain King” from a child without a buddy when the list is empty. After three seconds point to the next word, and end with the same “Thank you” for all.',
        'Second corner: your list. No list: hear “The Rain King”.',
      ],
      ALL: 'One reads, one points. A mistake? Blend it again.',
    },
    P6: {
      A1: [
        'Show a card, let each group blend its word in a whisper, call for thumbs up for a real word and thumbs down for an alien, and press “Show”; at the end, invite the families to the show at the next session. Wiggly fingers for an alien are right too. Storm is real, jorp is not; queen is real, zarm is not. When a group is split, blend its word aloud and vote again.',
        'Real: thumbs up. Alien: thumbs down. End: “Next time: our show. Bring your families!”',
      ],
      A2: [
        'Blend with the circle and square groups and touch each sound in the air. When they only watch their neighbours, let them shut their eyes to vote.',
        'Circle and square: touch each sound, vote with closed eyes.',
      ],
      A3: [
        'Let the triangle and diamond groups blend their word, vote, and then say what an alien word could be. A blawp may be the sound of a boot in mud.',
        'Triangle and diamond: what could the alien word mean?',
      ],
      ALL: 'Whisper the word. Is it real or alien?',
    },
    P7: {
      A1: [
        'Follow the five steps on the screen with the class, then invite the children and their families to the show at the next session. Say: “Come in rain or sun. You read, and they clap!” When a child says that nobody can come, answer: “Then you read to me that day.”',
        'Five steps. Then: “Next time is our show. Bring your families!”',
      ],
      A2: [
        'Bring {scissors}, give “Goat Can Not Sleep” to the circle group and “The Rain King” to the square group, and at step 4 cut each sheet to the dot. Tell the square group: “Read it often. Next time you show this story.”',
        'Hand out both books. Scissors: cut each sheet to the dot.',
      ],
      A3: [
        'Open the book table, where a storyteller signs the little book of any child who asks, and send the families a voice message that invites them to the show. When one author has a long queue, bring the next children to another.',
        'Book table: storytellers sign. Invite families by voice message.',
      ],
      ALL: 'Fold your book. Would you like a storyteller’s name in it?',
      ADV: 'Sign the little book of any child who asks.',
    },
  },
});
