/*
 * Measures the drawing of the whole song list and returns one time for each round, the slower
 * first one included. The page is emptied before a round, so the cards are built anew.
 * measureCards is reached through globalThis.
 */
import '../../src/ui/styles.css';
import { h, render } from 'preact';
import { PackInstaller } from '../../src/media/songs/page/pack-installer.ts';
import { SongList } from '../../src/media/songs/page/SongList.tsx';
import { SOUND_SONGS } from '../../src/rules/media/songs/sound-songs.ts';

/** Milliseconds until every card shows its picture, for each round. */
async function measureCards(rounds: number): Promise<number[]> {
  const app = document.getElementById('app')!;
  const installer = new PackInstaller();
  installer.have.value = new Set(SOUND_SONGS.map(song => song.id));
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    render(null, app);
    // Lets a frame pass after the emptying, so the removal of the old cards stays out of the time.
    await new Promise(requestAnimationFrame);
    const start = performance.now();
    render(h(SongList, { installer, hasOnlinePack: false }), app);
    while (app.querySelector('[data-status=LOADING]')) await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    times.push(performance.now() - start);
    // A failed card is no longer loading and so ends the wait too; this check keeps its time from
    // being returned.
    if (app.querySelector('[data-status=FAILED]')) throw new Error('A song was not drawn');
  }
  return times;
}

Object.assign(globalThis, { measureCards });
