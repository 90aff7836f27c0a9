/** Whether the server's version is newer than the app's. Only major, minor and patch count; a missing part decides nothing. */
export function compareVersions(serverVersion: string, clientVersion: string): boolean {
  const [server, client] = [serverVersion, clientVersion].map((version) =>
    version.split('.').map((part) => parseInt(part, 10)),
  ) as [number[], number[]];
  for (let i = 0; i < 3; i++) {
    if (server[i] !== client[i]) return server[i]! > client[i]!;
  }
  return false;
}
