import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { CustomSelectPopoverPage } from './custom-select-popover.page';

/** Loads the list as a page of its own. */
@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CustomSelectPopoverPage }])] })
export class CustomSelectPopoverPageModule {}
