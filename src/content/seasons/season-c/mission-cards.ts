/*
 * Builds the cards of one season when the module loads, as two tracks, INT and ADV, each split
 * into a first and a second half. Each half-track goes through missionCards with a track code, a
 * starting lesson code, the shared numbering function and its card entries in teaching order.
 * Inside an entry, the builder helpers turn short strings into the blocks of a front that sets the
 * work and a back that lets a pair check it. The four results are then joined into two half lists
 * and one season list. Many cards lean on earlier ones for warm-ups, colours, reading scores or
 * story plans, so their order is part of the content.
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
 * Forms the card label from a lesson number, such as C11 for 11. It is handed to missionCards as a
 * function and not called here, and it must stay above the four batches: they are built while the
 * module loads, and reading a const before its own line has run throws a ReferenceError. The task
 * lines carry the same label typed by hand, as in “Slide card #C01”, so a change to the letter or
 * the padding here leaves those texts behind until each is edited too.
 */
const cardNumber = (lessonNo: number) => `C${twoDigits(lessonNo)}`;

/**
 * The entries run from #C01 to #C06 in their task lines, starting at the number in 'L01' and
 * rising by one per entry. These numbers are plain text, so putting a new card in the middle means
 * renumbering every task line after it, and then the later INT batch as well, which carries on at
 * #C07. The card type is also named twice in an entry, once as kind and once in words in the title
 * or task line, so a change of kind calls for a look at both.
 */
