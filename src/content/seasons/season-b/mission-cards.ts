/*
 * Holds the printed text of season B's mission cards for two levels, INT and ADV, as plain data
 * built once when the module loads. Four lists are written out by hand; each goes through
 * missionCards with its level, its first lesson and the shared numbering function, and the lists
 * are then joined into two halves and one season list. The children's path runs through the
 * wording itself: later cards reuse earlier words, colours, reading counts and story plans, so
 * moving or rewording one card can break another. Fronts and backs are also matched by hand, so a
 * changed task needs its answers changed too.
 */
import { twoDigits } from '../../../base/figure-text.ts';
import type { MissionCard } from '../../../rules/course/cards/mission-cards.ts';
import {
  answers,
  BINGO_WORDS,
  columns,
  grammarAction,
  magicE,
  missionCards,
  note,
  passage,
  questions,
  READING_RECORD,
  STORYBOARD,
  slide,
  steps,
  task,
  warmUp,
  words,
} from '../card-builders.ts';

/**
 * Turns a lesson number into the label printed on a card, with the season letter in front of the
 * padded number: lesson 7 becomes B07. It is handed to missionCards as a function, not called
 * here, so the same rule serves both levels. Level is not part of the label, which is why B02
 * stands on one INT card and on one ADV card; a lookup by label alone would be ambiguous. It has
 * to stand above the four lists, because they read this const while the module loads and would
 * throw if it were still uninitialised. The task lines repeat the label as typed text, so a new
 * format must be changed there as well.
 */
const cardNumber = (lessonNo: number) => `B${twoDigits(lessonNo)}`;

/**
 * Six INT entries, B01 to B06. Only the starting lesson is passed and no entry names its own, so
 * order matters: a card put in the middle makes the typed numbers after it wrong, and a seventh
 * would run into L07, where the next INT list starts. In the texts, [st]orm marks glued letters,
 * tap>tape a word before and after its e, and [truck>grub] the silly word with its mend; the back
 * may accept more, here grub or bug. From B02 on, warm-ups draw mainly on words from earlier
 * cards. B06 brings the first counted minute, which B08 compares with.
 */
