/*
 * Measures how long the song list takes from rendering until no card is loading. A round empties
 * the page, renders the list from nothing and looks once a frame for cards still at work. A failed
 * card ends the whole measurement with an error.
 */
import '../../../src/ui/styles.css';
import { h, render } from 'preact';
import { PackInstaller } from '../../../src/media/songs/page/pack-installer.ts';
import { SongList } from '../../../src/media/songs/page/SongList.tsx';
import { SOUND_SONGS } from '../../../src/rules/media/songs/sound-songs.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

/** Until every card shows its picture. The first round also loads their scripts. */
export async function measure() {
  const app = document.getElementById('app')!;
  const installer = new PackInstaller();
  installer.have.value = new Set(SOUND_SONGS.map(song => song.id));
  const watch = new Stopwatch();
  // Runs ROUNDS + 1 times: round 0 goes under a name of its own, which leaves ROUNDS laps for the
  // cards.
  for (let round = 0; round <= ROUNDS; round++) {
    render(null, app);
    await new Promise(requestAnimationFrame);
    watch.start();
    render(h(SongList, { installer, hasOnlinePack: false }), app);
    while (app.querySelector('[data-status=LOADING]')) await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    if (round === 0) watch.lap('the first time');
    else watch.lap('the song cards with their pictures', 'screen');
    if (app.querySelector('[data-status=FAILED]')) throw new Error('A song was not drawn');
  }
  return watch.figures();
}
