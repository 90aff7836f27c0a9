/** An entry of the bottom banner. It can be tapped when it has both an action and a destination. */
export class AdBanner {
  constructor(
    /** Pictures for phones and for tablets. */
    public small: string,
    public large: string,
    /** "app" opens a screen, "web" a page. */
    public action: string,
    public destination: string,
    /** Navigation state of the screen, as JSON. */
    public param: string,
    public sbSmall = '',
    public sbLarge = '',
  ) {}
}