const FIRST_INTERMEDIATE = missionCards('INT', 'L01', cardNumber, [
  {
    kind: 'SLIDE',
    title: 'Slide card: storm and spot',
    task_line: 'Slide card #B01: glue st and sp, then read Rain on the Roof.',
    prompt: 'READ',
    front: [
      steps(
        'Slide your finger under the glued letters. Say them in one go: st, sp.',
        'Read each word to your partner.',
        'Read Rain on the Roof in turns, one line each.',
        'Answer the questions. Then turn the card over and check.',
      ),
      slide('[st]orm [st]ep [st]ick [sp]ot [sp]in [sp]ill'),
      passage(
        'Rain on the Roof',
        true,
        'A storm starts. Rain drums on the roof.',
        'Drip! Ngozi sees a wet spot on her bed.',
        'She stands on a stool and lifts up a pot.',
        'Then rain spills on the mat and on the step.',
        'Ngozi gets a pan, a jug and a tin.',
        'Ping, pang, pong! Ngozi has a storm band!',
      ),
      questions(
        'What drums on the roof?',
        'Where is the first wet spot?',
        'What does Ngozi stand on?',
        'Which three things does she get next?',
        'Who plays in her band?',
      ),
    ],
    back: [
      answers(
        'Answers',
        'The rain',
        'On her bed',
        'On a stool',
        'A pan, a jug and a tin',
        'The drops of rain, on the pot, the pan, the jug and the tin',
      ),
      note('Did you say “storm” and not “si-torm”? Then st is glued.'),
    ],
    next: 'Draw the storm band. Write three st or sp words in your picture.',
    rule_note: ['Two sounds, no gap: s and p make sp.', 'spot, not si-pot'],
    rule_note_side: 'back',
    teacher_note:
      'Show newcomers that the answers are on the back. When a vowel slips into the blend, say “sp” alone, twice, then the word.',
  },
  {
    kind: 'SLIDE',
    title: 'Slide card: dr, gr, br and tr',
    task_line: 'Slide card #B02: glue dr, gr, br and tr, then mend Fishing with Dad.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Slide your finger under the glued letters and read each word.',
        'Read Fishing with Dad for one minute each. Your partner follows.',
        'Three words are silly. Say a better word for each. Then check the back.',
      ),
      warmUp('storm step spot spin stick spoon'),
      slide('[dr]ip [dr]um [gr]een [gr]ab [br]ook [br]ing [tr]ip'),
      passage(
        'Fishing with Dad',
        true,
        'Obi and Dad went on a trip to the brook.',
        'Dad had a green net, and Obi had a rod.',
        'Obi stuck a fat [truck>grub] on his hook.',
        'Soon a big fish swam up the [tree>brook].',
        'Obi had a strong grip and got it out.',
        'Then Dad fried the fish in a hot [hat>pan].',
      ),
    ],
    back: [
      answers(
        'The silly words',
        'truck: it should be grub or bug',
        'tree: it should be brook',
        'hat: it should be pan or pot',
      ),
      note('Another word that makes sense is right too.'),
    ],
    next: 'Write one silly sentence with a dr, gr, br or tr word. Can your partner mend it?',
    rule_note: ['Keep r close to its friend: dr, gr, br, tr.', 'drip, not di-rip'],
    rule_note_side: 'back',
    teacher_note:
      'Start and end the minute with one clap. Nobody counts words yet. A rolled r is fine; a vowel before it is not.',
  },
  {
    kind: 'MAGIC_E',
    title: 'Magic e: lake and dive',
    task_line: 'Magic e card #B03: read a-e and i-e, then fish for them in the sentences.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the magic e words. The e is silent, and the vowel says its name.',
        'Read the five tricky words to each other.',
        'Find every magic e word in the sentences. Then turn the card over and check.',
      ),
      warmUp('drip green brook trip storm spot'),
      magicE('tap>tape slid>slide lake wave snake dive hide ride shine'),
      words('Tricky words', 'you your come some said'),
      task(
        'Find the magic e words',
        'Come and ride on a wave!',
        'Your kite fell in the lake.',
        '“I can dive for it,” said a snake.',
        'You gave him some cake and a smile.',
      ),
    ],
    back: [
      answers('Magic e words', 'ride, wave', 'kite, lake', 'dive, snake', 'gave, cake, smile'),
      note(
        '“Come” and “some” end in e too, but their o does not say its name. They are tricky words.',
      ),
      note('Read the sentences once more without a stop.'),
    ],
    next: 'Write hid, rid and shin. Add the e and act each new word.',
    rule_note: ['The silent e makes the vowel say its name.', 'slid → slide'],
    rule_note_side: 'back',
    teacher_note:
      'When somebody reads “hid” for hide, point to the last e and wait. The tricky words are read as wholes.',
  },
  {
    kind: 'MAGIC_E',
    title: 'Magic e: rope and tube',
    task_line: 'Magic e card #B04: read o-e and u-e, then find them at the brook.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Add the e: rod, rode. Draw the arc like a bridge with your finger.',
        'Read the five tricky words. Your partner points; read them in that order.',
        'Find the magic e words in the sentences. Then turn the card over and check.',
      ),
      warmUp('lake wave dive slide shine snake'),
      magicE('rod>rode tub>tube rope stone pole hole tune flute'),
      words('Tricky words', 'here there they go no'),
      task(
        'Find the magic e words',
        'Here is a rope, and there is a pole.',
        'They go home from stone to stone.',
        'Oh no! Obi’s flute drops in a hole.',
        'A frog sticks up its nose and toots a tune.',
      ),
    ],
    back: [
      answers('Magic e words', 'rope, pole', 'home, stone, stone', 'flute, hole', 'nose, tune'),
      note('“Here” and “there” end in e too, but they are tricky words.'),
      note('Who has the flute now? Tell your partner how you know.'),
    ],
    next: 'Draw the last sentence. Write what Obi says to the frog.',
    rule_note: ['The magic e reaches back over one letter.', 'rod → rode, tub → tube'],
    rule_note_side: 'back',
    teacher_note:
      'The frog has the flute: whoever can say so has understood. Do not correct the th in there and they.',
  },
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: clay, boy, stream',
    task_line: 'Family card #B05: build the ay, oy and ea wall; read ten tricky words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read each family aloud. Which sound do its words share?',
        'Write the mixed words into the right family.',
        'Read the ten tricky words to each other. Then turn the card over and check.',
      ),
      warmUp('rope stone tube tune hole home'),
      columns(
        'The family wall',
        'ay: day clay spray tray',
        'oy: boy joy toy',
        'ea: stream leaf bean eat',
      ),
      words('Which family?', 'hay enjoy heap way annoy clean'),
      words('Tricky words', 'so my one by only old like have live give'),
    ],
    back: [
      answers('The families', 'ay: hay, way', 'oy: enjoy, annoy', 'ea: heap, clean'),
      note('ay and oy like to stand at the end of a word.'),
      note('A tricky word is right when the whole word came at once.'),
    ],
    next: 'Write a sentence about a farm with one word of each family.',
    rule_note: ['New letters, old sounds.', 'ay as in rain, oy as in soil, ea as in reed'],
    rule_note_side: 'back',
    teacher_note:
      'Ten tricky words are many. When a pair is tired after six, the other four come next week.',
  },
  {
    kind: 'SLIDE',
    title: 'Slide card: pond, mist and damp',
    task_line: 'Slide card #B06: glue nd, st and mp, read for one minute, map the stream.',
    prompt: 'WRITE',
    materials: [READING_RECORD],
    front: [
      steps(
        'Read the warm-up words. Then slide into the ends: nd, st, mp.',
        'Read A Day at the River from your record for one minute. Your partner counts.',
        'Copy the mind map. Write two or three words on each branch.',
        'Write two sentences about your stream. Then turn the card over and check.',
      ),
      warmUp('clay boy stream leaf spray joy'),
      slide('po[nd] sa[nd] be[nd] mi[st] ne[st] fa[st] da[mp] ju[mp]'),
      {
        kind: 'MIND_MAP',
        centre: 'THE STREAM',
        branches: ['I see', 'I hear', 'I smell', 'I feel'],
      },
    ],
    back: [
      answers(
        'Two sentences from one map',
        'At the stream I see mist and hear a frog jump.',
        'I feel damp sand, and then a fish bites my toe!',
      ),
      note('Your sentences are right when they tell about your own stream.'),
      note('Check with a finger: capital letter first, full stop last.'),
    ],
    next: 'Add one more branch: I wish. Write one more sentence.',
    rule_note: ['Say both sounds at the end.', 'pond, not pon; mist, not mis'],
    rule_note_side: 'front',
    teacher_note:
      'Partners count only the words read correctly. The number belongs to the child: no comparing, no list. Read the sentences for what they tell before you look at the spelling.',
  },
]);

