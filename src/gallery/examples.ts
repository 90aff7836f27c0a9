import type { Type } from '@angular/core';
import { BarrierTrialsExample } from './examples/barrier-trials.example';
import { ButtonsExample } from './examples/buttons.example';
import { ComparisonExample } from './examples/comparison.example';
import { FieldsExample } from './examples/fields.example';
import { FrameExample } from './examples/frame.example';
import { HorseHeadExample } from './examples/horse-head.example';
import { ListsExample } from './examples/lists.example';
import { MainHeaderExample } from './examples/main-header.example';
import { MarksExample } from './examples/marks.example';
import { NoticesExample } from './examples/notices.example';
import { OverlaysExample } from './examples/overlays.example';
import { PastRacesExample } from './examples/past-races.example';
import { RaceCardExample } from './examples/race-card.example';
import { RaceHeaderExample } from './examples/race-header.example';
import { RecordBarsExample } from './examples/record-bars.example';
import { RunnersExample } from './examples/runners.example';
import { SwipeExample } from './examples/swipe.example';
import { TabsExample } from './examples/tabs.example';
import { TrackworkStripExample } from './examples/trackwork-strip.example';
import { TypeExample } from './examples/type.example';

/** One entry a family of widgets. A new widget gets its example here. */
export const examples: readonly { title: string; component: Type<unknown>; isWide?: true }[] = [
  { title: 'Main header', component: MainHeaderExample, isWide: true },
  { title: 'Tabs', component: TabsExample },
  { title: 'Runners', component: RunnersExample },
  { title: 'Lists and facts', component: ListsExample },
  { title: 'Buttons and choices', component: ButtonsExample },
  { title: 'Fields', component: FieldsExample },
  { title: 'Overlays', component: OverlaysExample },
  { title: 'Swipe row', component: SwipeExample },
  { title: 'Notices and waiting', component: NoticesExample },
  { title: 'Marks and countdown', component: MarksExample },
  { title: 'Around the pages', component: FrameExample },
  { title: 'Type and colour', component: TypeExample },
  { title: 'Race card header and odds', component: RaceHeaderExample, isWide: true },
  { title: 'Race card', component: RaceCardExample, isWide: true },
  { title: 'Head of a horse', component: HorseHeadExample, isWide: true },
  { title: 'Past races', component: PastRacesExample, isWide: true },
  { title: 'Trackwork between runs', component: TrackworkStripExample, isWide: true },
  { title: 'Barrier trials', component: BarrierTrialsExample, isWide: true },
  { title: 'Records over their notes', component: RecordBarsExample, isWide: true },
  { title: 'Runners compared', component: ComparisonExample, isWide: true },
];
