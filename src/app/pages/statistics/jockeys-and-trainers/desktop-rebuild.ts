import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';

/** In the Windows build, the page is made anew when its window changes between the width of a phone and a tablet. */
@Injectable()
export class DesktopRebuild {
  private readonly router = inject(Router);
  private readonly navParams = inject(CustomNavParamService);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly isWindows = inject(CustomPlatformService).is('windows');
  private isMobile = this.responsive.isMobile();

  async follow(meeting: { raceDate: string; selectedRaceId: number }): Promise<void> {
    const isMobile = this.responsive.isMobile();
    if (!this.isWindows || isMobile === this.isMobile) return;
    this.isMobile = isMobile;
    // Away and back: the router would keep a page that it need not leave.
    if (!(await this.router.navigateByUrl('/blank', { skipLocationChange: true }))) return;
    const state = {
      ...meeting,
      isEntryCard: false,
      popPrevious: true,
      isModal: false,
      automatePages: false,
      isChangedView: true,
    };
    await this.navParams.navigateRoot(`/jockey-trainer/${Date.now()}`, { state, replaceUrl: true });
  }
}