/**
 * Five ADV entries, B02 to B06, starting one lesson later than the INT list. B02 to B05 bring in
 * one colour each: black nouns, pink pronouns, red verbs, blue adjectives. B06 reviews exactly
 * those four, so its sentence answers fish, hook, it, sees, laughs and clever, and leaves out
 * "and", whose purple comes on B08. The first story runs alongside: eight boxes drawn on B04, 1 to
 * 3 written on B05, 4 to 6 on B06, the last two on B07. In [>.] nothing stands before the arrow
 * because the mark is missing from the sentence; [niger>Niger] replaces a whole word. teacher_note
 * may be absent, as on B02 to B05.
 */
const FIRST_ADVANCED = missionCards('ADV', 'L02', cardNumber, [
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Nouns in black, rivers with capitals',
    task_line: 'Grammar card #B02: nouns in black; capitals for rivers and places.',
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
        'A long bridge crosses the [niger>Niger] at [onitsha>Onitsha].',
        'My aunt sells fish in [lokoja>Lokoja].',
        'The [benue>Benue] carries boats to [makurdi>Makurdi].',
        'A frog from [owerri>Owerri] sleeps in my bucket.',
      ),
    ],
    back: [
      answers(
        'Nouns (BLACK)',
        'bridge, Niger, Onitsha',
        'aunt, fish, Lokoja',
        'Benue, boats, Makurdi',
        'frog, Owerri, bucket',
      ),
      note(
        'Any river is a river. The Niger is one river with its own name, so it gets a capital letter.',
      ),
    ],
    next: 'Write the names of a stream, a market and a town that you know.',
    rule_note: ['A noun names a person, a place or a thing.', 'A name starts big: Niger, Onitsha.'],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Pronouns in pink at the stream',
    task_line: 'Grammar card #B03: pronouns in pink; give each sentence its end mark.',
    prompt: 'WRITE',
    materials: ['PINK pencil'],
    front: [
      steps(
        'Do the action each time a pronoun stands in for a name.',
        'Copy the sentences and underline the pronouns in PINK.',
        'Put . ? or ! at the end of each one.',
        'Read them with feeling: your partner guesses the mark. Then check the back.',
      ),
      grammarAction('PRONOUN'),
      task(
        'Find the pronouns and end the sentence',
        'Chidi has a net, and he mends it[>.]',
        'Can you hear them[>?]',
        'Help, a crab has got me[>!]',
        'She told us a story about the rain[>.]',
        'Why do they sing at night[>?]',
      ),
    ],
    back: [
      answers(
        'Pronouns (PINK) and marks',
        'he, it: full stop',
        'you, them: question mark',
        'me: exclamation mark',
        'she, us: full stop',
        'they: question mark',
      ),
      note('Who are “them” and “they”? The sentences do not say. Frogs would fit!'),
    ],
    next: 'Write a question to a frog and its answer. Use I and you.',
    rule_note: ['A pronoun stands in for a name.', 'Chidi listens. He listens.'],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Verbs in red and my rainy-season story',
    task_line: 'Grammar card #B04: verbs in red, acted out; then plan your own story.',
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
        'The fisherman paddles and sings.',
        'Yesterday the goat slipped and fell into the brook.',
        'Ngozi holds the rail while Obi counts the planks.',
        'Tomorrow we will mend the bridge.',
      ),
      note(
        'Your story plan: who is out in the rain? What do they want? What goes wrong? Draw boxes 1 to 4 first.',
      ),
    ],
    back: [
      answers('Verbs (RED)', 'paddles, sings', 'slipped, fell', 'holds, counts', 'will mend'),
      note('One sentence is over, and one is still to come. Point behind you and in front of you.'),
    ],
    next: 'Tell your partner your first four boxes. Can they guess the problem? Then draw boxes 5 to 8.',
    rule_note: ['A verb says what somebody does.', 'It also tells when: it rains, it rained.'],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Adjectives in blue on the farm',
    task_line: 'Grammar card #B05: adjectives in blue; make a plain sentence longer.',
    prompt: 'WRITE',
    materials: ['BLUE pencil'],
    front: [
      steps(
        'Do the action each time you find an adjective.',
        'Copy the sentences and underline the adjectives in BLUE.',
        'Make the plain sentences longer: what is the goat like? And the rain?',
        'Read them aloud. Your partner listens with eyes shut. Then check the back.',
      ),
      grammarAction('ADJECTIVE'),
      task(
        'Find the adjectives',
        'The narrow path is slippery.',
        'A tired boy carried a long, heavy yam.',
        'Papa’s old hoe is still sharp.',
      ),
      task('Make them longer', 'A goat stood in the mud.', 'The rain fell on the roof.'),
    ],
    back: [
      answers('Adjectives (BLUE)', 'narrow, slippery', 'tired, long, heavy', 'old, sharp'),
      answers(
        'One way to make them longer',
        'A proud white goat stood in the sticky mud.',
        'The cold rain fell on the rusty roof.',
      ),
      note('Your own words are right when your partner can see the picture.'),
    ],
    next: 'Fold two sheets of paper together: your own book! Keep the front free. Inside, write boxes 1 to 3 of your story plan.',
    rule_note: ['An adjective tells what a noun is like.', 'a path, a muddy path'],
    rule_note_side: 'front',
  },
  {
    kind: 'READING_BUDDY',
    title: 'Reading buddy: wait like a fisherman',
    task_line: 'Buddy card #B06: practise pause, prompt, praise; review your colours.',
    prompt: 'READ',
    materials: ['Pause, Prompt, Praise bookmark', 'BLACK, PINK, RED and BLUE pencils'],
    front: [
      steps(
        'One of you is the reader, the other the buddy with the bookmark.',
        'Reader: read a line and get stuck on the word in capitals.',
        'Buddy: pause. Count to three so slowly that it takes five seconds.',
        'Buddy: prompt with a clue, then praise one thing the reader did. Swap.',
        'Colour the last sentence and turn the card over.',
      ),
      passage(
        'Lines to get stuck on',
        false,
        'Obi put his fish into the BASKET.',
        'We could not see the BRIDGE in the fog.',
        'You should never swim in a FLOOD.',
      ),
      task('Colour this sentence', 'The clever fish sees the hook, and it laughs.'),
    ],
    back: [
      answers(
        'Four good clues',
        '“Look at the first sound.”',
        '“Cover the end. Read the first part.”',
        '“Read the line again. What would make sense?”',
        '“Try the other sound of those letters.”',
      ),
      answers('The colours', 'BLACK: fish, hook. PINK: it. RED: sees, laughs. BLUE: clever.'),
      note(
        'Praise what the reader did: “You went back and tried again.” That helps more than “Good.”',
      ),
    ],
    next: 'Write boxes 4 to 6 of your story plan in your own book. Read them to your partner.',
    rule_note: ['Pause. Prompt. Praise.', 'Pull too soon, and the fish is gone.'],
    rule_note_side: 'front',
    teacher_note:
      'Let the Book Circle play the stuck readers and count the five seconds on their fingers. Most buddies help too soon.',
  },
]);

