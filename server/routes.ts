import { Hono } from 'hono';
import { HTTPException } from 'hono/http-exception';
import { accountRoutes } from './accounts/account-calls';
import { appFiles } from './app-files';
import { type AppServer } from './app-server';
import { controlDoor } from './control/control-door';
import { openFiles } from './downloads/open-files';
import { racingFiles } from './downloads/racing-files';
import { userFiles } from './downloads/user-files';
import { restDoor } from './link/rest-door';

/** All that the server answers over HTTP. */
export function routes(server: AppServer, appFolder?: string): Hono {
  const app = new Hono();
  app.onError((error, context) => {
    if (error instanceof HTTPException) return error.getResponse();
    // Only how the path begins: a socket's address holds the secret further on.
    console.error(`${context.req.method} ${context.req.path.split('/', 3).join('/')} failed:`, error);
    return context.text('The server failed.', 500);
  });
  // Without the status, a HEAD would fail.
  app.get('/health', (context) => context.text('ok', 200));
  app.route('/', accountRoutes(server));
  app.route('/', restDoor(server));
  app.route('/', racingFiles(server));
  app.route('/', userFiles(server));
  app.route('/', openFiles(server));
  app.route('/', controlDoor(server));
  if (appFolder) app.route('/', appFiles(appFolder));
  return app;
}
