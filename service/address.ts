import { number, orNull, shape, text, type Read } from './http/fields';
import type { CompanyAddress } from './records';

const numberOrText: Read<number | string> = value => number(value) ?? text(value);

/** An address as it is sent, whole: empty fields come as null. */
export function readAddress(value: unknown): CompanyAddress | undefined {
  const part = orNull(text);
  const fields = shape({
    street_house: part,
    city: part,
    zip_city: part,
    country: part,
    lat: orNull(numberOrText),
    lng: orNull(numberOrText),
  })(value);
  return fields && Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== null));
}