/**
 * Five INT entries, B07 to B11, which lean on the first INT list. B08 asks for two reading
 * numbers, the first of them from B06, and B11 takes the last one. The bingo board needs size
 * times size words: 4 by 4 is 16, matching the 16 caps. Its string is split at single spaces, so a
 * doubled space would add an empty square. The board's words were all taught before: 3 on B03, 3
 * on B04, 5 on B05 and 5 on B07. Those cards teach 5, 5, 10 and 8 tricky words, the 28 in the
 * caller's label, which is typed text and won't follow a change to BINGO_WORDS.
 */
const SECOND_INTERMEDIATE = missionCards('INT', 'L07', cardNumber, [
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: high, brown, flow',
    task_line: 'Family card #B07: read igh, sort the two ow, read eight tricky words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the three families. The letters ow have two sounds: listen!',
        'Read the mixed words and put each one with cow or with slow.',
        'Read the tricky words to each other. Then turn the card over and check.',
      ),
      warmUp('pond mist damp sand nest jump'),
      columns(
        'The family wall',
        'igh: night high light bright',
        'ow as in cow: town brown owl',
        'ow as in slow: flow grow yellow blow',
      ),
      words('Cow or slow?', 'now low crowd show how throw'),
      words('Tricky words', 'little down what when why where who which'),
    ],
    back: [
      answers('Cow or slow?', 'cow: now, crowd, how', 'slow: low, show, throw'),
      note('Not sure? Try both sounds. One of them makes a word you know.'),
    ],
    next: 'Write three questions to a cloud, with why, when and where.',
    rule_note: ['Three letters, one sound: igh.', 'One ow, two sounds: brown, flow'],
    rule_note_side: 'front',
    teacher_note:
      'Let them try both sounds of ow and keep the one that makes sense. Wh said as w is right.',
  },
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: river, bird, turn',
    task_line: 'Family card #B08: spell er, ir and ur, meet ew, aw and au, read a minute.',
    prompt: 'WRITE',
    materials: [READING_RECORD],
    front: [
      steps(
        'Read A Day at the River from your record for one minute. Write your number.',
        'Read er, ir and ur. They sound alike: your eyes must help you.',
        'Look at a test word, cover it and write it into its family.',
        'Read the new families to each other. Then turn the card over and check.',
      ),
      warmUp('night high town flow grow brown'),
      columns(
        'They sound alike',
        'er: river under fern',
        'ir: bird girl first',
        'ur: turn burn burst',
      ),
      words('Spelling test', 'supper shirt curl herd chirp hurt'),
      columns('New families', 'ew: stew flew new', 'aw: prawn claw dawn', 'au: haul launch'),
    ],
    back: [
      answers('The families', 'er: supper, herd', 'ir: shirt, chirp', 'ur: curl, hurt'),
      note('One word wrong? Look, cover and write it once more.'),
      note('Look at your own two numbers. Which line did you read best?'),
    ],
    next: 'Draw a bird that hauls a prawn out of the river. Write the words beside it.',
    rule_note: ['er, ir, ur: one sound, three spellings.', 'Her bird turns.'],
    rule_note_side: 'back',
    teacher_note:
      'The test is by eye: never ask “Which one do you hear?” for er, ir and ur. Each child looks at their own two numbers only.',
  },
  {
    kind: 'SPOT_THE_MISTAKE',
    title: 'Spot the mistake: A Rainy Day',
    task_line: 'Mistake card #B09: read y at the end of words; mend three silly words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the y words. Does the y say ee, as in rainy, or ie, as in sky?',
        'Read A Rainy Day in turns, one line each, with a serious face.',
        'Find three silly words and mend them. Then turn the card over and check.',
      ),
      warmUp('bird turn stew prawn dawn flew'),
      words('The y at the end', 'rainy sky muddy dry windy fly'),
      passage(
        'A Rainy Day',
        true,
        'It is a rainy day, and the sky is dark.',
        'Titi runs along the muddy bank of the river.',
        'She keeps dry under a big banana [spoon>leaf].',
        'A hungry fish jumps up and [sings>eats] a fly.',
        'Titi bends to look, and she slips in a pool.',
        'Now her dress is as wet as a [fire>fish]!',
      ),
    ],
    back: [
      answers(
        'The silly words',
        'spoon: it should be leaf',
        'sings: it should be eats or grabs',
        'fire: it should be fish or frog',
      ),
      note('Another word that makes sense is right too.'),
    ],
    next: 'Write two lines about a sunny day with one silly word. Can your partner find it?',
    rule_note: ['Two beats: y says ee, as in rainy.', 'One beat: y says ie, as in sky.'],
    rule_note_side: 'back',
    teacher_note:
      'Whoever reads over a silly word reads sounds without meaning. Ask: “Can you see that? Draw it in the air.”',
  },
  {
    kind: 'MIND_MAP',
    title: 'Mind map: our River Race',
    task_line: 'Writing card #B10: map the race, then write 3 or 4 linked sentences.',
    prompt: 'WRITE',
    front: [
      steps(
        'Read the warm-up words. Copy the mind map.',
        'Write two or three words on each branch. Spell them by their sounds.',
        'Write three or four sentences that belong together. The words below help you.',
        'Swap papers: read for the story first, then help with the spelling. Check the back.',
      ),
      warmUp('sky muddy flow bright stone spray'),
      {
        kind: 'MIND_MAP',
        centre: 'RIVER RACE',
        branches: ['Who is there?', 'I see', 'I hear', 'At the end'],
      },
      words('Words to help', 'first then next last boat paddle drum shout winner'),
    ],
    back: [
      answers(
        'Linked sentences',
        'First the drum booms, and six boats shoot off.',
        'Then my brother drops his paddle.',
        'Next we row with our hands, and the crowd shouts.',
        'We come last, but we are the wettest!',
      ),
      note('Your text is ready when your partner can tell how the race ended.'),
    ],
    next: 'Read your text aloud twice. You will read it to the families at the show.',
    rule_note: ['One idea, one sentence.', 'First, then, next and last keep the order.'],
    rule_note_side: 'front',
    teacher_note:
      'Praise the story before the spelling. Keep the texts: the children read them to their families on the show day.',
  },
  {
    kind: 'BINGO',
    title: 'Tricky words bingo by the river',
    task_line: 'Bingo card #B11: play with the tricky words, then read your last minute.',
    prompt: 'READ',
    materials: ['16 bottle caps', READING_RECORD],
    front: [
      steps(
        'Read the warm-up words.',
        'One of you calls words from the back. Then both look for them on this board.',
        'Read the word aloud and cover it. Four in a row: “Bingo!”',
        'Read A Day at the River from your record for one minute. Write your number.',
      ),
      warmUp('rainy dry stew night rope clay'),
      {
        kind: 'BINGO',
        size: 4,
        words: 'your there by why some no only where like which old down live said what they'.split(
          ' ',
        ),
      },
    ],
    back: [
      { kind: 'WORDS', label: 'Caller’s list: all 28 tricky words', words: BINGO_WORDS },
      note('A word that is not on the board? Read it aloud all the same, and call the next one.'),
    ],
    next: 'Take the four words of your bingo row. Can you put them into one sentence?',
    rule_note: ['A tricky word has an odd letter or two.', 'Look, say the whole word, look again.'],
    rule_note_side: 'front',
    teacher_note:
      'Call each word in a short sentence. It is the last timed minute of the season: each child compares only with their own earlier tries.',
  },
]);

