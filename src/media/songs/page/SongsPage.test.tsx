/*
 * Runs the song page and its pack panel in a real browser against the real song store, and checks
 * what they show. Packs are built in memory and reach the app through the folder picker or through
 * a replaced `fetch`. Each test starts signed in as an admin and ends with the spies undone and
 * the store emptied, so none depends on songs left by another. The tests for the online pack mount
 * the panel alone, with an installer of their own, because the page shares one installer for the
 * whole window.
 */
import { render } from 'preact';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { type Bytes, utf8Bytes } from '../../../base/bytes.ts';
import { SONGS_DB, songPackStore } from '../../../data/media/songs/song-pack-store.ts';
import { databaseExists } from '../../../store/small-database.ts';
import { getStore } from '../../../store/store.ts';
import { heldPromise } from '../../../testing/held-promise.ts';
import { aSongPack, pickedFolder, type TestPack } from '../../../testing/media/song-packs.ts';
import { litText } from '../../../testing/media/song-page.ts';
import { hum } from '../../../testing/media/sounds.ts';
import { mount } from '../../../testing/mount.tsx';
import { says } from '../../../testing/on-screen.ts';
import { otherWindow } from '../../../testing/other-window.ts';
import { signInAs } from '../../../testing/sign-in.ts';
import { SPEECH_EVENT } from '../../audio/speech-event.ts';
import { PackPanel } from './PackPanel.tsx';
import { PackInstaller } from './pack-installer.ts';
import { SongsPage } from './SongsPage.tsx';

const part = (id: string) => page.getByTestId(id);

/**
 * Fills the file input as a choice of folder would. A script cannot open the picker, so the files
 * go in through a `DataTransfer`, and the change event has to be sent by hand because setting
 * `files` does not fire it.
 */
function pick(files: File[]): void {
  const picker = part('song-folder').element() as HTMLInputElement;
  const chosen = new DataTransfer();
  for (const file of files) chosen.items.add(file);
  picker.files = chosen.files;
  picker.dispatchEvent(new Event('change', { bubbles: true }));
}

beforeEach(() => signInAs('ADMIN'));
// Spies go first, so that the clean-up meets the real store.
afterEach(async () => {
  vi.restoreAllMocks();
  await songPackStore.removeAll();
});

describe('from a folder', () => {
  it('does not wait for a browser that asks whether to keep the files', async () => {
    vi.spyOn(getStore(), 'isPersisted').mockResolvedValue(false);
    // A promise that never settles stands for a question nobody answers. An install that waited
    // for it would never reach the count below.
    const asked = vi.spyOn(getStore(), 'requestPersist').mockReturnValue(new Promise(() => {}));
    mount(<SongsPage />);
    pick(pickedFolder(await aSongPack(['s'])));
    await says('songs-installed', '1 of 18 installed');
    expect(asked).toHaveBeenCalledOnce();
  });

  it('installs the sound files, names the others, and later adds only what has changed', async () => {
    // One pack with each way to fail: `zz` is no sound of the app, `n` loses its file, `t` becomes
    // shorter than listed, and `i` keeps its nine bytes but changes a letter, which only the hash
    // can show. `a` and `s` stay whole.
    const pack = await aSongPack(['a', 'zz', 't', 'i', 'n', 's']);
    pack.files.set('song-t.opus', utf8Bytes('song of'));
    pack.files.set('song-i.opus', utf8Bytes('song of I'));
    pack.files.delete('song-n.opus');
    mount(<SongsPage />);
    await says('songs-empty', 'No songs on this laptop yet. Add them from the video pack folder.');
    // Looking at an empty page must not create the database.
    expect(await databaseExists(SONGS_DB)).toBe(false);
    expect(part('songs-remove').query()).toBeNull();

    pick(pickedFolder(pack));
    await says(
      'songs-result-line',
      'Installed 2 songs, 0 already on this device, 4 could not be installed.',
    );
    expect(part('songs-result').element().role).toBe('alert');
    // The order is not that of the pack: `zz` and `n` fail while the folder is being planned, `t`
    // and `i` only when their turn to be installed comes.
    expect([...part('songs-failures').element().children].map(item => item.textContent)).toEqual([
      'zz: This app has no song for this sound.',
      'n: It is in the song list but not in the folder. Copy the folder again.',
      't: The file is cut short (7 bytes, the list says 9). It was not installed. Copy it again.',
      'i: The file is damaged: its SHA-256 check does not match the list. It was not installed. Copy it again.',
    ]);
    await says('songs-missing', 'Not on this laptop yet: t, i, n, p, c k, e,');
    // The pack lists `a` before `s`, but the cards keep the app's order.
    expect(
      part('song')
        .elements()
        .map(card => card.dataset.sound),
    ).toEqual(['s', 'a']);

    // The bytes of `s` are the same as before and those of `a` are new, so one song is skipped and
    // one is replaced.
    const newer = await aSongPack(['s', 'a'], id => utf8Bytes(id === 's' ? 'song of s' : 'new'));
    pick(pickedFolder(newer));
    await says(
      'songs-result-line',
      'Installed 1 song, 1 already on this device, 0 could not be installed.',
    );
    // Entry 1 is `a`. Its new hash in the store shows that the old recording was really replaced.
    expect((await songPackStore.installed()).get('a')).toBe(newer.entries[1]!.sha256);
  });

  it('stores nothing from the wrong folder or without room, and says when a save fails', async () => {
    const files = pickedFolder(await aSongPack(['s'], () => new Uint8Array(2 ** 20)));
    mount(<SongsPage />);
    // The first file alone comes without the list, as a wrong folder would.
    pick(files.slice(0, 1));
    await says('songs-error', 'There is no songs.json in this folder.');

    // The song takes 1 MB and 1 MB is free, yet it is refused, because the room asked for includes
    // a margin over the files. The estimate is replaced for one call, so the next pick gets past
    // this check.
    vi.spyOn(getStore(), 'storageEstimate').mockResolvedValueOnce({ usage: 0, quota: 2 ** 20 });
    pick(files);
    await says('songs-no-space', 'need about 1.5 MB free and this device has 1 MB left');
    expect(await databaseExists(SONGS_DB)).toBe(false);

    vi.spyOn(songPackStore, 'put').mockRejectedValue(new Error('full'));
    pick(files);
    await says('songs-failures', 's: Could not save it on this device (full).');
  });
});

