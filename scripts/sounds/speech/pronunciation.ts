/*
 * What the voice would say wrongly, in its own X-SAMPA: " marks the stressed syllable and R stands
 * for its r. It drops a symbol that it doesn't know without a word, so keep to those used here.
 */
const BY_SOUND: Readonly<Record<string, string>> = {
  ada: '"A:.dA:',
  chidi: '"t_Si:.di:',
  chika: '"t_Si:.kA:',
  chinedu: 't_Si:."ne_I.du:',
  chinwe: '"t_SIn.we_I',
  emeka: 'E."mE.kA:',
  eze: '"e_I.ze_I',
  igwe: '"i:.gwe_I',
  nedu: '"ne_I.du:',
  ngozi: '@N."g@_U.zi:',
  nkechi: '@N."ke_I.t_Si:',
  obi: '"@_U.bi:',
  titi: '"ti:.ti:',
  ugo: '"u:.g@_U',
  mama: '"m{.mA:',
  papa: '"p{.pA:',

  aba: '"A:.bA:',
  benue: '"bE.nwe_I',
  enugu: 'E."nu:.gu:',
  lokoja: '"l@_U.k@_U.d_ZA:',
  makurdi: 'm{."kU.di:',
  niger: '"na_I.d_Z@',
  onitsha: 'Q."nI.t_SA:',
  owerri: '@_U."wE.Ri:',
  umuahia: 'u:.mu:."A:.hi:.A:',

  iri: '"i:.Ri:',
  ji: '"d_Zi:',
  ofala: 'Q."fA:.lA:',
  shaka: '"S{.kA:',
  zobo: '"z@_U.b@_U',
  mew: '"mju:',

  annoy: '@."nO_I',
  applaud: '@."plO:d',
  august: '"O:.g@st',
  aunty: '"A:n.tI',
  chased: '"t_Se_Ist',
  closes: '"kl@_U.zIz',
  concrete: '"kQN.kRi:t',
  crows: '"kR@_Uz',
  danced: '"dA:nst',
  evening: '"i:v.nIN',
  fetched: '"fEt_St',
  finish: '"fI.nIS',
  fished: '"fISt',
  la: '"lA:',
  laughs: '"lA:fs',
  lives: '"lIvz',
  mouth: '"ma_UT',
  orange: '"Q.RInd_Z',
  oranges: '"Q.RIn.d_ZIz',
  practise: '"pR{k.tIs',
  raw: '"RO:',
  row: '"R@_U',
  rows: '"R@_Uz',
  use: '"ju:z',
  yum: '"jVm',
};

/**
 * Words of one syllable, as they are said by themselves. The voice would pick another reading, or
 * swallow them as it does within a sentence: its "been" is "bin".
 */
// biome-ignore format: short entries read best in a row.
const ALONE: Readonly<Record<string, string>> = {
  am: '{m', an: '{n', and: '{nd', are: 'A:', as: '{z', at: '{t',
  be: 'bi:', been: 'bi:n', but: 'bVt', by: 'ba_I', can: 'k{n', could: 'kUd',
  did: 'dId', do: 'du:', does: 'dVz', for: 'fO:', four: 'fO:', from: 'fRQm',
  gef: 'gEf', had: 'h{d', has: 'h{z', have: 'h{v', he: 'hi:', her: 'h3:',
  him: 'hIm', his: 'hIz', i: 'a_I', if: 'If', in: 'In', is: 'Iz',
  it: 'It', its: 'Its', live: 'lIv', may: 'me_I', me: 'mi:', might: 'ma_It',
  must: 'mVst', my: 'ma_I', of: 'Qv', on: 'Qn', one: 'wVn', or: 'O:',
  read: 'Ri:d', she: 'Si:', should: 'SUd', some: 'sVm', that: 'D{t',
  them: 'DEm', these: 'Di:z', they: 'De_I', this: 'DIs', to: 'tu:', up: 'Vp',
  us: 'Vs', was: 'wQz', we: 'wi:', were: 'w3:', with: 'wID', would: 'wUd',
  you: 'ju:', your: 'jO:',
};

/** Letters that stand for their sounds: "p, o, t". "a" and "I" are words. */
const LETTER_SOUND = /(?<![\p{L}'’-])([b-z]|ai|ee|oa|sh)(?![\p{L}'’-])/u;

/** The voice would give letters their names, and so teach the opposite of the lesson. */
export function canBeSaid(text: string): boolean {
  return !LETTER_SOUND.test(text);
}

/** A text in the voice's markup. */
export function forTheVoice(text: string): string {
  const lower = text.toLowerCase();
  if (Object.hasOwn(ALONE, lower)) return phonemeTag(`"${ALONE[lower]}`);
  return (
    text
      // Here the voice takes "read" for the wrong tense.
      .replace(/(Today we|how we|can) read\b/, '$1 reed')
      .replace('folded, read', 'folded, red')
      .replace(/[‘’]/g, "'")
      .replace(/[“”"<>]/g, '')
      .replace(/…| ·/g, ',')
      .replace(/_+/g, 'blank')
      .replace(/(\p{L}+)('s\b)?/gu, (whole, word: string, owner?: string) => {
        const key = word.toLowerCase();
        if (Object.hasOwn(BY_SOUND, key)) return phonemeTag(BY_SOUND[key] + (owner ? 'z' : ''));
        // The voice spells a word in capitals.
        return /^\p{Lu}{2,}$/u.test(word) ? whole.toLowerCase() : whole;
      })
  );
}

function phonemeTag(sounds: string): string {
  return `<phoneme ph="${sounds.replaceAll('"', '\\"').replaceAll('R', 'r\\\\')}"/>`;
}
