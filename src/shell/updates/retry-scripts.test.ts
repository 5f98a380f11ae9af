/*
 * Runs refetchScripts over three made-up scripts that import each other in a circle, with a fake
 * fetch that records each address and its cache mode.
 */
import { expect, test } from 'vitest';
import { refetchScripts } from './retry-scripts.ts';

test('a broken script is fetched anew with everything it imports, each file once', async () => {
  // The imports cover several ways of writing them. The picture and the worker script in the last
  // file must not be followed.
  const files: Record<string, string> = {
    'https://club.test/assets/a.js': 'import"./b.js";const later=()=>import(`./c-1.js`);',
    'https://club.test/assets/b-hashed.js': "import{x}from'./a.js';import './gone.js'",
    'https://club.test/assets/c-1.js': 'const text="./picture.png";workers.register(`./sw.js`)',
  };
  const asked: string[] = [];
  const fetchScript = async (address: unknown, init?: RequestInit) => {
    asked.push(`${address} ${init?.cache}`);
    const text = files[String(address)];
    if (text === undefined) throw new Error('gone');
    return new Response(text);
  };
  const start = 'https://club.test/assets/a.js';
  const fileOf = (address: string) => address.replace('/b.js', '/b-hashed.js');
  // Four are a.js, b-hashed.js, c-1.js and gone.js: one that fails to load still counts as
  // visited, and a.js is not fetched again.
  expect(await refetchScripts([start], fetchScript as typeof fetch, fileOf)).toBe(4);
  expect(asked).toHaveLength(4);
  expect(asked[0]).toBe(`${start} reload`);
  expect(await refetchScripts([])).toBe(0);
});
