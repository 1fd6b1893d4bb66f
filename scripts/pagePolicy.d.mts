type Settings = Readonly<Record<string, string>>;
export function withPolicy(html: string, settings: Settings, place: 'web' | 'desktop'): string;
export function withSettings(html: string, settings: Settings, place: 'web' | 'desktop'): string;
