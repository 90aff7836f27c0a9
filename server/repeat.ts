/**
 * Does `work` at once and then again and again, until the function that it returns is called. Nobody waits for it, so a
 * failure is only written down, once for as long as it lasts. The next time may go well: a full disk has room again one day.
 */
export function repeat(name: string, every: number, work: () => void): () => void {
  let failure = '';
  const attempt = () => {
    try {
      work();
      failure = '';
    } catch (error) {
      if (String(error) !== failure) console.error(`${name} failed:`, error);
      failure = String(error);
    }
  };
  attempt();
  const timer = setInterval(attempt, every);
  return () => clearInterval(timer);
}