/**
 * Four ADV entries, B07 to B10, so this level ends one lesson before INT. B07 closes the first
 * book with boxes 7 and 8; B08 hands out a new storyboard, and B09 and B10 fill boxes 1 to 4 and 5
 * to 8 of the second, so these cards can't swap places. [____>loudly] shows a gap with its answer.
 * The answers follow the sentences (loudly, quickly, carefully), while the word box is in another
 * order so that it doesn't give them away. On B10 the empty table cells are for the child to fill,
 * and the back answers row by row: drip gives dripped, dripping.
 */
const SECOND_ADVANCED = missionCards('ADV', 'L07', cardNumber, [
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Adverbs in orange: how did it rain?',
    task_line: 'Grammar card #B07: adverbs in orange; find them, then fill the gaps.',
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
        'The rain fell heavily on the farm.',
        'The dry soil drank greedily.',
        'Chika proudly carried the first yam.',
      ),
      words('Adverbs for the gaps', 'quickly loudly carefully'),
      task(
        'Fill the gaps',
        'Thunder roars [____>loudly] over the hills.',
        'The hens run [____>quickly] to the hut.',
        'Mama carries the full pot [____>carefully].',
      ),
      words('Tricky words', 'would right two'),
    ],
    back: [
      answers(
        'Verb (RED) and adverb (ORANGE)',
        'fell, heavily',
        'drank, greedily',
        'carried, proudly',
      ),
      answers('The gaps', 'loudly', 'quickly', 'carefully'),
      note(
        'Another adverb is right when you can act the sentence. What if Mama carries the pot quickly?',
      ),
    ],
    next: 'Write boxes 7 and 8 in your own book. Read the last sentence slowly, then loudly.',
    rule_note: ['An adverb tells how.', 'Many end in -ly: loud, loudly.'],
    rule_note_side: 'back',
    teacher_note:
      'Let them act before they write. When an adverb is missing, ask “How?” and wait for the answer in Igbo or English.',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Joining words in purple, my river book',
    task_line: 'Grammar card #B08: joining words in purple; plan your second book.',
    prompt: 'WRITE',
    materials: ['PURPLE pencil', STORYBOARD],
    front: [
      steps(
        'Do the action each time you join two sentences.',
        'Choose a joining word for each gap and write it in PURPLE.',
        'Read each long sentence to your partner. Then check the back.',
        'Plan your second book on a storyboard: a river and rain story, in English and Igbo.',
      ),
      grammarAction('JOINING'),
      words('Joining words', 'and but so because'),
      task(
        'Join them',
        'The bird dived [____>because] it saw a fish.',
        'Papa threw the net, [____>but] he caught only a slipper.',
        'The boat had a hole, [____>so] we stayed on the bank.',
        'Ngozi cut the onions, [____>and] Papa stirred the stew.',
      ),
    ],
    back: [
      answers('Joining words (PURPLE)', 'because', 'but', 'so', 'and'),
      note('Another word can be right too. Does the story change? Then say how.'),
    ],
    next: 'Write the first sentence of your book twice: in English and in Igbo.',
    rule_note: [
      'A joining word hooks two ideas together.',
      'and adds, but turns, so follows, because explains',
    ],
    rule_note_side: 'front',
  },
  {
    kind: 'SOFT_C_G',
    title: 'Soft c and soft g after the storm',
    task_line: 'Sound card #B09: sort soft and hard c and g; tell a story in 90 seconds.',
    prompt: 'READ',
    front: [
      steps(
        'Read the two columns and find the rule: which letter comes after c or g?',
        'Sort the eight words: soft or hard?',
        'Read The Broken Bridge to each other. Then cover it with your hand.',
        'Tell it in 90 seconds: who, what went wrong, how it ended. Check the back.',
      ),
      columns(
        'They go soft',
        'c says s: fence race city rice',
        'g says j: bridge village giant gentle',
      ),
      words('Soft or hard?', 'place canoe edge gate voice cloud huge goat'),
      passage(
        'The Broken Bridge',
        false,
        'Once a huge storm broke the only bridge of a village.',
        'The traders stood at the edge of the river and could not get their rice to the city.',
        'Each one said in an angry voice, “Somebody should mend it!”',
        'Then a small girl called Mercy brought one plank from her own broken fence.',
        'The traders felt ashamed and each fetched a piece, and by night the bridge was in its place.',
      ),
    ],
    back: [
      answers(
        'Soft or hard?',
        'Soft c: place, voice',
        'Hard c: canoe, cloud',
        'Soft g: edge, huge',
        'Hard g: gate, goat',
      ),
      answers(
        'In your 90 seconds',
        'Who: the traders of a village, and Mercy.',
        'What: a storm broke the bridge, and everybody waited for somebody else.',
        'The end: Mercy brought one plank, and then they all mended it.',
      ),
    ],
    next: 'Fold your second book. Inside, write boxes 1 to 4 of your new story plan.',
    rule_note: ['Before e, i and y, c says s.', 'Before e, i and y, g often says j.'],
    rule_note_side: 'back',
    teacher_note:
      'Keep the 90 seconds strictly and kindly. “Girl” and “get” in the story keep a hard g; praise whoever finds that out.',
  },
  {
    kind: 'WORD_PARTS',
    title: 'Word parts at the boat race',
    task_line: 'Word card #B10: add -ed, -ing, -er and -est, then clap long words.',
    prompt: 'READ',
    front: [
      steps(
        'Copy the tables and fill the empty boxes.',
        'Look hard at drip and wet: one letter comes twice.',
        'Clap the beats of the long words and read them beat by beat.',
        'Turn the card over and check. Then lead the talk.',
      ),
      {
        kind: 'TABLE',
        label: 'Doing words',
        headings: ['Word', '-ed', '-ing'],
        rows: [
          ['splash', '', ''],
          ['float', '', ''],
          ['drip', '', ''],
        ],
      },
      {
        kind: 'TABLE',
        label: 'Describing words',
        headings: ['Word', '-er', '-est'],
        rows: [
          ['slow', '', ''],
          ['deep', '', ''],
          ['wet', '', ''],
        ],
      },
      words('Clap the beats', 'canoe riverbank fisherman together competition'),
      note(
        'You lead the talk: is it better to win a boat race alone or to come last with a friend? Why?',
      ),
    ],
    back: [
      answers('-ed and -ing', 'splashed, splashing', 'floated, floating', 'dripped, dripping'),
      answers('-er and -est', 'slower, slowest', 'deeper, deepest', 'wetter, wettest'),
      answers(
        'The beats',
        'ca-noe: 2',
        'riv-er-bank: 3',
        'fish-er-man: 3',
        'to-geth-er: 3',
        'com-pe-ti-tion: 4',
      ),
      note(
        'The ending -ed is a beat of its own only after t or d: float-ed has two, splashed has one.',
      ),
    ],
    next: 'Write boxes 5 to 8 in your second book. Next time you can read it to everybody!',
    rule_note: ['Big words are small parts in a row.', 'splash + ing = splashing'],
    rule_note_side: 'back',
    teacher_note:
      'Hand over the talk. Let a Book Circle member sit with each pair, check its tables and see that everybody speaks once. Do not drill the sounds of -ed.',
  },
]);

