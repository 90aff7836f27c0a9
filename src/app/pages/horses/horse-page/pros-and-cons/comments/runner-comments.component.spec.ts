/*
 * Checks the comments on a runner against a fake server whose answers the tests release by hand,
 * so that they can arrive late, out of order or not at all. render wires the fakes and returns the
 * handles: show switches the runner and waits until its comments are asked for, answers holds the
 * open requests, and kept plays the device's own store. The tests then read the rendered text, and
 * the calls that reached setArticleReaction.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { type ArticleReaction } from '#protocol/race-day';
import { DbProvider } from '#app/providers/data/db';
import { ArticlesAndLikes } from '#app/providers/tips/articles-and-likes/articles-and-likes';
import { TipsterPictures } from '#app/providers/tips/tipster-pictures/tipster-pictures';
import { TipsterProfileOpener } from '#app/providers/tips/tipster-profile-opener/tipster-profile-opener';
import { WebSocketService } from '#app/services/web-socket.service';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { RunnerCommentsComponent } from './runner-comments.component';

const HIDDEN = 51;

const comment = (tipsterID: number, text = '') => ({
  ...{ tipsterID, tipsterName: `Tipster ${tipsterID}`, text },
  ...{ likeCount: 3, dislikeCount: 0, like: false, dislike: false },
});

function render() {
  /** What the server has been asked, and how it answers. */
  const answers = new Map<number, (comments: ArticleReaction[] | null) => void>();
  const setArticleReaction = vi.fn();
  const server = {
    setArticleReaction,
    connectionStatusSubject: new Subject(),
    isReachable: () => true,
  };
  /** What the device has of them. */
  const kept = new Map<number, ArticleReaction[]>();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: TipsterProfileOpener, useValue: {} },
      { provide: TipsterPictures, useValue: { shown: () => '', fetch: async () => '' } },
      { provide: WebSocketService, useValue: server },
      {
        provide: DbProvider,
        useValue: {
          getTipsterPreferences: async () => [{ Tipster: HIDDEN, TipsterType: TIPSTER_FAV_TYPE.HIDE }],
        },
      },
      {
        provide: ArticlesAndLikes,
        useValue: {
          readComments: async ({ raceHorseId }: { raceHorseId: number }) => kept.get(raceHorseId) ?? null,
          // Kept as a copy, so that what the component later changes on its own objects does not
          // reach the store.
          keepComments: async ({ raceHorseId }: { raceHorseId: number }, comments: ArticleReaction[]) =>
            void kept.set(raceHorseId, structuredClone(comments)),
          // Stays pending until a test calls the stored resolver. A second request for the same
          // runner replaces the resolver of the first in the map, so a test that needs the older
          // one has to hold on to it.
          fetchComments: ({ raceHorseId }: { raceHorseId: number }) =>
            new Promise((resolve) => answers.set(raceHorseId, resolve)),
        },
      },
    ],
  });
  const component = TestBed.createComponent(RunnerCommentsComponent);
  const host = component.nativeElement as HTMLElement;
  const show = async (raceHorseId: number) => {
    component.componentRef.setInput('raceHorseId', raceHorseId);
    component.detectChanges();
    await expect.poll(() => answers.has(raceHorseId)).toBe(true);
  };
  const texts = (selector: string) => {
    component.detectChanges();
    // While something is marked as former, nothing counts as seen, and polls go on waiting.
    const isSeen = !host.querySelector('.former');
    return isSeen ? [...host.querySelectorAll(selector)].map(({ textContent }) => textContent.trim()) : [];
  };
  return { host, show, texts, answers, kept, setArticleReaction };
}

it("never shows another runner's comments, nor those of a tipster whom the user has hidden", async () => {
  const { show, texts, answers } = render();
  await show(1);
  await show(2);
  answers.get(2)!([49, HIDDEN, 99, 100].map((id) => comment(id, `second, by ${id}`)));
  // The hidden tipster's comment is gone, and 100 stands before 99, although the answer had them
  // the other way round.
  await expect.poll(() => texts('li p')).toEqual(['second, by 49', 'second, by 100', 'second, by 99']);
  // Runner 1 is answered only after runner 2 has been shown; its comment must not turn up, neither
  // now nor under runner 3.
  answers.get(1)!([comment(49, 'first')]);
  await show(3);
  expect(texts('li p')).toEqual([]);
  answers.get(3)!(null);
  await expect.poll(() => texts('.ui-notice button')).toEqual(['loadAgain']);
});

it('sends one reaction at a time, and leaves all as it was when it fails', async () => {
  const { host, show, texts, answers, setArticleReaction } = render();
  await show(1);
  answers.get(1)!([comment(50)]);
  await expect.poll(() => texts('.reaction')).toHaveLength(2);
  const [like, dislike] = host.querySelectorAll<HTMLElement>('.reaction');
  const counts = () => texts('.reaction > :last-child');

  // A placeholder: the promise below runs its executor at once and puts its own reject here.
  let fail = (_: unknown) => {};
  setArticleReaction.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  like!.click();
  // The first tap is still unanswered, so this one is not sent: the five taps of this test make
  // four calls.
  like!.click();
  fail({ result: false });
  // A timer runs after the pending promise callbacks, so the failure has been dealt with by then.
  await new Promise((resolve) => setTimeout(resolve));
  expect(counts()).toEqual(['3', '0']);

  // The counts are those of the answer, not 3 + 1: others may have reacted in the meantime.
  setArticleReaction.mockResolvedValueOnce({ like: true, likeCount: 5, dislike: false, dislikeCount: 1 });
  like!.click();
  await expect.poll(counts).toEqual(['5', '1']);
  expect(like!.getAttribute('aria-pressed')).toBe('true');
  setArticleReaction.mockResolvedValueOnce({ like: true, likeCount: 5, dislike: true, dislikeCount: 2 });
  dislike!.click();
  await expect.poll(counts).toEqual(['5', '2']);
  // The like is still set, as the dislike did not replace it, so this tap takes it back and sends
  // -1. The calls list the change in likes, the change in dislikes, the runner and the tipster.
  like!.click();
  expect(setArticleReaction.mock.calls).toEqual([
    [1, 0, 1, 50],
    [1, 0, 1, 50],
    [0, 1, 1, 50],
    [-1, 0, 1, 50],
  ]);
});

it('shows a like that was given while older counts were on their way', async () => {
  const { host, show, texts, answers, kept, setArticleReaction } = render();
  // With comments on the device, there is something to tap while the server's answer is still
  // open.
  kept.set(1, [comment(50)]);
  await show(1);
  await expect.poll(() => texts('.reaction')).toHaveLength(2);
  const late = answers.get(1)!;
  setArticleReaction.mockResolvedValueOnce({ like: true, likeCount: 4, dislike: false, dislikeCount: 0 });
  host.querySelector<HTMLElement>('.like')!.click();
  // A new resolver shows that the comments were asked for again after the like. The older request
  // is then answered with 3 likes, which must not overwrite the 4.
  await expect.poll(() => answers.get(1) !== late).toBe(true);
  late([comment(50)]);
  await new Promise((resolve) => setTimeout(resolve));
  expect(texts('.reaction > :last-child')).toEqual(['4', '0']);
});
