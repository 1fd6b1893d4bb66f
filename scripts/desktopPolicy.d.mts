export function withDesktopPolicy(html: string, settings: Record<string, string>): string;
