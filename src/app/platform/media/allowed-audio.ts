const SILENCE =
  'data:audio/wav;base64,UklGRiwAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YQgAAACAgICAgICAgA==';

/**
 * For sounds that follow no tap. iPhones refuse them, unless the same element has played in a tap before: so this one
 * plays a moment of silence in the first tap of all. Whoever has it play anything else says that it isn't muted.
 */
export function allowedAudio(): HTMLAudioElement {
  const audio = new Audio();
  const playSilence = ({ isTrusted }: Event) => {
    // A click by a script counts for nothing.
    if (!isTrusted) return;
    removeEventListener('click', playSilence, true);
    if (!audio.paused) return;
    audio.muted = true;
    audio.src = SILENCE;
    audio.play().then(
      () => audio.pause(),
      // A sound that was wanted in the same tap has taken its place.
      () => undefined,
    );
  };
  addEventListener('click', playSilence, true);
  return audio;
}
