/*
 * Gathers a set of standalone directives so that a component gets them all with one import. The
 * module declares nothing itself: it takes the directives in and hands the same ones on to
 * whatever imports it.
 */
import { NgModule } from '@angular/core';
import { ClickDebounceDirective } from './click-debounce.directive';
import { ClickOutsideDirective } from './click-outside.directive';
import { DismissDirective } from './dismiss.directive';
import { DragWithoutScrollDirective } from './drag-without-scroll.directive';
import { FocuserDirective } from './focuser.directive';
import { MarkupDirective, MarkupKeyDirective } from './markup.directive';
import { MultiLineEllipsisDirective } from './multi-line-ellipsis.directive';
import { TapDirective } from './tap.directive';
import { TextareaAutosizeDirective } from './textarea-autosize.directive';
import { TouchFeedbackDirective } from './touch-feedback.directive';

/**
 * One list feeds both `imports` and `exports`, since a module can only export what it also imports
 * or declares.
 */
const directives = [
  ClickDebounceDirective,
  ClickOutsideDirective,
  DismissDirective,
  DragWithoutScrollDirective,
  FocuserDirective,
  MarkupDirective,
  MarkupKeyDirective,
  MultiLineEllipsisDirective,
  TapDirective,
  TextareaAutosizeDirective,
  TouchFeedbackDirective,
];

/** All shared directives in one import. */
@NgModule({ imports: directives, exports: directives })
export class DirectivesModule {}
