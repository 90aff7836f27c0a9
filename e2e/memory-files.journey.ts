/*
 * Takes the browser's synchronous file access away and runs the database bridge through its whole
 * range: open, attach, export, import, delete and list. The answers are gathered in the page and
 * compared at once at the end.
 */
import { expect, it } from 'vitest';
import { openLabBrowser } from './support/lab/lab-browser';

it('offers whole databases in memory where the browser keeps no files', async () => {
  const { url, browser } = await openLabBrowser();
  await browser.route('**/sqlite.worker.js', async (route) => {
    const answer = await route.fetch();
    // The deletion stands before the worker's own code, so the method is already gone when that
    // code starts.
    const body = `delete FileSystemFileHandle.prototype.createSyncAccessHandle;${await answer.text()}`;
    await route.fulfill({ response: answer, body });
  });
  const [page] = browser.pages();
  await page.goto(url);
  const seen = await page.evaluate(async () => {
    const { bridge } = window;
    const storage = await bridge.ready();
    const racing = await bridge.open({ name: 'Racing.db' });
    await racing.executeSql('CREATE TABLE Race (ID INTEGER PRIMARY KEY)');
    await racing.executeSql('INSERT INTO Race VALUES (1), (2)');
    const user = await bridge.open({ name: 'copies/User.db' });
    await user.executeSql('CREATE TABLE Note (ID INTEGER PRIMARY KEY)');
    await user.close();
    await racing.executeSql("ATTACH DATABASE 'copies/User.db' AS User");

    const file = await bridge.export('Racing.db');
    await racing.executeSql('DELETE FROM Race');
    // The export still holds both rows, so the import undoes the DELETE. The insert that follows
    // needs the attachment to have outlasted the replaced file.
    await bridge.import('Racing.db', [file], { length: file.length });
    await racing.transaction((tx) => tx.executeSql('INSERT INTO User.Note VALUES (7)'));
    // Two races joined with one note make two rows, hence a count of 2 beside note 7.
    const { rows } = await racing.executeSql(
      'SELECT count(*) AS races, Note.ID AS note FROM Race, User.Note',
    );
    // Detached first, since the file is deleted next; only Racing.db may then be listed.
    await racing.executeSql('DETACH DATABASE User');
    await bridge.delete('copies/User.db');
    return { storage, ...rows.item(0), files: await bridge.list() };
  });
  expect(seen).toEqual({ storage: 'memory', races: 2, note: 7, files: ['Racing.db'] });
});
