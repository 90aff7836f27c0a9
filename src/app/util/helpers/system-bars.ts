/** What paints the bars above and below the app. A browser has none to paint. */
export interface SystemBars {
  isDarkModeAvailable(): Promise<boolean>;
  isDarkMode(): Promise<boolean>;
}
export interface NavigationBar {
  setBackground(colour: string, hasDarkButtons: boolean): Promise<unknown> | void;
}
export interface StatusBar {
  setBackground(colour: string): Promise<unknown> | void;
  setContent(content: 'light' | 'default'): Promise<unknown> | void;
}

/**
 * The steps run one after another, so a failure skips those left; it is logged and the promise
 * still resolves.
 */
export async function adjustSystemBarsBackground(
  theme: SystemBars,
  navigationBar: NavigationBar,
  statusBar: StatusBar,
): Promise<void> {
  try {
    if (!(await theme.isDarkModeAvailable())) return;
    const isDark = await theme.isDarkMode();
    const colour = isDark ? 'black' : 'white';
    // Buttons must stand out from the bar: dark mode gives black with hasDarkButtons false, light
    // mode gives white with true.
    await navigationBar.setBackground(colour, !isDark);
    await statusBar.setBackground(colour);
    // Light content goes with the black bar.
    await statusBar.setContent(isDark ? 'light' : 'default');
  } catch (error) {
    console.error('adjustSystemBarsBackground error: ', error);
  }
}
