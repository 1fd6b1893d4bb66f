export type CompanyAddress = {
  street_house?: string;
  city?: string;
  zip_city?: string; // postal code
  country?: string; // name or two-letter code
  lat?: number | string | null;
  lng?: number | string | null;
};
