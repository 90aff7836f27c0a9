import { DOWNLOADS } from '#protocol/downloads';
import { RACING_TABLES } from '#protocol/schema/index';
import { addDays, daysBetween, weekday } from './clock';
import { CONGHUA, SHA_TIN } from './courses';
import { gearOn, type Horse } from './horses';
import { runnerIdOf, trialIdOf } from './ids';
import type { Random } from './random';
import type { FileWriter, Messages } from './writer';
import { JOCKEYS } from './words/people';
import { TRIAL_COMMENTS } from './words/races';

/** Root-relative, as all addresses of our own: the app resolves them against its server. */
export const CLIP = DOWNLOADS.sampleClip;

/** So many days back. */
export const TRIALS_SINCE = 450;

/** Barrier trials on Tuesdays and Fridays, some of them at Conghua. Newcomers go first. */
export function writeTrials(
  random: Random,
  writer: FileWriter,
  messages: Messages,
  horses: readonly Horse[],
  today: string,
  /** The first day whose trials are not known yet. */
  since = '',
): void {
  const oldest = addDays(today, -TRIALS_SINCE);
  for (let day = since > oldest ? since : oldest; day < today; day = addDays(day, 1)) {
    const recent = daysBetween(day, today) <= 14;
    if (weekday(day) !== 2 && !(recent && weekday(day) === 5)) continue;
    const own = random.fork(day);
    const free = candidates(own, horses, day, 48);
    const atBoth = own.chance(0.25);
    for (const course of atBoth ? [SHA_TIN, CONGHUA] : [SHA_TIN]) {
      const batches = course === CONGHUA ? 2 : 3 + own.int(0, 1);
      for (let batch = 1; batch <= batches && free.length >= 6; batch++) {
        const field = free.splice(0, own.int(7, 9));
        writeBatch(
          own,
          writer,
          messages,
          { trialId: trialIdOf(day, course, batch), day, course, batch },
          field,
        );
      }
    }
  }
}

/** Enough horses for the batches of a day, out of those that have not raced that week. */
function candidates(random: Random, horses: readonly Horse[], day: string, wanted: number): Horse[] {
  // Later newcomers must not change who ran that day.
  const [settled, weekAgo] = [addDays(day, -20), addDays(day, -7)];
  const known = horses.filter(({ arrived }) => arrived < settled);
  const newcomers = known.filter(({ fit }) => fit >= day);
  const found = random.shuffled(newcomers).slice(0, Math.ceil(wanted / 2));
  const from = random.int(0, known.length - 1);
  for (let i = 0; i < known.length && found.length < wanted; i++) {
    // A step that shares no factor with any number of horses below it visits all of them.
    const horse = known[(from + i * 7919) % known.length];
    if (horse.fit >= day || horse.leaves <= day) continue;
    const isTired = horse.outings.some((outing) => outing.day <= day && outing.day > weekAgo);
    if (!isTired) found.push(horse);
  }
  return random.shuffled(found);
}

interface Batch {
  trialId: number;
  day: string;
  course: number;
  batch: number;
}

function writeBatch(
  random: Random,
  writer: FileWriter,
  messages: Messages,
  { trialId, day, course, batch }: Batch,
  field: readonly Horse[],
): void {
  const isAllWeather = course === CONGHUA ? batch > 1 : random.chance(0.6);
  const metres = random.pick([800, 1000, 1200, 1600]);
  const sections = metres === 1000 ? [200, 400, 400] : Array<number>(metres / 400).fill(400);
  const times = sections.map((length, i) => Math.round(length * (i ? 5.95 : 6.5) + random.around(25)));
  const total = times.reduce((sum, time) => sum + time, 0);
  writer.insert(RACING_TABLES.BarrierTrial, {
    ID: trialId,
    TrialDate: `${day} 06:00:00`,
    RaceCourse: course,
    BatchNo: batch,
    Distance: metres,
    IsAllWeather: isAllWeather ? 1 : 0,
    TrackCondition: isAllWeather ? random.pick([9, 10]) : random.pick([2, 2, 4]),
    SectionTime: times,
    VideoUrl: batch === 1 ? CLIP : null,
  });

  const order = [...field]
    .map((horse) => ({ horse, effort: horse.ability + random.around(15) }))
    .sort((a, b) => b.effort - a.effort);
  const draws = random.shuffled(order.map((_, i) => i + 1));
  const calls = positions(order.map(({ horse }) => horse));
  // Now and then everything happens at once: a dead heat, a withdrawal, a draw that nobody noted.
  const isOdd = (daysBetween('2020-01-01', day) + batch) % 12 === 5;
  let behind = 0;
  order.forEach(({ horse }, i) => {
    const isLast = i === order.length - 1;
    const shared = isOdd && i === 3;
    if (i && !shared) behind += random.pick([25, 50, 75, 125, 200]);
    const withdrawn = isOdd && isLast;
    const jockey = random.int(0, JOCKEYS.length - 1);
    const comment = random.pick(commentsFor([calls[0][i], calls[1][i]], order.length));
    writer.insert(RACING_TABLES.BarrierTrialHorse, {
      ID: runnerIdOf(trialId, i),
      BarrierTrialID: trialId,
      HorseID: horse.id,
      JockeyID: jockey + 1,
      TrainerID: horse.trainer + 1,
      Draw: isOdd && !i ? null : draws[i],
      FinishPlace: withdrawn ? null : shared ? i : i + 1,
      RunOrder: withdrawn ? [] : [...calls.map((call) => call[i]), shared ? i : i + 1],
      LoseLength: withdrawn ? 9999 : behind,
      FinishTime: withdrawn ? null : total + Math.round(behind * 0.16),
      HorseGear: gearOn(horse, day).join('/') || null,
      ResultType: isOdd && i > 4 ? i % 3 : horse.fit >= day && isLast ? 2 : 1,
      RunCommentMsgID: withdrawn ? null : messages.id(comment),
      Scratched: withdrawn ? 1 : 0,
    });
    if (!withdrawn) horse.outings.push({ day, course, metres, jockey, number: batch, trialId });
  });
}

/** What may be said of a horse with these positions before the finish: the last two comments tell where it ran. */
function commentsFor([first, later]: readonly number[], runners: number): typeof TRIAL_COMMENTS {
  const led = first === 1;
  const wasLast = Math.min(first, later) > runners * 0.65;
  return TRIAL_COMMENTS.filter((_, i) => i < 3 || (i === 3 ? led : wasLast));
}

/** Places at the two calls before the finish: at first as the horses like to run, then half-way to the result. */
function positions(order: readonly Horse[]): number[][] {
  return [0, 0.5].map((done) => {
    const where = order.map(({ style }, i) => style * order.length * (1 - done) + i * done);
    return where.map(
      (own, i) => 1 + where.filter((other, j) => other < own || (other === own && j < i)).length,
    );
  });
}
