/*
 * Holds the text of the season's mission cards for two tracks, Intermediate and Advanced, and
 * joins them into one exported list. Each card is plain data put together with small builders:
 * tasks on the front, answers on the back, then a next task and a rule note. Builder strings carry
 * a light notation: square brackets glue letters together, “cap>cape” pairs a short word with its
 * magic e word, and a colon parts a family from its words. The answers are typed by hand in the
 * order of the tasks, so an edit to the front needs the same edit on the back.
 */
import { lessonOutline } from '../../../rules/course/calendar/course-outline.ts';
import type { MissionCard } from '../../../rules/course/cards/mission-cards.ts';
import { LESSON_IDS } from '../../../rules/model/lesson-ids.ts';
import {
  answers,
  columns,
  grammarAction,
  magicE,
  missionCards,
  note,
  passage,
  questions,
  slide,
  steps,
  task,
  warmUp,
  words,
} from '../card-builders.ts';

/**
 * Listed among the materials of Intermediate cards 6A, 8A and 11A, whose steps send the child to
 * Market Day on this sheet. One constant keeps the name the same on all three, so that the child's
 * tries can be compared on one record.
 */
const READING_RECORD = 'One-minute reading record';
/**
 * Needed by Advanced cards 4A and 8A, for the first and the second book. Card 4A speaks of the
 * eight boxes on this sheet, so a sheet with another number of boxes would contradict it.
 */
const STORYBOARD = 'Storyboard sheet';

/** What the Intermediate track has learned when it plays bingo. */
const BINGO_WORDS = LESSON_IDS.slice(2, 7).flatMap(
  lesson => lessonOutline('INT', lesson).tricky ?? [],
);

/**
 * Cards run in lesson order from L01, #1A to #11A. The numbers in the task lines are typed, so a
 * card put in the middle leaves the later ones wrong. In 2A and 9A the silly words (bricks, crab,
 * drum; soup, goats, cooks) are the exercise and must stay. Bingo draws on cards 3A to 7A: 5 + 5 +
 * 10 + 0 + 8 tricky words make the 28 of the label, and the fallback to an empty list covers a
 * lesson without any. The board is typed separately: 16 of those words for a 4 by 4 grid and 16
 * caps.
 */
