import { ClientDbError } from '#app/util/enums/device';

interface SystemLog {
  systemLog(id: number, text: string, type: ClientDbError): unknown;
}

/** Id of debug lines in the system log. */
const DEBUG_TRACE = -5;

/** Notes a step of the user on a screen, such as a change of tab. Nothing waits for it, and its failure is nobody's. */
export function setPageFootprint(socketService: SystemLog, _store: unknown, activity: string): void {
  void Promise.resolve(
    socketService.systemLog(DEBUG_TRACE, `[UserActivity] ${activity}`, ClientDbError.DebugInfo),
  ).catch(() => undefined);
}
