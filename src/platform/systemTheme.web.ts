/** The preview's dialogs read it. */
export function setSystemTheme(theme: 'light' | 'dark' | 'system'): void {
  document.documentElement.style.setProperty('--system-theme', theme === 'system' ? 'light dark' : theme);
}