describe('online', () => {
  const BASE = 'https://songs.example/';

  /** `onAsked` may hold a request back or break it off. Gives the files asked for. */
  function serve(pack: TestPack, onAsked: (name: string) => unknown = () => {}): string[] {
    // A later `serve` replaces the answers of the earlier one and starts its own empty list, so a
    // test can look at the second round alone.
    const asked: string[] = [];
    vi.spyOn(globalThis, 'fetch').mockImplementation(async url => {
      const name = new URL(String(url)).pathname.slice(1);
      asked.push(name);
      await onAsked(name);
      const file: Bytes | undefined = pack.files.get(name);
      return new Response(file, { status: file ? 200 : 404 });
    });
    return asked;
  }

  it('goes on after a cut line with the songs that are missing', async () => {
    const line = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
    const pack = await aSongPack(['s', 'zz', 'a', 't']);
    serve(pack, name => {
      // The line breaks during the request for `a`: `s` is already stored, `t` has not been tried.
      // That makes the two songs of the message; `zz` is not among them.
      if (name !== 'song-a.opus') return;
      line.mockReturnValue(false);
      dispatchEvent(new Event('offline'));
      throw new TypeError('Failed to fetch');
    });
    mount(<PackPanel installer={new PackInstaller()} url={BASE} />);
    await part('songs-online-check').click();
    await says('songs-dropped', '2 songs are not downloaded yet.');
    await expect.element(part('songs-online-check')).toBeDisabled();

    const asked = serve(pack);
    line.mockReturnValue(true);
    dispatchEvent(new Event('online'));
    await part('songs-online-check').click();
    await says(
      'songs-result-line',
      'Installed 2 songs, 1 already on this device, 0 could not be installed.',
    );
    await part('songs-online-check').click();
    await says('songs-result-line', 'All the songs are on this device.');
    // The second round fetches the list again but not `s`. The last press needs the list alone,
    // since nothing is left to do.
    expect(asked).toEqual(['songs.json', 'song-a.opus', 'song-t.opus', 'songs.json']);
  });

  it('a download outlives its panel, cannot be started twice, and is cancelled after its song', async () => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
    // Holds the request for the second song open, so the test can take the panel away, bring it
    // back and cancel while the download is certainly under way.
    const second = heldPromise();
    const asked = serve(
      await aSongPack(['s', 'a', 't']),
      name => name === 'song-a.opus' && second.promise,
    );
    const installer = new PackInstaller();
    const host = mount(<PackPanel installer={installer} url={BASE} />);
    await part('songs-online-check').click();
    render(null, host);
    // Returns at once because the installer is busy. Had it started a second download,
    // `songs.json` would stand twice in `asked`.
    await installer.installOnline(BASE);
    render(<PackPanel installer={installer} url={BASE} />, host);
    await says('songs-progress', 'Downloading 2 of 3… About 0.1 MB in all.');
    await says('songs-installed', '1 of 18 installed');

    await part('songs-cancel').click();
    await says('songs-cancel', 'Cancelling…');
    // Cancelling does not break off the song under way. Once released, `a` is still stored, which
    // makes two installed, and `t` is never asked for.
    second.resolve();
    await says('songs-result', 'Cancelled. Press Get songs online to go on from the next song.');
    await says('songs-installed', '2 of 18 installed');
    expect(asked).toEqual(['songs.json', 'song-s.opus', 'song-a.opus']);
  });

  it('says when the list is not there, and when a song cannot be saved', async () => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
    // With no files, every request gets a 404, the one for the list too.
    serve({ entries: [], files: new Map() });
    mount(<PackPanel installer={new PackInstaller()} url={BASE} />);
    await part('songs-online-check').click();
    await says('songs-error', 'Could not reach the online song pack (HTTP 404).');

    serve(await aSongPack(['s', 'a']));
    // Online, a failed save is told in the result as a whole, with advice to free up space; from a
    // folder it stands in the list of failures under its song.
    vi.spyOn(songPackStore, 'put').mockRejectedValue(new Error('full'));
    await part('songs-online-check').click();
    await says('songs-result', 'Could not save it on this device (full). Free up space');
  });
});

