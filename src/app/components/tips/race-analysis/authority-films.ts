import { type SelectedAnalysis } from '#app/model/race-analyses';
import { COPYRIGHT_TYPE } from '#app/providers/media/copyright-manager/copyright-type';
import { Constants } from '#app/util/constants';

/** One of the racing authority's films about a race. */
export interface Programme {
  /** Translation key. */
  label: string;
  /** The notice to agree to. */
  type: COPYRIGHT_TYPE;
  /** Empty as long as the film is not there. */
  address: string;
}

/** In the user's language. Those still to come are among them until the race has ended. */
export function authorityFilmsOf({
  proAnalysisRaceCard: race,
  proAnalysisViraVideo: films,
}: SelectedAnalysis): Programme[] {
  const isEnglish = Constants.isEnglish();
  const early = isEnglish ? films?.earlyProgramVideoUrlEn : films?.earlyProgramVideoUrl;
  const programmes = [
    { label: 'programmeEarly', type: COPYRIGHT_TYPE.VIRA_PROGRAMME_EARLY_VIDEO, address: early ?? '' },
    {
      label: 'programmeBanker',
      type: COPYRIGHT_TYPE.VIRA_PROGRAMME_BANKER_VIDEO,
      address: films?.bankerProgramVideoUrl ?? '',
    },
    {
      label: 'programmeBarrierTrial',
      type: COPYRIGHT_TYPE.VIRA_PROGRAMME_BARRIER_TRIAL_VIDEO,
      address: films?.barrierTrialProgramVideoUrl ?? '',
    },
  ];
  return programmes.filter(
    ({ type, address }) =>
      (!isEnglish || type !== COPYRIGHT_TYPE.VIRA_PROGRAMME_BANKER_VIDEO) && (address || !race?.isEnded),
  );
}