const FIRST_INTERMEDIATE = missionCards('INT', 'L01', cardNumber, [
  {
    kind: 'SLIDE',
    title: 'Slide card: step and spin',
    task_line: 'Slide card #C01: glue st and sp, then read Obi Steps Out.',
    prompt: 'READ',
    front: [
      steps(
        'Slide your finger under the glued letters. Say them in one beat: st, sp.',
        'Read each word to your partner.',
        'Read Obi Steps Out in turns, one line each.',
        'Answer the questions. Then turn the card over and check.',
      ),
      slide('[st]ep [st]amp [st]ool [sp]in [sp]oon [sp]eed'),
      passage(
        'Obi Steps Out',
        true,
        'Obi sits on a stool with a dish of yam.',
        'The drums start, but Obi keeps still.',
        'Then an ant runs up his leg and stings him!',
        'Obi jumps up. He stamps and spins at top speed.',
        'The drummers stop and clap for him.',
        '“Good steps, Obi! Do that spin for us all!”',
      ),
      questions(
        'Where does Obi sit?',
        'What does he do when the drums start?',
        'What runs up his leg?',
        'Who claps for him?',
        'What do they think he is doing?',
      ),
    ],
    back: [
      answers(
        'Answers',
        'On a stool',
        'He keeps still',
        'An ant',
        'The drummers',
        'They think that he is dancing',
      ),
      note('Did you say “spin” and not “si-pin”? Then sp is glued.'),
    ],
    next: 'Make up a dance with three st or sp words. Write them down and show it.',
    rule_note: ['Two sounds, one beat: s and t make st.', 'step, not si-tep'],
    rule_note_side: 'back',
    teacher_note:
      'Show newcomers that the answers are on the back. When a vowel slips into the blend, hiss the s and run straight on into the word.',
  },
  {
    kind: 'SLIDE',
    title: 'Slide card: tr, gr, br and dr',
    task_line: 'Slide card #C02: glue tr, gr, br and dr, then mend Corn on the Grill.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Slide your finger under the glued letters and read each word.',
        'Read Corn on the Grill for one minute each. Your partner follows.',
        'Three words are silly. Say a better word for each. Then check the back.',
      ),
      warmUp('step stamp stool spin spoon speed'),
      slide('[tr]uck [tr]ee [gr]ill [gr]een [br]ing [dr]op'),
      passage(
        'Corn on the Grill',
        true,
        'A truck brings green corn from the farm.',
        'Ngozi picks six fresh [drums>cobs] and peels them.',
        'Dad sets the corn on a grill under a tree.',
        'Soon it is hot from the red [pond>coals].',
        'Ngozi grabs a cob and drops it. Ouch!',
        'She lets it cool, then munches it with her [boots>teeth].',
      ),
    ],
    back: [
      answers(
        'The silly words',
        'drums: it should be cobs',
        'pond: it should be coals',
        'boots: it should be teeth',
      ),
      note('Another word that makes sense is right too.'),
    ],
    next: 'Write one silly sentence about food with a tr, gr, br or dr word. Can your partner mend it?',
    rule_note: ['No gap before r: tr, gr, br, dr.', 'grill, not gi-rill'],
    rule_note_side: 'back',
    teacher_note:
      'Start and end the minute with one clap; nobody counts words yet. Any kind of r is fine as long as no vowel comes before it.',
  },
  {
    kind: 'MAGIC_E',
    title: 'Magic e: cake and bite',
    task_line: 'Magic e card #C03: read a-e and i-e, then find them at the Igwe’s gate.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the magic e words. The e is silent, and the vowel says its name.',
        'Read the five tricky words to each other.',
        'Find every magic e word in the sentences. Then turn the card over and check.',
      ),
      warmUp('truck green grill bring drop stamp'),
      magicE('cap>cape bit>bite cake gate plate wake line five smile time'),
      words('Tricky words', 'you your come some said'),
      task(
        'Find the magic e words',
        'Come to the gate and stand in line.',
        'It is time to wake your king!',
        '“You can take some cake,” he said.',
        'Five men had a bite from the same plate.',
      ),
    ],
    back: [
      answers('Magic e words', 'gate, line', 'time, wake', 'take, cake', 'five, bite, same, plate'),
      note(
        'Did you count “come” and “some”? Their o does not say its name. They are tricky words.',
      ),
      note('Read the sentences once more, as proudly as the Igwe.'),
    ],
    next: 'Write tap, pin and rip. Add the e and draw each new word.',
    rule_note: ['The silent e wakes the vowel: it says its name.', 'bit → bite'],
    rule_note_side: 'back',
    teacher_note:
      'When somebody reads “cap” for cape, point to the last e and wait. The tricky words are read as wholes.',
  },
  {
    kind: 'MAGIC_E',
    title: 'Magic e: robe and flute',
    task_line: 'Magic e card #C04: read o-e and u-e, then find them at the feast.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Add the e: rob, robe. Draw the arc like a pot lid with your finger.',
        'Read the five tricky words. Your partner points; read them in that order.',
        'Find the magic e words in the sentences. Then turn the card over and check.',
      ),
      warmUp('cake gate plate bite smile time'),
      magicE('rob>robe cub>cube home smoke stove bone joke tune flute'),
      words('Tricky words', 'here there they go no'),
      task(
        'Find the magic e words',
        'Here is Dad, back home in a long robe.',
        'There is smoke on top of the stove.',
        'They go and toot a tune on a flute.',
        'No pot has a bone in it, and Dog has a wet nose.',
      ),
    ],
    back: [
      answers('Magic e words', 'home, robe', 'smoke, stove', 'tune, flute', 'bone, nose'),
      note('“Here” and “there” end in e too, but they are tricky words.'),
      note('Where did the bones go? Tell your partner how you know.'),
    ],
    next: 'Draw the last sentence. Write what Dad says to Dog.',
    rule_note: ['The magic e jumps back over one letter.', 'rob → robe, cub → cube'],
    rule_note_side: 'back',
    teacher_note:
      'Dog took the bones out of the soup: whoever can say so has understood. Do not correct the th in there and they.',
  },
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: tray, joy, feast',
    task_line: 'Family card #C05: build the ay, oy and ea wall; read ten tricky words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read each family aloud. Which sound do its words share?',
        'Write the mixed words into the right family.',
        'Read the ten tricky words to each other. Then turn the card over and check.',
      ),
      warmUp('robe smoke stove tune flute cube'),
      columns(
        'The family wall',
        'ay: tray play clay day',
        'oy: joy boy toy enjoy',
        'ea: feast meat beads heat',
      ),
      words('Which family?', 'stay soy treat pay annoy steam'),
      words('Tricky words', 'so my one by only old like have live give'),
    ],
    back: [
      answers('The families', 'ay: stay, pay', 'oy: soy, annoy', 'ea: treat, steam'),
      note('Where do ay and oy stand in these words? At the end.'),
      note('A tricky word is right when the whole word came at once.'),
    ],
    next: 'Write a sentence about a feast with one word of each family.',
    rule_note: [
      'You know these sounds. The letters are new.',
      'ay as in tail, oy as in oil, ea as in peel',
    ],
    rule_note_side: 'back',
    teacher_note:
      'Ten tricky words are a heavy box. When a pair is tired after six, the other four come next week.',
  },
  {
    kind: 'SLIDE',
    title: 'Slide card: band, best, gift and lamp',
    task_line: 'Slide card #C06: glue nd, st, ft and mp, read a minute, map the feast.',
    prompt: 'WRITE',
    materials: [READING_RECORD],
    front: [
      steps(
        'Read the warm-up words. Then slide into the ends: nd, st, ft, mp.',
        'Read The Beast at the Feast from your record for one minute. Your partner counts.',
        'Copy the mind map. Write two or three words on each branch.',
        'Write two sentences about your feast. Then turn the card over and check.',
      ),
      warmUp('tray play joy boy meat beads'),
      slide('ba[nd] ha[nd] be[st] roa[st] gi[ft] li[ft] la[mp] sta[mp]'),
      { kind: 'MIND_MAP', centre: 'FEAST', branches: ['I see', 'I hear', 'I smell', 'I taste'] },
    ],
    back: [
      answers(
        'Two sentences from one map',
        'At the feast I see red beads and hear a loud band.',
        'I smell roast corn, but the goat tastes it first!',
      ),
      note('Your sentences are right when they tell about your own feast.'),
      note('Check with a finger: capital letter first, full stop last.'),
    ],
    next: 'Add one more branch: I wear. Write one more sentence.',
    rule_note: ['Two sounds at the end: say both.', 'gift, not gif; band, not ban'],
    rule_note_side: 'front',
    teacher_note:
      'Partners count only the words read correctly. The number belongs to the child: no comparing, no list. Read the sentences for what they tell before you look at the spelling.',
  },
]);

