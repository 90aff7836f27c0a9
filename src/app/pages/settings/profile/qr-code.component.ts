import { Component, Input } from '@angular/core';
import { qrSquares } from './qr-squares';

/** Scanners want a light margin of so many squares. */
const MARGIN = 4;

/** A text as a square that phones can scan. */
@Component({
  selector: 'qr-code',
  template: `
    <svg role="img" [attr.viewBox]="box" [attr.width]="size" [attr.height]="size" [attr.aria-label]="label">
      <rect width="100%" height="100%" fill="#fff" />
      <path fill="#000" shape-rendering="crispEdges" [attr.d]="path" />
    </svg>
  `,
  styles: `
    svg {
      display: block;
    }
  `,
})
export class QrCodeComponent {
  /** In pixels. */
  @Input() size = 128;
  @Input() label = '';

  protected box = '';
  protected path = '';

  @Input({ required: true }) set text(text: string) {
    const squares = qrSquares(text);
    const side = squares.length + 2 * MARGIN;
    this.box = `0 0 ${side} ${side}`;
    const dark = squares.flatMap((row, y) => row.flatMap((isDark, x) => (isDark ? [[x, y]] : [])));
    this.path = dark.map(([x, y]) => `M${x! + MARGIN} ${y! + MARGIN}h1v1h-1z`).join('');
  }
}
