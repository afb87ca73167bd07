// @vitest-environment node
import { expect, it } from 'vitest';
import { findGames, type Wanted } from './storeFront';

/**
 * A test names just what matters to it; the rest is a search without words in the German region,
 * with no pictures.
 */
const find = (wanted: Partial<Wanted>) => findGames({ words: '', region: 'de', ...wanted }, () => '');

it('finds, filters and sorts by the prices of the region', () => {
  // An array is also compared by length, so exactly one game may be found.
  expect(find({ words: 'tide tactics' })).toMatchObject([{ name: 'Tide & Tactics', price: '13,39€' }]);
  expect(find({ words: 'tide', region: 'gb' })).toMatchObject([{ price: '£11.38' }]);
  expect(find({ price: 'free' }).every(({ free }) => free)).toBe(true);
  expect(find({ price: 'sale' }).every(({ discount }) => discount > 0)).toBe(true);
  expect(find({ tag: 1667 }).map(({ name }) => name)).toContain('Ghost Motel');
  expect(find({ tag: 1667 }).map(({ name }) => name)).not.toContain('Tiny Orchard');

  // The comma has to become a point, or parseFloat would stop there and read 13,39€ as 13. An
  // empty price becomes NaN.
  const costs = find({ order: 'price-desc' }).map(({ price }) => Number.parseFloat(price.replace(',', '.')));
  const known = costs.filter((cost) => !Number.isNaN(cost));
  expect(known).toEqual(known.toSorted((a, b) => b - a));
  // What is not announced yet costs nothing that could be compared.
  expect(costs.slice(known.length).every(Number.isNaN)).toBe(true);
});