describe('with a song installed', () => {
  beforeEach(async () => {
    // A real sound and not a few bytes of text, because the browser has to play it and jump about
    // in it.
    const recording = hum(21);
    const { entries } = await aSongPack(['s'], () => recording);
    await songPackStore.put(entries[0]!, recording);
  });

  it('a teacher plays it with the words in step, also after a jump, but cannot remove it', async () => {
    await signInAs('TEACHER');
    const announced = vi.fn();
    addEventListener(SPEECH_EVENT, announced, { once: true });
    const revoked = vi.spyOn(URL, 'revokeObjectURL');
    mount(<SongsPage />);
    await page.getByRole('button', { name: 'Play the song: Ada’s soft tyre' }).click();
    await expect.element(part('song-picture')).toHaveAttribute('data-status', 'READY');
    expect(announced).toHaveBeenCalledOnce();
    // The side panel offers a teacher nothing to press or choose, so neither installing nor
    // removing.
    expect(part('songs').element().querySelector('button, input')).toBeNull();
    const audio = part('song-video').element() as HTMLAudioElement;
    const lit = () => litText(part('song-picture').element());
    await expect.poll(() => audio.currentTime).toBeGreaterThan(0);

    // Into the silence before the first word: a page that stood still there would light none.
    audio.currentTime = 1.2;
    // The jump ends in a later task, so a listener added after the assignment still hears it.
    await new Promise(sought => audio.addEventListener('seeked', sought));
    await expect.poll(lit).not.toBeNull();
    // Paused first, so that the time stays at 1.7 while the word is looked up. The page has to
    // follow a jump in a silent player too.
    audio.pause();
    audio.currentTime = 1.7;
    await expect.poll(lit).toBe('Ada');

    // Plays again, so that closing the dialog has something to stop.
    await audio.play();
    await userEvent.keyboard('{Escape}');
    await expect.poll(() => audio.paused).toBe(true);
    expect(revoked).toHaveBeenCalledWith(audio.src);
  });

  it('it is removed although the projector window has the songs open', async () => {
    // The other window loads its own copy of the store module. It opens the song before the
    // removal, so the removal has to succeed while that window has been using the songs.
    const { songPackStore: projector } = await (await otherWindow()).load<{
      songPackStore: typeof songPackStore;
    }>('data/media/songs/song-pack-store.ts');
    expect(await projector.openUrl('s')).not.toBeNull();
    mount(<SongsPage />);
    await part('songs-remove').click();
    await says(
      'songs-remove-confirm',
      'Remove all 1 song from this laptop? You can install them again from the folder.',
    );
    await part('songs-remove-yes').click();
    await says('songs-result-line', 'Removed all the songs from this device.');
    await says('songs-installed', '0 of 18 installed');
    expect(await projector.openUrl('s')).toBeNull();
    // Checked last, after both windows have looked for songs again: looking must not bring the
    // database back.
    expect(await databaseExists(SONGS_DB)).toBe(false);
  });
});
