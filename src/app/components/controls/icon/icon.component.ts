/*
 * Draws one of a fixed set of line icons as an inline SVG path. The table of path data is the
 * single source: its keys make up the type of permitted names, and the `name` setter looks up the
 * path and keeps it in a field that the template binds to `d`.
 */
import { Component, Input } from '@angular/core';

/** One pen for all: 24 by 24, a round stroke of 2 in the colour of the text around it. */
const drawings = {
  back: 'M15 5l-7 7 7 7',
  forward: 'M9 5l7 7-7 7',
  up: 'M5 15l7-7 7 7',
  down: 'M5 9l7 7 7-7',
  close: 'M6 6l12 12M18 6L6 18',
  check: 'M5 12.5l4.5 4.5L19 7.5',
  plus: 'M12 5v14M5 12h14',
  minus: 'M5 12h14',
  more: 'M5 12h.01M12 12h.01M19 12h.01',
  menu: 'M4 7h16M4 12h16M4 17h16',
  lines: 'M4 6h.01M9 6h11M4 12h.01M9 12h11M4 18h.01M9 18h11',
  'double-lines': 'M4 5h16M4 9.5h9M4 15h16M4 19.5h9',
  boxes: 'M4 4h6.5v6.5H4zM13.5 4H20v6.5h-6.5zM4 13.5h6.5V20H4zM13.5 13.5H20V20h-6.5z',
  table: 'M4 5h16v14H4zM4 9.5h16M10 5v14M15 5v14',
  search: 'M11 18a7 7 0 1 0 0-14 7 7 0 0 0 0 14zM16 16l4.5 4.5',
  eye: 'M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12zM12 15a3 3 0 1 0 0-6 3 3 0 0 0 0 6z',
  'eye-off':
    'M4 4l16 16M9.5 5.8A9 9 0 0 1 12 5.5c6 0 9.5 6.5 9.5 6.5a17 17 0 0 1-2.7 3.4M6 7.8A17 17 0 0 0 2.5 12S6 18.5 12 18.5a9 9 0 0 0 3.8-.8M10 10a3 3 0 0 0 4 4',
  download: 'M12 4v11M7.5 10.5L12 15l4.5-4.5M5 20h14',
  pin: 'M8.5 4h7M10 4v6l-3.5 4.5h11L14 10V4M12 14.5V20.5',
  refresh: 'M19.5 12a7.5 7.5 0 1 1-2.3-5.4L19.5 9M19.5 4v5h-5',
  pencil: 'M4.5 19.5l1-4.5L16 4.5l3.5 3.5L9 18.5z',
  words: 'M4 6.5h16M4 12h16M4 17.5h9',
  bell: 'M5 17.5h14c-1.6-1.6-2-3.5-2-7a5 5 0 0 0-10 0c0 3.5-.4 5.4-2 7zM10.5 21h3',
  settings:
    'M4 7h9M17 7h3M4 17h3M11 17h9M15 9a2 2 0 1 0 0-4 2 2 0 0 0 0 4zM9 19a2 2 0 1 0 0-4 2 2 0 0 0 0 4z',
  person: 'M12 12a4.5 4.5 0 1 0 0-9 4.5 4.5 0 0 0 0 9zM4 21a8 8 0 0 1 16 0',
  alert: 'M13 3L5.5 13.5H11L10 21l8.5-11H13z',
  thumb:
    'M3.5 10.5h3.2v9H3.5zM9 10.5l3.6-7.4c1.8 0 2.7 1.3 2.3 3L14.3 9H19a1.8 1.8 0 0 1 1.8 2.2l-1.5 7a1.8 1.8 0 0 1-1.8 1.3H9z',
  radio: 'M4 15v-3a8 8 0 0 1 16 0v3M4 14.5h3.5V20H6a2 2 0 0 1-2-2zM20 14.5h-3.5V20H18a2 2 0 0 0 2-2z',
  microphone: 'M12 3a3 3 0 0 1 3 3v5a3 3 0 0 1-6 0V6a3 3 0 0 1 3-3zM5.5 11a6.5 6.5 0 0 0 13 0M12 17.5V21',
  play: 'M8 5l11 7-11 7z',
  camera: 'M3.5 7h11v10h-11zM14.5 11l6-3.5v9l-6-3.5',
  ahead: 'M5 6l6 6-6 6M13 6l6 6-6 6',
  drone: 'M3 6h6M15 6h6M6 6v4h12V6M9.5 10v4.5h5V10M12 14.5V19',
  post: 'M18.5 4v16M4.5 12h10M10.5 8l4 4-4 4',
  pause: 'M8.5 5.5v13M15.5 5.5v13',
  stop: 'M6.5 6.5h11v11h-11z',
  bin: 'M4.5 7h15M9.5 7V4h5v3M6.5 7l1 13h9l1-13M10.5 11v5M13.5 11v5',
  offline:
    'M4 4l16 16M12 19h.01M8.5 15.5a5 5 0 0 1 5-1.3M5 12a10 10 0 0 1 4.4-2.6M13 8.9a10 10 0 0 1 6 3.1M2 8.5a15 15 0 0 1 4.3-2.7M10.5 4.6A15 15 0 0 1 22 8.5',
} as const;

/**
 * Derived from the table, so a key added there is a permitted name at once, and code that still
 * uses a removed one no longer compiles.
 */
export type IconName = keyof typeof drawings;

/** A sign for a control. The control itself carries the label. */
@Component({
  selector: 'app-icon',
  template: `<svg viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="path" /></svg>`,
  styleUrl: './icon.component.scss',
})
export class IconComponent {
  /**
   * The `string` annotation is needed: `as const` gives each path its own literal type, and the
   * field would otherwise accept no drawing but this one. Three dots stand here until the setter
   * runs.
   */
  path: string = drawings.more;

  /**
   * Runs again when the bound name changes, as when a fold head goes from 'down' to 'up'. A name
   * that slips past the type check finds no path, and Angular then drops the `d` attribute, so
   * nothing is drawn.
   */
  @Input({ required: true }) set name(name: IconName) {
    this.path = drawings[name];
  }
}
