import { describe, expect, it } from 'vitest';
import { normaliseBaseUrl } from './base-url.ts';

describe('the address of a server', () => {
  it.each([
    [' https://Books.example:8080/club ', 'https://Books.example:8080/club/'],
    ['http://user:pin@10.0.0.5', 'http://user:pin@10.0.0.5/'],
    ['https://books.example/', 'https://books.example/'],
    ['https://books.example/?page=2', null],
    ['https://books.example/#top', null],
    ['ftp://books.example', null],
    ['https://books .example', null],
    ['https:///club', null],
    [42, null],
  ])('%s is kept as %s', (typed, kept) => {
    expect(normaliseBaseUrl(typed)).toBe(kept);
  });
});