/**
 * This batch starts at #C02 and ends at #C06, so its labels overlap with those of the INT batch:
 * #C02 is a slide card there and a noun card here. A label picks out one card only together with
 * its track. Some entries have no teacher_note and others do, which shows that the field may be
 * left out. Each answer line on the back matches one sentence on the front, in the same order, so
 * adding or moving a sentence means doing the same to its answer.
 */
const FIRST_ADVANCED = missionCards('ADV', 'L02', cardNumber, [
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Nouns in black, festivals with capitals',
    task_line: 'Grammar card #C02: nouns in black; capitals for festivals and places.',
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
        'The drummers travel from [aba>Aba] to [umuahia>Umuahia].',
        'My uncle brings yams for [iri ji>Iri Ji].',
        'The king of [onitsha>Onitsha] dances at [ofala>Ofala].',
        'A goat from [enugu>Enugu] eats my corn.',
      ),
    ],
    back: [
      answers(
        'Nouns (BLACK)',
        'drummers, Aba, Umuahia',
        'uncle, yams, Iri Ji',
        'king, Onitsha, Ofala',
        'goat, Enugu, corn',
      ),
      note(
        'Iri Ji, the New Yam Festival, is one name in two words. Each word gets a capital letter.',
      ),
    ],
    next: 'Write the names of two festivals that you know, and of a town where each is held.',
    rule_note: ['A noun names a person, a place or a thing.', 'A name starts big: Aba, Ofala.'],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Pronouns in pink: an invitation',
    task_line: 'Grammar card #C03: pronouns in pink; give the invitation its end marks.',
    prompt: 'WRITE',
    materials: ['PINK pencil'],
    front: [
      steps(
        'Do the action each time a pronoun stands in for a name.',
        'Copy the invitation and underline the pronouns in PINK.',
        'Put . ? or ! at the end of each line.',
        'Read it with feeling: your partner guesses the marks. Then check the back.',
      ),
      grammarAction('PRONOUN'),
      task(
        'Find the pronouns and end the sentence',
        'Dear Ada, we are having a yam festival on Saturday[>.]',
        'Can you come and eat with us[>?]',
        'Papa dug up a yam, and it is as long as he is[>.]',
        'What a feast they will cook[>!]',
        'Will you bring a big plate for me[>?]',
      ),
    ],
    back: [
      answers(
        'Pronouns (PINK) and marks',
        'we: full stop',
        'you, us: question mark',
        'it, he: full stop or exclamation mark',
        'they: exclamation mark',
        'you, me: question mark',
      ),
      note('In the third line, who is “he”, and what is “it”? Papa and the yam.'),
    ],
    next: 'Write your own invitation to a festival. Use I, you and we, and all three marks.',
    rule_note: ['A pronoun stands in for a name.', 'Ada is invited. She is invited.'],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Verbs in red and my harvest story',
    task_line: 'Grammar card #C04: verbs in red, acted out; then plan your own story.',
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
        'Aunty peels and pounds the yam.',
        'Last night Uncle ate too much and snored.',
        'The dancers stamp while the baby claps.',
        'Tomorrow we will wash all the pots.',
      ),
      note(
        'Your story plan: who is at the harvest? What do they want? What goes wrong? Draw boxes 1 to 4 first.',
      ),
    ],
    back: [
      answers('Verbs (RED)', 'peels, pounds', 'ate, snored', 'stamp, claps', 'will wash'),
      note(
        'Which sentence is over, and which is still to come? Point behind you for Uncle, in front for the pots.',
      ),
    ],
    next: 'Tell your partner your first four boxes. Can they guess the problem? Then draw boxes 5 to 8.',
    rule_note: ['A verb says what somebody does.', 'It also tells when: we dance, we danced.'],
    rule_note_side: 'front',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Adjectives in blue at the feast',
    task_line: 'Grammar card #C05: adjectives in blue; make a plain sentence longer.',
    prompt: 'WRITE',
    materials: ['BLUE pencil'],
    front: [
      steps(
        'Do the action each time you find an adjective.',
        'Copy the sentences and underline the adjectives in BLUE.',
        'Make the plain sentences longer: what is the soup like? And the dancer?',
        'Read them aloud. Your partner listens with eyes shut. Then check the back.',
      ),
      grammarAction('ADJECTIVE'),
      task(
        'Find the adjectives',
        'The round pot is heavy.',
        'Grandma pours sweet, cold zobo for the thirsty children.',
        'These little nuts are hard.',
      ),
      task('Make them longer', 'The soup is in a bowl.', 'A dancer wears beads.'),
    ],
    back: [
      answers('Adjectives (BLUE)', 'round, heavy', 'sweet, cold, thirsty', 'little, hard'),
      answers(
        'One way to make them longer',
        'The hot, peppery soup is in a deep bowl.',
        'A tall dancer wears shiny red beads.',
      ),
      note('Your own words are right when your partner can see the picture.'),
    ],
    next: 'Fold two sheets of paper together: your own book! Keep the front free. Inside, write boxes 1 to 3 of your story plan.',
    rule_note: ['An adjective tells what a noun is like.', 'a yam, a giant yam'],
    rule_note_side: 'front',
  },
  {
    kind: 'READING_BUDDY',
    title: 'Reading buddy: wait for the beat',
    task_line: 'Buddy card #C06: practise pause, prompt, praise; review your colours.',
    prompt: 'READ',
    materials: ['Pause, Prompt, Praise bookmark', 'BLACK, PINK, RED and BLUE pencils'],
    front: [
      steps(
        'One of you is the reader, the other the buddy with the bookmark.',
        'Reader: read a line and get stuck on the word in capitals.',
        'Buddy: pause. Count to three, as slowly as a big drum.',
        'Buddy: prompt with a clue, then praise one thing the reader did. Swap.',
        'Colour the last sentence and turn the card over.',
      ),
      passage(
        'Lines to get stuck on',
        false,
        'Emeka was the youngest DRUMMER in the town.',
        'He could not lift his drum onto the STAGE.',
        'So he played on the grass, and the CROWD came to him.',
      ),
      task('Colour this sentence', 'The proud boy lifts a stick, and he plays.'),
    ],
    back: [
      answers(
        'Four good clues',
        '“Look at the first sound.”',
        '“Clap it. Read one beat at a time.”',
        '“Read the line again. What would make sense?”',
        '“Try the other sound of those letters.”',
      ),
      answers('The colours', 'BLACK: boy, stick. PINK: he. RED: lifts, plays. BLUE: proud.'),
      note(
        'Say what the reader did: “You found the two beats yourself.” That helps more than “Good.”',
      ),
    ],
    next: 'Write boxes 4 to 6 of your story plan in your own book. What does your partner praise?',
    rule_note: ['Pause. Prompt. Praise.', 'The reader sets the beat, and you follow.'],
    rule_note_side: 'front',
    teacher_note:
      'Let the Book Circle play the stuck readers and tell each buddy whether the pause was long enough. Most buddies help too soon.',
  },
]);