const INTERMEDIATE = missionCards('INT', 'L01', no => `${no}A`, [
  {
    kind: 'SLIDE',
    title: 'Slide card: st and sp',
    task_line: 'Slide card #1A: glue st and sp, then read A Star in the Sky.',
    prompt: 'READ',
    front: [
      steps(
        'Slide your finger under the glued letters. Say them in one go: st, sp.',
        'Read each word to your partner.',
        'Take turns to read the story, one line each.',
        'Answer the questions. Then turn the card over and check.',
      ),
      slide('[st]op [st]ar [st]ick [sp]oon [sp]eak [sp]ot'),
      passage(
        'A Star in the Sky',
        true,
        'Emeka stops. A star is in the dark garden.',
        'It spins. It is not still.',
        'He stands on a stool with a big spoon.',
        'Stop! The star sits on the spoon.',
        'It is not a star. It is a bug with a lamp!',
      ),
      questions(
        'Where is the star?',
        'What does it do?',
        'What does Emeka stand on?',
        'Where does the star sit?',
        'What is the star really?',
      ),
    ],
    back: [
      answers(
        'Answers',
        'In the dark garden',
        'It spins.',
        'On a stool',
        'On the spoon',
        'A bug with a lamp: a firefly',
      ),
      note('Did you say “star” and not “si-tar”? Then st is glued.'),
    ],
    next: 'Draw the garden at night. Write three st or sp words in your picture.',
    rule_note: ['Two sounds, no gap: s and t make st.', 'star, not si-tar'],
    rule_note_side: 'back',
    teacher_note:
      'Listen for a small vowel inside the blend. Say “st” alone, twice, then the word. Let local vowels go.',
  },
  {
    kind: 'SLIDE',
    title: 'Slide card: tr, gr and br',
    task_line: 'Slide card #2A: glue tr, gr and br, then mend the silly story.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Slide your finger under the glued letters and read each word.',
        'Read the story for one minute each. Your partner follows with a finger.',
        'Three words are silly. Find them and say a better word. Then check the back.',
      ),
      warmUp('stop star spoon spot stick spin'),
      slide('[tr]ip [gr]een [br]ush [fr]og [dr]um [cr]ab'),
      passage(
        'A Day on the Farm',
        true,
        'Obi got up and had a cup of hot bricks.',
        'He and Titi ran to the farm.',
        'The grass was green and wet.',
        'A frog sat in the grass and sang to them.',
        'Titi swept the yard with a long crab.',
        'Obi fed corn to the hens.',
        'Then it got dark, and all of them slept in a drum.',
      ),
    ],
    back: [
      answers(
        'The silly words',
        'bricks: it should be milk or tea',
        'crab: it should be brush or broom',
        'drum: it should be bed or hut',
      ),
      note('Another word that makes sense is right too.'),
    ],
    next: 'Write one silly sentence with a tr, gr or br word. Can your partner mend it?',
    rule_note: ['Keep r close to its friend: tr, gr, br.', 'green, not gi-reen'],
    rule_note_side: 'back',
    teacher_note:
      'Start and end the minute with one clap. Nobody counts words yet. A rolled r is fine; a vowel before it is not.',
  },
  {
    kind: 'MAGIC_E',
    title: 'Magic e: cape and kite',
    task_line: 'Magic e card #3A: read a-e and i-e, then hunt for them in the sentences.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the short word, add the e, and let the vowel say its name.',
        'Read the five tricky words to each other.',
        'Read the sentences and find every magic e word. Then turn the card over and check.',
      ),
      warmUp('trip green brush track grin broom'),
      magicE('cap>cape tap>tape kit>kite rid>ride cake smile'),
      words('Tricky words', 'you your come some said'),
      task(
        'Find the magic e words',
        '“Take your cape,” said Dad.',
        'Will you come to the lake?',
        'A snake ate some of the cake.',
        '“Smile!” said Titi. The snake did.',
      ),
    ],
    back: [
      answers('Magic e words', 'take, cape', 'lake', 'snake, ate, cake', 'smile, snake'),
      note(
        'Did you write “come” or “some”? Good eyes! They end in e, but the o does not say its name.',
      ),
      note('Read the sentences once more without a stop.'),
    ],
    next: 'Write cap, tap and kit. Add the e and draw the new thing.',
    rule_note: ['The e says nothing. It makes the vowel say its name.', 'cap → cape'],
    rule_note_side: 'back',
    teacher_note:
      'When somebody reads “kit” for kite, point to the last e and wait. The tricky words are read as wholes.',
  },
  {
    kind: 'MAGIC_E',
    title: 'Magic e: hope and cute',
    task_line: 'Magic e card #4A: read o-e and u-e, then find them on a trip with a mule.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Add the e: hop, hope. Draw the arc with your finger.',
        'Read the five tricky words. Your partner mixes them up; read them again.',
        'Read the sentences and find the magic e words. Then turn the card over and check.',
      ),
      warmUp('cape bike game time late nine'),
      magicE('hop>hope cut>cute not>note cub>cube home stone joke mule'),
      words('Tricky words', 'here there they go no'),
      task(
        'Find the magic e words',
        'They hope to go home on a mule.',
        'Here is the rope. There is the mule.',
        'The mule is cute, but it will not go.',
        'No joke! The mule rode home on them.',
      ),
    ],
    back: [
      answers(
        'Magic e words',
        'hope, home, mule',
        'rope, mule',
        'mule, cute',
        'joke, mule, rode, home',
      ),
      note('“Here” and “there” end in e too, but they are tricky words.'),
      note('Count together: who found the most?'),
    ],
    next: 'Draw the last sentence. Write what the mule says.',
    rule_note: ['The magic e jumps back over one letter.', 'hop → hope, cut → cute'],
    rule_note_side: 'back',
    teacher_note:
      'Ask what is funny in the last sentence: it shows you who has understood it. Do not correct the th in there and they.',
  },
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: ay, oy, ea',
    task_line: 'Family card #5A: build the ay, oy and ea wall, then read ten tricky words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read each family aloud. Which sound do they share?',
        'Write the mixed words into the right family.',
        'Read the ten tricky words to each other. Then turn the card over and check.',
      ),
      warmUp('home rope cute note time cake'),
      columns('The family wall', 'ay: day play say', 'oy: boy toy joy', 'ea: tea read seat'),
      words('Which family?', 'stay enjoy leaf way annoy clean'),
      words('Tricky words', 'so my one by only old like have live give'),
    ],
    back: [
      answers('The families', 'ay: stay, way', 'oy: enjoy, annoy', 'ea: leaf, clean'),
      note('ay and oy like to stand at the end of a word.'),
      note('Tricky words are right when the whole word came at once.'),
    ],
    next: 'Write a sentence with one word of each family. The toy may drink tea.',
    rule_note: ['New letters, old sounds.', 'ay as in rain, oy as in coin, ea as in tree'],
    rule_note_side: 'back',
    teacher_note:
      'Ten tricky words are many. When a pair is tired after six, the other four come next week.',
  },
  {
    kind: 'SLIDE',
    title: 'Slide card: nd, st and mp',
    task_line:
      'Slide card #6A: glue the ends nd, st and mp, read for one minute, draw a market map.',
    prompt: 'WRITE',
    materials: [READING_RECORD],
    front: [
      steps(
        'Read the warm-up words. Then slide into the ends: nd, st, mp.',
        'Read Market Day from your record for one minute. Your partner follows.',
        'Copy the mind map. Write two or three words on each branch.',
        'Write two sentences about your market. Then turn the card over and check.',
      ),
      warmUp('play boy tea stay joy read'),
      slide('[gr]ou[nd] [st]a[nd] ne[st] fa[st] la[mp] [st]a[mp] [cl]ap [cl]ock'),
      {
        kind: 'MIND_MAP',
        centre: 'The market',
        branches: ['I see', 'I hear', 'I smell', 'I buy'],
      },
    ],
    back: [
      answers(
        'Two sentences from one map',
        'At the market I hear a loud bell and smell fried fish.',
        'I buy six eggs, but I do not buy the goat.',
      ),
      note('Your sentences are right when they tell about your own market.'),
      note('Check with a finger: capital letter first, full stop last.'),
    ],
    next: 'Add one more branch: I taste. Write one more sentence.',
    rule_note: ['Say both sounds at the end.', 'hand, not han; fast, not fas'],
    rule_note_side: 'front',
    teacher_note:
      'The number of words belongs to the child: no comparing, no list. Read the sentences for what they tell before you look at the spelling.',
  },
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: igh and ow',
    task_line: 'Family card #7A: read igh, sort the two sounds of ow, read eight tricky words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the three families. The letters ow have two sounds: listen!',
        'Read the mixed words and put each one to cow or to slow.',
        'Ask your partner a question with a tricky word. Then turn the card over and check.',
      ),
      warmUp('hand nest lamp clap round fast'),
      columns(
        'The family wall',
        'igh: night light bright',
        'ow as in cow: town brown',
        'ow as in slow: grow yellow',
      ),
      words('Cow or slow?', 'now show crowd low how blow'),
      words('Tricky words', 'little down what when why where who which'),
    ],
    back: [
      answers('Cow or slow?', 'cow: now, crowd, how', 'slow: show, low, blow'),
      note('Not sure? Try both sounds. One of them makes a word you know.'),
    ],
    next: 'Write three questions for your partner with why, where and who.',
    rule_note: ['Three letters, one sound: igh.', 'One ow, two sounds: cow, slow'],
    rule_note_side: 'front',
    teacher_note:
      'The way in is trying both sounds and keeping the one that makes sense. Wh said as w is right.',
  },
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: er, ir, ur',
    task_line:
      'Family card #8A: sort er, ir and ur by their letters, meet ew, aw and au, read for one minute.',
    prompt: 'WRITE',
    materials: [READING_RECORD],
    front: [
      steps(
        'Read Market Day from your record for one minute. Write your number.',
        'Read er, ir and ur. They sound alike: your eyes must help you.',
        'Write the mixed words into the right family.',
        'Read the new families to each other. Then turn the card over and check.',
      ),
      warmUp('night light town grow show brown'),
      columns('They sound alike', 'er: her pepper', 'ir: bird girl', 'ur: hurt church'),
      words('Which letters?', 'river shirt burn sister first turn'),
      columns('New families', 'ew: new stew drew', 'aw: draw claw straw', 'au: haul launch fault'),
    ],
    back: [
      answers('The families', 'er: river, sister', 'ir: shirt, first', 'ur: burn, turn'),
      note('You can hear no difference? There is none. Look at the word and remember it.'),
      note('Did you beat your own number? No? What did you read well?'),
    ],
    next: 'Draw a bird in a shirt that stirs stew. Write the words beside it.',
    rule_note: ['er, ir, ur: one sound, three spellings.', 'her bird is hurt'],
    rule_note_side: 'back',
    teacher_note:
      'Never ask “Which one do you hear?” for er, ir and ur. At the end each child looks at its own two numbers only.',
  },
  {
    kind: 'SPOT_THE_MISTAKE',
    title: 'Spot the mistake: The Heavy Kite',
    task_line: 'Mistake card #9A: read the y at the end of words and mend three silly words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the y words. Does the y say ee, as in happy, or ie, as in sky?',
        'Read the story, one line each, with a serious face.',
        'Find three silly words and mend them. Then turn the card over and check.',
      ),
      warmUp('bird turn new draw walk stew'),
      words('The y at the end', 'happy sky funny fly sunny try'),
      passage(
        'The Heavy Kite',
        true,
        'It is a sunny day, and Emeka is happy.',
        'His kite flies high up in the soup.',
        'A silly bird sits down on its tail.',
        'It is so heavy! Emeka grips the string with both goats.',
        '“Fly away, bird! Try a tree!”',
        'The bird cries, flaps its wings and cooks away.',
        'Emeka waves and grins.',
      ),
    ],
    back: [
      answers(
        'The silly words',
        'soup: it should be sky or wind',
        'goats: it should be hands',
        'cooks: it should be flies or flaps',
      ),
      note('Another word that makes sense is right too.'),
    ],
    next: 'Write the story again and make three other words silly.',
    rule_note: ['Long word: y says ee, as in happy.', 'Short word: y says ie, as in sky.'],
    rule_note_side: 'back',
    teacher_note:
      'Whoever reads over a silly word reads sounds without meaning. Ask: “Can you see that? Draw it in the air.”',
  },
  {
    kind: 'MIND_MAP',
    title: 'Mind map: our festival',
    task_line: 'Writing card #10A: draw a festival map, then write three or four linked sentences.',
    prompt: 'WRITE',
    front: [
      steps(
        'Read the warm-up words. Copy the mind map.',
        'Write two or three words on each branch. Spell them by their sounds.',
        'Write three or four sentences that belong together. Link them with a word below.',
        'Swap papers: read for the story first, then help with the spelling. Check the back.',
      ),
      warmUp('stone try grow night happy play'),
      {
        kind: 'MIND_MAP',
        centre: 'Our festival',
        branches: ['I see', 'I hear', 'I taste', 'I do'],
      },
      words('Linking words', 'first then next but so and because when'),
    ],
    back: [
      answers(
        'Linked sentences',
        'First we hear the drums, and the little ones run to the tree.',
        'Then the dancers come.',
        'I want to dance too, but my shoe flies off.',
        'So I dance with one foot.',
      ),
      note('Your text is ready when your partner can see your festival.'),
    ],
    next: 'Read your text aloud twice. You will read it to the families at the show.',
    rule_note: ['One idea, one sentence.', 'A linking word holds two ideas together.'],
    rule_note_side: 'front',
    teacher_note:
      'Praise the story before the spelling. Keep the texts: the children read them to their families on the show day.',
  },
  {
    kind: 'BINGO',
    title: 'Tricky words bingo',
    task_line: 'Bingo card #11A: play with the tricky words, then read your last one-minute try.',
    prompt: 'READ',
    materials: ['16 bottle caps', READING_RECORD],
    front: [
      steps(
        'Read the warm-up words.',
        'One of you calls words from the back. Both look for them on this board.',
        'Read the word aloud and cover it. Four in a row: “Bingo!”',
        'Read Market Day from your record for one minute and write your number.',
      ),
      warmUp('happy sky bird night home play'),
      {
        kind: 'BINGO',
        size: 4,
        words: 'you said they go one have little what come here so my down when give who'.split(
          ' ',
        ),
      },
    ],
    back: [
      { kind: 'WORDS', label: 'Caller’s list: all 28 tricky words', words: BINGO_WORDS },
      note(
        'A word that is not on the board? Read it aloud all the same: it counts for both of you.',
      ),
    ],
    next: 'Choose three words from the list that were hard once. Write a sentence with all three.',
    rule_note: ['Tricky words do not follow the rules.', 'Look, say the whole word, look again.'],
    rule_note_side: 'front',
    teacher_note:
      'Call each word in a short sentence. It is the last timed minute of the season: each child compares only with its own earlier tries.',
  },
]);

