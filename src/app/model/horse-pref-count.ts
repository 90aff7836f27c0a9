/** How many horses of a race carry each colour, and how many are hidden. */
export class HorsePrefCount {
  yellowCount = 0;
  pinkCount = 0;
  greenCount = 0;
  orangeCount = 0;
  blueCount = 0;
  purpleCount = 0;
  hideCount = 0;

  addYellowCount(): void {
    this.yellowCount++;
  }

  addPinkCount(): void {
    this.pinkCount++;
  }

  addGreenCount(): void {
    this.greenCount++;
  }

  addOrangeCount(): void {
    this.orangeCount++;
  }

  addBlueCount(): void {
    this.blueCount++;
  }

  addPurpleCount(): void {
    this.purpleCount++;
  }

  addHideCount(): void {
    this.hideCount++;
  }
}
