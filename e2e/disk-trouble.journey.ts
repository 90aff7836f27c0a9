/*
 * Makes the disk calls of the SQLite worker fail on demand and checks what the database does and
 * what its callers are told. The worker's script is changed on its way to the page, so the route
 * has to be set before the page is opened. The main part runs inside the page and returns all
 * outcomes at once, which are compared at the end.
 */
import { expect, it } from 'vitest';
import { openLabBrowser } from './support/lab/lab-browser';

/** Put before the worker's own code: a message { fail: method, name } makes that call to the disk fail from then on. */
const troubledDisk = `
  addEventListener('message', (event) => {
    const { fail, name } = event.data;
    if (!fail) return;
    event.stopImmediatePropagation();
    FileSystemSyncAccessHandle.prototype[fail] = () => { throw new DOMException('simulated', name); };
  });
`;

it('goes on in a fresh worker after a phone took the files away, and tells a full disk from damage', async () => {
  const { url, browser } = await openLabBrowser();
  // The added code comes first in the script, so its listener is called before the worker's own,
  // and stopImmediatePropagation keeps the message from the latter.
  await browser.route('**/sqlite.worker.js', async (route) => {
    const answer = await route.fetch();
    await route.fulfill({ response: answer, body: troubledDisk + (await answer.text()) });
  });
  const [page] = browser.pages();
  await page.goto(url);
  const seen = await page.evaluate(async () => {
    const { bridge } = window;
    // The failure lasts as long as the worker that received it. A fresh worker starts without it,
    // which is why it is set again before each case.
    const makeFail = (fail: string, name: string) =>
      (bridge.link as unknown as { worker: Worker }).worker.postMessage({ fail, name });
    const outcome = (work: Promise<unknown>) =>
      work.then(
        () => 'done',
        (error: { reason?: string }) => error.reason,
      );

    // Opened and closed once, so that the file exists before it is attached below.
    await (await bridge.open({ name: 'User.db' })).close();
    const racing = await bridge.open({ name: 'Racing.db' });
    await racing.executeSql("ATTACH DATABASE 'User.db' AS User");
    await racing.executeSql('CREATE TABLE User.Note (ID INTEGER PRIMARY KEY)');
    const insert = (id: number) => racing.executeSql('INSERT INTO Note VALUES (?)', [id]);
    const count = async () => (await racing.executeSql('SELECT count(*) AS n FROM Note')).rows.item(0)['n'];
    await insert(1);

    makeFail('read', 'InvalidStateError');
    // Two reads are under way at the loss, and both must still be answered with the one row.
    const afterLoss = await Promise.all([count(), count()]);
    makeFail('read', 'InvalidStateError');
    const transaction = await outcome(
      racing.transaction((tx) => tx.executeSql('INSERT INTO Note VALUES (2)')),
    );

    // Nobody can tell whether a single write reached the disk, so it is the caller's to repeat.
    makeFail('read', 'InvalidStateError');
    // The first insert reports `io`, and the caller's repeat succeeds. Had the first one reached
    // the table, the same ID would have been refused.
    const writes = [await outcome(insert(3)), await outcome(insert(3))];

    makeFail('write', 'QuotaExceededError');
    const full = [
      await outcome(insert(4)),
      await outcome(racing.batch([{ sql: 'INSERT INTO Note VALUES (5)' }])),
    ];
    // Rows 1, 2 and 3 are there, and 4 and 5 are not. That the count is answered at all shows that
    // a full disk does not stop reading.
    return { afterLoss, transaction, writes, full, notes: await count() };
  });
  expect(seen).toEqual({
    afterLoss: [1, 1],
    transaction: 'done',
    writes: ['io', 'done'],
    full: ['full', 'full'],
    notes: 3,
  });
});