/**
 * Cards up to lesson 6, the INT entries first and the ADV entries after them: 6 + 5 = 11 as
 * written. The order is by level and then by lesson, so B02 to B06 come round a second time after
 * the INT B06; code that wants the cards of one lesson side by side has to group them itself. The
 * spread builds a new array but keeps the same card objects, and readonly is checked only at
 * compile time, so a card changed through this list is changed in the season list too.
 */
export const FIRST_HALF_CARDS: readonly MissionCard[] = [...FIRST_INTERMEDIATE, ...FIRST_ADVANCED];
/**
 * Cards from lesson 7 on, joined in the same way: 5 INT and 4 ADV entries make 9. The border
 * between the halves is set only by which list a card is written in; nothing here compares lesson
 * numbers. A card moved across the border therefore has to move between the source lists, and
 * their starting lessons and typed numbers must be adjusted with it. B11 has no ADV partner, just
 * as B01 has none in the first half, so the two levels can't be paired up by position.
 */
export const SECOND_HALF_CARDS: readonly MissionCard[] = [
  ...SECOND_INTERMEDIATE,
  ...SECOND_ADVANCED,
];

/**
 * The whole season, built from the two halves instead of the four source lists, so a card added to
 * any of those lists reaches both its half and this array without another edit. A new fifth list
 * would have to be spread into a half to appear here. With 11 and 9 entries it comes to 20,
 * running INT B01 to B06, ADV B02 to B06, INT B07 to B11, ADV B07 to B10. It is therefore sorted
 * neither by level nor by lesson across its full length, and nine labels, B02 to B10, occur twice;
 * level and number together tell the cards apart.
 */
export const SEASON_B_MISSION_CARDS: readonly MissionCard[] = [
  ...FIRST_HALF_CARDS,
  ...SECOND_HALF_CARDS,
];
