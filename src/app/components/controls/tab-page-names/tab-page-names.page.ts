import { Component } from '@angular/core';

/** Names the pages of four tabs and shows nothing itself. */
@Component({ selector: 'app-tabs', template: '' })
export class TabsPage {
  readonly tab1Root = 'SmartChoicePage';
  readonly tab2Root = 'ViewsPage';
  readonly tab3Root = 'RaceDiscussionPage';
  readonly tab4Root = 'HappySharingPage';
}
