import { lpad } from './texts';

const OUTCOMES = 999_999;
/** The largest multiple of OUTCOMES that fits: what lies above would make low numbers likelier. */
const FAIR = Math.floor(2 ** 32 / OUTCOMES) * OUTCOMES;

/** Six digits that nobody can foresee. */
export function drawFirstPassword(): string {
  const [drawn] = crypto.getRandomValues(new Uint32Array(1)) as unknown as [number];
  return drawn < FAIR ? lpad(drawn % OUTCOMES, 6) : drawFirstPassword();
}