/**
 * This track starts at L02, so its first card is #2A, and nine cards reach #10A. Small letters in
 * the names of 2A and missing end marks in 3A are what the child has to mend; correcting them here
 * would remove the task. Colours build up: black, pink, red and blue come in 2A to 5A, and 6A
 * reviews all four, so a word class must keep its colour. Gap answers follow the sentences, not
 * the word box: in 7A the box says loudly, sadly, softly, but the answers run softly, loudly,
 * sadly. teacher_note may be left out, as in 2A to 5A.
 */
const ADVANCED = missionCards('ADV', 'L02', no => `${no}A`, [
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Nouns in black, names with capitals',
    task_line: 'Grammar card #2A: nouns in black; give every name a capital letter.',
    prompt: 'WRITE',
    materials: ['BLACK pencil'],
    front: [
      steps(
        'Do the action each time you find a noun.',
        'Copy the sentences and underline the nouns in BLACK.',
        'Some nouns are names. Give them their capital letters.',
        'Read your sentences to each other. Then turn the card over and check.',
      ),
      grammarAction('NOUN'),
      task(
        'Find the nouns and mend the names',
        'My friend obi has a goat.',
        'The bus to aba is full of yams.',
        'On sunday ngozi cooks soup.',
        'The dog sleeps in chidi’s hat.',
      ),
    ],
    back: [
      answers(
        'Nouns (BLACK)',
        'friend, Obi, goat',
        'bus, Aba, yams',
        'Sunday, Ngozi, soup',
        'dog, Chidi, hat',
      ),
      note('People, places and days are names. They always get a capital letter.'),
    ],
    next: 'Write the names of five people and places you know.',
    rule_note: [
      'A noun names a person, a place or a thing.',
      'A name starts big: Ada, Aba, Sunday.',
    ],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Pronouns in pink, marks at the end',
    task_line: 'Grammar card #3A: pronouns in pink; end each sentence with . ? or !',
    prompt: 'WRITE',
    materials: ['PINK pencil'],
    front: [
      steps(
        'Do the action each time a pronoun stands in for a name.',
        'Copy the sentences and underline the pronouns in PINK.',
        'Put . ? or ! at the end of each one.',
        'Read them aloud: your partner guesses the mark. Then turn the card over and check.',
      ),
      grammarAction('PRONOUN'),
      task(
        'Find the pronouns and end the sentence',
        'Ada has a drum, and she plays it all day',
        'Where are they',
        'Help, it bit me',
        'He gave us his last mango',
        'Do you want it',
      ),
    ],
    back: [
      answers(
        'Pronouns (PINK) and marks',
        'she, it: full stop',
        'they: question mark',
        'it, me: exclamation mark',
        'he, us: full stop',
        'you, it: question mark',
      ),
      note('An exclamation mark for the mango is right too, if you are very hungry.'),
    ],
    next: 'Write a question and an answer. Use he, she or they in both.',
    rule_note: ['A pronoun stands in for a name.', 'Ada sings. She sings.'],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Verbs in red and my first story plan',
    task_line: 'Grammar card #4A: verbs in red, acted out; then plan your own story.',
    prompt: 'WRITE',
    materials: ['RED pencil', STORYBOARD],
    front: [
      steps(
        'Do the action each time you find a verb.',
        'Copy the sentences and underline the verbs in RED.',
        'Act one sentence. Your partner says which one it is.',
        'Check the back. Then take your storyboard sheet.',
      ),
      grammarAction('VERB'),
      task(
        'Find the verbs',
        'The tortoise climbs the tree and falls down.',
        'Yesterday it rained and we danced.',
        'Mama cooks while the cat watches.',
        'Tomorrow I will catch that cat.',
      ),
      note(
        'Your story plan: draw a small picture in each of the eight boxes. A story needs a problem!',
      ),
    ],
    back: [
      answers('Verbs (RED)', 'climbs, falls', 'rained, danced', 'cooks, watches', 'will catch'),
      note('Two of the sentences are not about now. Which? Point behind you and in front of you.'),
    ],
    next: 'Tell your plan to your partner box by box. What do they want to know?',
    rule_note: ['A verb says what somebody does.', 'It also tells when: I dance, I danced.'],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Adjectives in blue, sentences dressed up',
    task_line: 'Grammar card #5A: adjectives in blue; dress up a plain sentence.',
    prompt: 'WRITE',
    materials: ['BLUE pencil'],
    front: [
      steps(
        'Do the action each time you find an adjective.',
        'Copy the sentences and underline the adjectives in BLUE.',
        'Dress up the plain sentences: which bus? which woman?',
        'Read them aloud with your eyes shut. Can you see it? Then check the back.',
      ),
      grammarAction('ADJECTIVE'),
      task(
        'Find the adjectives',
        'The old bus has a loud horn.',
        'A tiny bird chased the big, angry dog.',
        'Grandma’s soup is hot and red.',
      ),
      task('Dress them up', 'The bus stopped.', 'A woman carried a basket.'),
    ],
    back: [
      answers('Adjectives (BLUE)', 'old, loud', 'tiny, big, angry', 'hot, red'),
      answers(
        'One way to dress them up',
        'The yellow, rusty bus stopped.',
        'A tall woman carried a heavy basket.',
      ),
      note('Your own words are right when your partner can see the picture.'),
    ],
    next: 'Dress up one sentence of your own story plan.',
    rule_note: ['An adjective paints the noun.', 'One or two are enough: too much paint drips.'],
    rule_note_side: 'front',
  },
  {
    kind: 'READING_BUDDY',
    title: 'Reading buddy: pause, prompt, praise',
    task_line: 'Buddy card #6A: practise pause, prompt, praise, then review your colours.',
    prompt: 'READ',
    materials: ['Pause, Prompt, Praise bookmark', 'BLACK, PINK, RED and BLUE pencils'],
    front: [
      steps(
        'One of you is the reader, the other the buddy with the bookmark.',
        'Reader: read a line and get stuck on the word in capitals.',
        'Buddy: pause and count to three. Then prompt: give a clue, not the answer.',
        'Buddy: praise one thing the reader did. Then swap.',
        'Colour the last sentence and turn the card over.',
      ),
      passage(
        'Lines to get stuck on',
        false,
        'The little boy lost his SHOE in the river.',
        'Grandma put too much PEPPER into the pot.',
        'A monkey could not OPEN the big box.',
      ),
      task('Colour this sentence', 'The hungry monkey steals Ada’s lunch, and she laughs.'),
    ],
    back: [
      answers(
        'What a good buddy says',
        'Nothing at first: one, two, three.',
        '“Look at the first sound.”',
        '“What would make sense here?”',
        '“You went back and tried again. That is what readers do.”',
      ),
      answers(
        'The colours',
        'BLACK: monkey, Ada, lunch. PINK: she. RED: steals, laughs. BLUE: hungry.',
      ),
      note('Did you say the word at once? Then count more slowly next time.'),
    ],
    next: 'Think of the kindest thing somebody said when you learned to read. Write it on your bookmark.',
    rule_note: ['Pause. Prompt. Praise.', 'A clue is a gift. An answer takes the word away.'],
    rule_note_side: 'front',
    teacher_note:
      'Play the reader once and be really stuck. Most buddies help too soon: hold up three fingers and take them down slowly.',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Adverbs in orange',
    task_line: 'Grammar card #7A: adverbs in orange; how did they do it?',
    prompt: 'WRITE',
    materials: ['ORANGE pencil', 'RED pencil'],
    front: [
      steps(
        'Do the action each time you find an adverb.',
        'Underline the verbs in RED. Ask “How?” and underline the answer in ORANGE.',
        'Put an adverb from the box into each gap and act the sentence.',
        'Read the three tricky words. Then turn the card over and check.',
      ),
      grammarAction('ADVERB'),
      task(
        'How did they do it?',
        'The tortoise walked slowly to the feast.',
        'The hungry guests waited quietly.',
        'Grandma quickly hid the last yam.',
      ),
      words('Adverbs for the gaps', 'loudly sadly softly'),
      task(
        'Fill the gaps',
        'The baby is asleep, so we speak ___.',
        'The drummer beats the big drum ___.',
        'The goat looks ___ at the empty pot.',
      ),
      words('Tricky words', 'would right two'),
    ],
    back: [
      answers(
        'Verb (RED) and adverb (ORANGE)',
        'walked, slowly',
        'waited, quietly',
        'hid, quickly',
      ),
      answers('The gaps', 'softly', 'loudly', 'sadly'),
      note(
        'Another adverb is right when you can act the sentence. A goat may look loudly: try it!',
      ),
    ],
    next: 'Write “We eat” three times and add another adverb each time. Act them.',
    rule_note: ['An adverb tells how.', 'Many end in -ly: slow, slowly.'],
    rule_note_side: 'back',
    teacher_note:
      'Let them act before they write. When an adverb is missing, ask “How?” and wait for the answer in Igbo or English.',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Joining words in purple, my second book',
    task_line: 'Grammar card #8A: joining words in purple; plan your second book.',
    prompt: 'WRITE',
    materials: ['PURPLE pencil', STORYBOARD],
    front: [
      steps(
        'Do the action each time you join two sentences.',
        'Choose a joining word for each gap and write it in PURPLE.',
        'Read both halves alone, then together. Which sounds better?',
        'Check the back. Then plan your second book on a storyboard sheet.',
      ),
      grammarAction('JOINING'),
      words('Joining words', 'and but so because'),
      task(
        'Join them',
        'The river was wide, ___ we took a boat.',
        'I looked for my shoe, ___ the dog looked for it too.',
        'Ada wanted to sleep, ___ the frogs wanted to sing.',
        'The fish laughed ___ the hook was empty.',
      ),
    ],
    back: [
      answers('Joining words (PURPLE)', 'so', 'and', 'but', 'because'),
      note('Another word can be right too. Does the story change? Then say how.'),
    ],
    next: 'Find the box in your storyboard where “but” belongs. That is your problem!',
    rule_note: [
      'A joining word hooks two ideas together.',
      'and adds, but turns, so follows, because explains',
    ],
    rule_note_side: 'front',
  },
  {
    kind: 'SOFT_C_G',
    title: 'Soft c and soft g',
    task_line: 'Sound card #9A: sort soft and hard c and g, then tell a story in 90 seconds.',
    prompt: 'READ',
    front: [
      steps(
        'Read the two columns and find the rule: which letter comes after c or g?',
        'Sort the eight words: soft or hard?',
        'Read the story to each other. Then close the card under your hand.',
        'Tell it in 90 seconds: who, what went wrong, how it ended. Check the back.',
      ),
      columns('They go soft', 'c says s: city rice pencil', 'g says j: gem page giant'),
      words('Soft or hard?', 'face cup ice cat huge goat stage gum'),
      passage(
        'The Giant and the Rice',
        false,
        'Once a giant lived on the edge of a city and ate all the rice.',
        'The people sent a drummer, a dancer and a policeman. He laughed at them.',
        'Then a girl called Grace came with one grain of rice on a huge plate.',
        '“This is magic rice,” she said. “It fills only those who share it.”',
        'The giant shared, and for the first time he was full, because now he had friends.',
      ),
    ],
    back: [
      answers(
        'Soft or hard?',
        'Soft c: face, ice',
        'Hard c: cup, cat',
        'Soft g: huge, stage',
        'Hard g: goat, gum',
      ),
      answers(
        'In your 90 seconds',
        'A giant ate all the rice of a city.',
        'Nobody could stop him.',
        'A girl taught him to share, and he found friends.',
      ),
    ],
    next: 'Tell the story again in 30 seconds. What did you keep?',
    rule_note: ['Before e, i and y, c says s.', 'Before e, i and y, g often says j.'],
    rule_note_side: 'back',
    teacher_note:
      'Keep the 90 seconds strictly and kindly: stop in the middle of a word if you must. “Get” and “give” keep a hard g; praise whoever finds that out.',
  },
  {
    kind: 'WORD_PARTS',
    title: 'Word parts and long words',
    task_line: 'Word card #10A: build words with -ed, -ing, -er and -est, then clap long words.',
    prompt: 'READ',
    front: [
      steps(
        'Copy the tables and fill the empty boxes.',
        'Look hard at stop and big: one letter comes twice.',
        'Clap the beats of the long words and read them beat by beat.',
        'Turn the card over and check. Then lead the talk.',
      ),
      {
        kind: 'TABLE',
        label: 'What we did, what we are doing',
        headings: ['Word', '-ed', '-ing'],
        rows: [
          ['jump', '', ''],
          ['play', '', ''],
          ['stop', '', ''],
        ],
      },
      {
        kind: 'TABLE',
        label: 'More and most',
        headings: ['Word', '-er', '-est'],
        rows: [
          ['fast', '', ''],
          ['tall', '', ''],
          ['big', '', ''],
        ],
      },
      words('Clap the beats', 'banana festival elephant umbrella storyteller'),
      note('You lead the talk today: ask the group one question that begins with why.'),
    ],
    back: [
      answers('-ed and -ing', 'jumped, jumping', 'played, playing', 'stopped, stopping'),
      answers('-er and -est', 'faster, fastest', 'taller, tallest', 'bigger, biggest'),
      answers(
        'The beats',
        'ba-na-na: 3',
        'fes-ti-val: 3',
        'el-e-phant: 3',
        'um-brel-la: 3',
        'sto-ry-tell-er: 4',
      ),
      note('Short vowel and one last letter? Double it: stop, stopping; big, bigger.'),
    ],
    next: 'Find the longest word in the room. How many beats has it?',
    rule_note: ['Big words are small parts in a row.', 'jump + ing = jumping'],
    rule_note_side: 'back',
    teacher_note:
      'Hand over the talk and answer their question yourself. The three sounds of -ed (jumped, played, planted) come by ear: do not drill them.',
  },
]);

/**
 * Eleven Intermediate cards come first, then nine Advanced ones, 20 in all, each track in lesson
 * order. The numbers 2A to 10A occur in both tracks, so look a card up by track and number
 * together, never by number alone. The readonly type makes the compiler refuse to add, remove or
 * reorder cards through this list; new cards belong in one of the two track lists above.
 */
export const SEASON_A_MISSION_CARDS: readonly MissionCard[] = [...INTERMEDIATE, ...ADVANCED];
