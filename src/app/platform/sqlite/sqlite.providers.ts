/*
 * Makes SqliteBridge an alias of BrowserSqliteBridge, so injecting either yields the same
 * instance.
 */
import type { Provider } from '@angular/core';
import { BrowserSqliteBridge } from './browser-sqlite-bridge';
import { SqliteBridge } from './sqlite.types';

export const provideSqlite = (): Provider => ({ provide: SqliteBridge, useExisting: BrowserSqliteBridge });