/**
 * These cards carry on the INT track from #C07 to #C11, and the first warm-up reaches back over
 * the batch border to band, best, gift, lamp, roast and lift from card 6. The sorting tasks depend
 * on each word fitting one family. For the two sounds of ow, crown, now and brown go with cow,
 * while blow, grow and low go with slow. A word such as “row” or “bow”, which can be said both
 * ways, would have no single answer. On card 8 the spelling test gives two words each to er, ir
 * and ur, and these sound alike, so the word must be seen before it is covered.
 */
const SECOND_INTERMEDIATE = missionCards('INT', 'L07', cardNumber, [
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: light, crowd, glow',
    task_line: 'Family card #C07: read igh, sort the two ow, read eight tricky words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the three families. The letters ow have two sounds: listen!',
        'Read the mixed words and put each one with cow or with slow.',
        'Read the tricky words to each other. Then turn the card over and check.',
      ),
      warmUp('band best gift lamp roast lift'),
      columns(
        'The family wall',
        'igh: night light bright tight',
        'ow as in cow: crowd town gown',
        'ow as in slow: glow show shadow',
      ),
      words('Cow or slow?', 'crown blow now grow brown low'),
      words('Tricky words', 'little down what when why where who which'),
    ],
    back: [
      answers('Cow or slow?', 'cow: crown, now, brown', 'slow: blow, grow, low'),
      note('Not sure? Try both sounds. One of them makes a word you know.'),
    ],
    next: 'Write three questions about a festival night, with who, what and where.',
    rule_note: ['Three letters, one sound: igh.', 'One ow, two sounds: crowd, glow'],
    rule_note_side: 'front',
    teacher_note:
      'Let them try both sounds of ow and keep the one that makes sense. Wh said as w is right.',
  },
  {
    kind: 'SPELLING_FAMILY',
    title: 'Family wall: lantern, stir, burn',
    task_line: 'Family card #C08: spell er, ir and ur, meet ew, aw and au, read a minute.',
    prompt: 'WRITE',
    materials: [READING_RECORD],
    front: [
      steps(
        'Read The Beast at the Feast from your record for one minute. Write your number.',
        'Read er, ir and ur. They sound alike: your eyes must help you.',
        'Look at a test word, cover it and write it into its family.',
        'Read the new families to each other. Then turn the card over and check.',
      ),
      warmUp('night bright crowd town glow show'),
      columns(
        'They sound alike',
        'er: lantern drummer her',
        'ir: stir third skirt',
        'ur: burn turn curl',
      ),
      words('Spelling test', 'pepper first burst sister twirl hurt'),
      columns('New families', 'ew: new stew chew grew', 'aw: yawn dawn straw', 'au: haul August'),
    ],
    back: [
      answers('The families', 'er: pepper, sister', 'ir: first, twirl', 'ur: burst, hurt'),
      note('One word wrong? Look, cover and write it once more.'),
      note('Look at your own two numbers. Which line did you read best?'),
    ],
    next: 'Draw a drummer who yawns at dawn. Write the words beside him.',
    rule_note: ['er, ir, ur: one sound, three spellings.', 'Her first lantern burns.'],
    rule_note_side: 'back',
    teacher_note:
      'The test is by eye: never ask “Which one do you hear?” for er, ir and ur. Each child looks at their own two numbers only.',
  },
  {
    kind: 'SPOT_THE_MISTAKE',
    title: 'Spot the mistake: The Hungry Drummer',
    task_line: 'Mistake card #C09: read y at the end of words; mend three silly words.',
    prompt: 'READ',
    front: [
      steps(
        'Read the warm-up words.',
        'Read the y words. Does the y say ee, as in hungry, or ie, as in fry?',
        'Read The Hungry Drummer in turns, one line each, with a serious face.',
        'Find three silly words and mend them. Then turn the card over and check.',
      ),
      warmUp('stir burn stew new yawn dawn'),
      words('The y at the end', 'hungry fry party try sticky dry'),
      passage(
        'The Hungry Drummer',
        true,
        'Emeka plays at a big yam feast.',
        'He beats his drum with long, hard [bananas>sticks].',
        'At sunset Emeka is hungry, and his mouth is dry.',
        'He sniffs fried yam and fish with his [feet>nose].',
        'Emeka drops his drum and runs to the party tent.',
        'There he eats a big, hot [pillow>bowl] of stew.',
      ),
    ],
    back: [
      answers(
        'The silly words',
        'bananas: it should be sticks',
        'feet: it should be nose',
        'pillow: it should be bowl or plate',
      ),
      note('Another word that makes sense is right too.'),
    ],
    next: 'Write two lines about a sleepy dancer with one silly word. Can your partner find it?',
    rule_note: ['Two beats: y says ee, as in hungry.', 'One beat: y says ie, as in fry.'],
    rule_note_side: 'back',
    teacher_note:
      'Whoever reads over a silly word reads sounds without meaning. Ask: “Show me how he does that.”',
  },
  {
    kind: 'MIND_MAP',
    title: 'Mind map: our festival',
    task_line: 'Writing card #C10: map a festival, then write 3 or 4 linked sentences.',
    prompt: 'WRITE',
    front: [
      steps(
        'Read the warm-up words. Copy the mind map.',
        'Write two or three words on each branch. Spell them by their sounds.',
        'Write three or four sentences that belong together. The words below help you.',
        'Swap papers: read for the story first, then help with the spelling. Check the back.',
      ),
      warmUp('party fry crowd bright flute tray'),
      {
        kind: 'MIND_MAP',
        centre: 'FESTIVAL',
        branches: ['Who comes?', 'We wear', 'We eat', 'The best part'],
      },
      words('Words to help', 'first then next last drum dance yam beads'),
    ],
    back: [
      answers(
        'Linked sentences',
        'First my sister and I put on our new beads.',
        'Then the drums call us to the square.',
        'Next we eat hot yam with red oil.',
        'At last we dance, and my beads are not so clean!',
      ),
      note('Your text is ready when your partner can tell what the best part was.'),
    ],
    next: 'Read your text aloud twice. You will read it to the families at the show.',
    rule_note: ['One idea, one sentence.', 'First, then, next and last keep the order.'],
    rule_note_side: 'front',
    teacher_note:
      'Any festival of the child’s own family is right. Praise the story before the spelling, and keep the texts for the show day.',
  },
  {
    kind: 'BINGO',
    title: 'Tricky words bingo at the harvest',
    task_line: 'Bingo card #C11: play with the tricky words, then read your last minute.',
    prompt: 'READ',
    materials: ['16 bottle caps', READING_RECORD],
    front: [
      steps(
        'Read the warm-up words.',
        'One of you calls words from the back. Then both look for them on this board.',
        'Read the word aloud and cover it. Four in a row: “Bingo!”',
        'Read The Beast at the Feast from your record for one minute. Write your number.',
      ),
      warmUp('sticky try chew light smoke feast'),
      {
        kind: 'BINGO',
        size: 4,
        words: 'come who give here little one when you have go said my where so they only'.split(
          ' ',
        ),
      },
    ],
    back: [
      { kind: 'WORDS', label: 'Caller’s list: all 28 tricky words', words: BINGO_WORDS },
      note('A word that is not on the board? Read it aloud all the same, and call the next one.'),
    ],
    next: 'Take the four words of your bingo row. Can you put them into an invitation?',
    rule_note: ['A tricky word has an odd letter or two.', 'Look, say the whole word, look again.'],
    rule_note_side: 'front',
    teacher_note:
      'Call each word in a short sentence. It is the last timed minute of the season: each child compares only with their own earlier tries.',
  },
]);

