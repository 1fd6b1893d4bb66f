export function writeDesktopPage(settings: Record<string, string>): string;
