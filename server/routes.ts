import { Hono } from 'hono';
import { accountRoutes } from './accounts/account-calls';
import { type AppServer } from './app-server';
import { restDoor } from './link/rest-door';

export function routes(server: AppServer, appFolder?: string): Hono {
  const app = new Hono();
  app.onError((error, context) => {
    console.error(
      `${context.req.method} ${context.req.path.split('/').slice(0, 3).join('/')} failed:`,
      error,
    );
    return context.text('The server failed.', 500);
  });
  app.get('/health', (context) => context.text('ok'));
  app.route('/', accountRoutes(server));
  app.route('/', restDoor(server));
  void appFolder;
  return app;
}