/**
 * The ADV track goes on from #C07 to #C10, one card fewer than the INT batch beside it, so the two
 * do not pair up to the end. In the gap tasks the word after > is the one that fits, as in
 * '[____>wildly]', and the back lists these words in sentence order: wildly, softly, hungrily. The
 * box above shows softly, hungrily, wildly, so copying its order would not solve the task. The
 * verb and adverb answers follow their heading and not the sentence: “Chidi shyly joined the
 * circle” is answered with “joined, shyly”.
 */
const SECOND_ADVANCED = missionCards('ADV', 'L07', cardNumber, [
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Adverbs in orange: how did they sing?',
    task_line: 'Grammar card #C07: adverbs in orange; find them, then fill the gaps.',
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
        'The lamps burned brightly in the square.',
        'The women sang joyfully.',
        'Chidi shyly joined the circle.',
      ),
      words('Adverbs for the gaps', 'softly hungrily wildly'),
      task(
        'Fill the gaps',
        'The dancer spins [____>wildly] until his cap flies off.',
        'Mama hums [____>softly] to the sleeping baby.',
        'The drummers look [____>hungrily] at the yams.',
      ),
      words('Tricky words', 'would right two'),
    ],
    back: [
      answers(
        'Verb (RED) and adverb (ORANGE)',
        'burned, brightly',
        'sang, joyfully',
        'joined, shyly',
      ),
      answers('The gaps', 'wildly', 'softly', 'hungrily'),
      note('Another adverb is right when you can act the sentence. What if Mama hums wildly?'),
    ],
    next: 'Write boxes 7 and 8 in your own book. Sing the last sentence softly, then loudly.',
    rule_note: ['An adverb tells how.', 'Many end in -ly: bright, brightly.'],
    rule_note_side: 'back',
    teacher_note:
      'Let them act before they write. When an adverb is missing, ask “How?” and wait for the answer in Igbo or English.',
  },
  {
    kind: 'GRAMMAR_COLOUR',
    title: 'Joining words in purple, my festival book',
    task_line: 'Grammar card #C08: joining words in purple; plan your second book.',
    prompt: 'WRITE',
    materials: ['PURPLE pencil', STORYBOARD],
    front: [
      steps(
        'Do the action each time you join two sentences.',
        'Choose a joining word for each gap and write it in PURPLE.',
        'Read each long sentence to your partner. Then check the back.',
        'Plan your second book on a storyboard: a festival and harvest story, in English and Igbo.',
      ),
      grammarAction('JOINING'),
      words('Joining words', 'and but so because'),
      task(
        'Join them',
        'The barn was full, [____>so] we gave some yams away.',
        'Titi counted the stars, [____>but] she fell asleep at nine.',
        'The drummers played, [____>and] the dancers shook their beads.',
        'Papa lit the lantern [____>because] it was dark.',
      ),
    ],
    back: [
      answers('Joining words (PURPLE)', 'so', 'but', 'and', 'because'),
      note('Another word can be right too. Does the story change? Then say how.'),
    ],
    next: 'Write the title of your book twice: in English and in Igbo.',
    rule_note: [
      'A joining word ties two ideas together.',
      'and adds, but turns, so follows, because explains',
    ],
    rule_note_side: 'front',
  },
  {
    kind: 'SOFT_C_G',
    title: 'Soft c and soft g at the palace',
    task_line: 'Sound card #C09: sort soft and hard c and g; tell a story in 90 seconds.',
    prompt: 'READ',
    front: [
      steps(
        'Read the two columns and find the rule: which letter comes after c or g?',
        'Sort the eight words: soft or hard?',
        'Read The Giant Pot of Rice to each other. Then cover it with your hand.',
        'Tell it in 90 seconds: who, what went wrong, how it ended. Check the back.',
      ),
      columns(
        'They go soft',
        'c says s: rice palace dance circle',
        'g says j: giant ginger stage village',
      ),
      words('Soft or hard?', 'spice corn orange gong prince cook large guest'),
      passage(
        'The Giant Pot of Rice',
        false,
        'Once the palace cook made a giant pot of rice with ginger and spice.',
        'The whole village sat by the stage and waited, but the pot was too heavy to carry.',
        'The prince and six huge guards pulled twice, and it stayed in its place.',
        'Then a girl called Grace said in a gentle voice, “Our plates are not heavy.”',
        'So everybody danced to the kitchen with a plate, and Grace carried the empty pot on her head.',
      ),
    ],
    back: [
      answers(
        'Soft or hard?',
        'Soft c: spice, prince',
        'Hard c: corn, cook',
        'Soft g: orange, large',
        'Hard g: gong, guest',
      ),
      answers(
        'In your 90 seconds',
        'Who: the palace cook, the prince and his guards, the village, and Grace.',
        'What: the pot of rice was too heavy to carry to the people.',
        'The end: Grace had the people go to the pot with their plates.',
      ),
    ],
    next: 'Fold your second book. Inside, write boxes 1 to 4 of your new story plan.',
    rule_note: ['Before e, i and y, c says s.', 'Before e, i and y, g often says j.'],
    rule_note_side: 'back',
    teacher_note:
      'Keep the 90 seconds strictly and kindly. “Girl” keeps a hard g, and “circle” has both kinds of c; praise whoever finds that out.',
  },
  {
    kind: 'WORD_PARTS',
    title: 'Word parts at the festival',
    task_line: 'Word card #C10: add -ed, -ing, -er and -est, then clap long words.',
    prompt: 'READ',
    front: [
      steps(
        'Copy the tables and fill the empty boxes.',
        'Look hard: dance and fine lose a letter, clap and hot get one more.',
        'Clap the beats of the long words and read them beat by beat.',
        'Turn the card over and check. Then lead the talk.',
      ),
      {
        kind: 'TABLE',
        label: 'Doing words',
        headings: ['Word', '-ed', '-ing'],
        rows: [
          ['roast', '', ''],
          ['dance', '', ''],
          ['clap', '', ''],
        ],
      },
      {
        kind: 'TABLE',
        label: 'Describing words',
        headings: ['Word', '-er', '-est'],
        rows: [
          ['loud', '', ''],
          ['fine', '', ''],
          ['hot', '', ''],
        ],
      },
      words('Clap the beats', 'harvest festival tradition grandmother celebration'),
      note(
        'You lead the talk: a family had a poor harvest and brings nothing to the festival. Should they get the same share? Why?',
      ),
    ],
    back: [
      answers('-ed and -ing', 'roasted, roasting', 'danced, dancing', 'clapped, clapping'),
      answers('-er and -est', 'louder, loudest', 'finer, finest', 'hotter, hottest'),
      answers(
        'The beats',
        'har-vest: 2',
        'fes-ti-val: 3',
        'tra-di-tion: 3',
        'grand-moth-er: 3',
        'cel-e-bra-tion: 4',
      ),
      note(
        'A silent e drops before these endings; after a short vowel one last letter doubles. Roast-ed has two beats, clapped only one.',
      ),
    ],
    next: 'Write boxes 5 to 8 in your second book. Next time you can read it to everybody!',
    rule_note: ['Big words are small parts in a row.', 'roast + ing = roasting'],
    rule_note_side: 'back',
    teacher_note:
      'Hand over the talk, and let no real family be named. A Book Circle member sits with each pair, checks its tables and sees that everybody speaks once.',
  },
]);

