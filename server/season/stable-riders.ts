import { daysBetween } from './clock';
import type { Horse } from './horses';
import { ASSISTANT } from './trackwork';
import { TRAINERS } from './words/people';
import type { FileWriter, RowValues } from './writer';

/** Every so many days each of them would ride, if one of the staff did. */
const TURNS = 9;

/**
 * Puts the trainer and the assistant trainer on some of the horses that the staff would have ridden. The day decides, so
 * that a day stays as it is when the next one comes; a trainer rides from the day on which the horse came to him.
 */
export function stableRiders(writer: FileWriter): (horse: Horse, rows: RowValues[]) => RowValues[] {
  const moves = writer.all('SELECT HorseID, MAX(ChangeDate) AS Day FROM TrainerChange GROUP BY HorseID');
  const arrivals = new Map(moves.map((move) => [move['HorseID'], String(move['Day'])]));
  return (horse, rows) => {
    const since = arrivals.get(horse.id) ?? '';
    const { chinese, short } = TRAINERS[horse.trainer];
    for (const row of rows) {
      if (row['JockeyName'] !== ASSISTANT.name) continue;
      const date = String(row['WorkoutDate']);
      const turn = (daysBetween('2020-01-01', date.slice(0, 10)) + horse.id) % TURNS;
      if (turn === 0 && date > since) Object.assign(row, { JockeyName: chinese, JockeyAbbrName: short });
      if (turn === 4) Object.assign(row, { JockeyName: '副練馬師', JockeyAbbrName: '副練' });
    }
    return rows;
  };
}
