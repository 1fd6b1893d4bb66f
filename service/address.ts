/*
 * Checks the company address in a request: four text fields, and coordinates given as numbers or
 * text.
 */
import { number, shape, text, type Read } from './http/fields';
import type { CompanyAddress } from './records';

/**
 * Text is tried only if no number results; `??` keeps a coordinate of 0.
 */
const place: Read<number | string> = value => number(value) ?? text(value);

/** An address is sent whole. */
export const readAddress: Read<CompanyAddress> = shape({
  street_house: text,
  city: text,
  zip_city: text,
  country: text,
  lat: place,
  lng: place,
});
