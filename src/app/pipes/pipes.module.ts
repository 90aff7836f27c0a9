/*
 * Bundles standalone pipes so that a component gets them through one import. A pipe that is not in
 * the list, such as CustomNumberPipe, has to be imported by itself.
 */
import { NgModule } from '@angular/core';
import { GetHorseOverseasDataPipe } from './get-horse-overseas-data.pipe';
import { RemoveHorseCommentHorsePrefixCnPipe } from './remove-horse-comment-horse-prefix-cn.pipe';
import { SanitizeHtmlPipe } from './sanitize-html.pipe';
import { SeasonRaceNumPipe } from './season-race-num.pipe';
import { SliceEnNamePipe } from './slice-en-name.pipe';
import { TrimPipe } from './trim.pipe';

/**
 * Serves as imports and exports alike, because a module can export only what it declares or
 * imports.
 */
const pipes = [
  GetHorseOverseasDataPipe,
  RemoveHorseCommentHorsePrefixCnPipe,
  SanitizeHtmlPipe,
  SeasonRaceNumPipe,
  SliceEnNamePipe,
  TrimPipe,
];

/** All pipes in one import, for a screen that needs several. */
@NgModule({ imports: pipes, exports: pipes })
export class PipesModule {}
