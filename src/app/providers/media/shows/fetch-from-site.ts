const LIMIT = 30_000;

/** Asks the maker's web site itself, past all caches. Rejects unless it answers with what was asked for. */
export async function fetchFromSite(address: string): Promise<Response> {
  const response = await fetch(address, { cache: 'no-store', signal: AbortSignal.timeout(LIMIT) });
  if (!response.ok) throw new Error(`${response.status} from ${address}`);
  return response;
}
