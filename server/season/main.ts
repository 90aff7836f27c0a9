import { makeSeason } from './make-season';
import { seasonFolder } from './options';

/**
 * npm run season [-- --first] [-- --seed=7]
 * Makes the sample season anew, under DATA_DIR: what members noted on earlier sample meetings leads nowhere then.
 * `--first` puts the first race some minutes ahead.
 */
const seed = process.argv.find((one) => one.startsWith('--seed='))?.slice('--seed='.length);
const folder = seasonFolder(process.env['DATA_DIR'] ?? '.data');
const started = Date.now();
const made = makeSeason({
  folder,
  fromFirstRace: process.argv.includes('--first'),
  ...(seed ? { seed: Number(seed) } : {}),
});
console.log(
  `${made.rows} rows for ${made.raceDate} in ${((Date.now() - started) / 1000).toFixed(1)} s: ${folder}`,
);