/**
 * INT cards come first and ADV cards after them, each in teaching order, so the labels run from
 * C01 to C06 and then start again at C02. A position in this list is therefore not a lesson
 * number: the seventh of the eleven entries is the ADV card #C02. Look a card up by track and
 * label together, not by index.
 */
export const FIRST_HALF_CARDS: readonly MissionCard[] = [...FIRST_INTERMEDIATE, ...FIRST_ADVANCED];
/**
 * The later half keeps the same track order, with five INT entries, #C07 to #C11, before four ADV
 * entries, #C07 to #C10. The ADV colours, the running story plan and the INT reading minutes all
 * build on the first half, so these cards do not stand alone as a course.
 */
export const SECOND_HALF_CARDS: readonly MissionCard[] = [
  ...SECOND_INTERMEDIATE,
  ...SECOND_ADVANCED,
];

/**
 * The season list is made from the two half lists, so a card added to one of the four batches
 * reaches both its half and the season without another edit. The order is by half first and by
 * track second: INT 1 to 6, ADV 2 to 6, INT 7 to 11, ADV 7 to 10, twenty entries in all. One track
 * is thus not a single unbroken run, and code that wants it whole must filter. Spreading copies
 * the list but not the cards, so the same card objects sit in both lists, and readonly guards the
 * array only while types are checked, not at run time.
 */
export const SEASON_C_MISSION_CARDS: readonly MissionCard[] = [
  ...FIRST_HALF_CARDS,
  ...SECOND_HALF_CARDS,
];
