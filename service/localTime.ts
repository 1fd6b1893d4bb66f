const formats = new Map<string, Intl.DateTimeFormat>();

function formatFor(timezone: string): Intl.DateTimeFormat {
  const known = formats.get(timezone);
  if (known) return known;
  let format: Intl.DateTimeFormat;
  try {
    format = new Intl.DateTimeFormat('en-GB', {
      timeZone: timezone,
      weekday: 'long',
      year: 'numeric',
      month: '2-digit',
      day: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
      second: '2-digit',
      hourCycle: 'h23',
    });
  } catch {
    // Unknown time zones count as UTC, so that the music continues.
    format = formatFor('UTC');
  }
  formats.set(timezone, format);
  return format;
}

/** Date and time in a time zone: `{ day: "monday", date: "2025-01-31", time: "09:00:00" }`. */
export function localTime(milliseconds: number, timezone: string | null | undefined) {
  const parts = Object.fromEntries(
    formatFor(timezone || 'UTC')
      .formatToParts(milliseconds)
      .map(({ type, value }) => [type, value]),
  );
  return {
    day: (parts.weekday ?? '').toLowerCase(),
    date: `${parts.year}-${parts.month}-${parts.day}`,
    time: `${parts.hour}:${parts.minute}:${parts.second}`,
  };
}
