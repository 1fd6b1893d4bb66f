/*
 * Holds the fixed catalogues of the service's world: moods, genres, business types with their sub
 * types, seasons and subscription plans. Compact tables are expanded into full records once, when
 * the module is loaded; only the seasons are computed per call, as they depend on the date. The
 * tables refer to each other by plain text: the genres of a business type are keys of the genre
 * table, and each sub type names its business type. The compiler does not check these references,
 * so a renamed key has to be changed in all places.
 */
import type { Language } from '../../web/texts/languages';
import { FILES_ORIGIN, makeId } from '../world';
import type { BusinessType, GenreEntry, Mood, Plan, Season, SubBusinessType } from '../records';

/**
 * Each row is a name followed by its lower and upper tempo. Neighbouring ranges share their limit,
 * so 45 belongs to the ends of both "Calm" and "Chill". "Smart Mood" has no numbers and gets an
 * empty `bpmRange`, so code that reads the limits must cope with that. Its space is encoded, which
 * gives "mood_smart%20mood.jpg".
 */
export const MOODS: Mood[] = [
  ['Calm', 0, 45],
  ['Chill', 45, 65],
  ['Lounge', 65, 85],
  ['Happy', 85, 105],
  ['Upbeat', 105, 125],
  ['Party', 125, 160],
  ['Smart Mood'],
].map(([name, ...bpmRange]) => ({
  name: String(name),
  bpmRange: bpmRange.map(Number),
  images: { default: `${FILES_ORIGIN}/mood_${encodeURIComponent(String(name).toLowerCase())}.jpg` },
}));

/**
 * Maps each genre to the last part of its cover's address. The order of the keys is also the order
 * of `GENRES`, and the keys are what business types, stations and playlists use to refer to a
 * genre.
 */
const GENRE_COVERS = {
  acoustic: 'strings-0',
  bar: 'bar-0',
  'bossa-nova': 'terrace-0',
  chillout: 'waves-0',
  christmas: 'winter-0',
  classical: 'linen-0',
  country: 'field-0',
  dance: 'fan-0',
  dancehall: 'slats-3',
  disco: 'rings-0',
  downtempo: 'contour-0',
  electronic: 'dots-0',
  fitness: 'stairs-0',
  folk: 'leaves-0',
  'hip-hop': 'grid-0',
  hit: 'petals-0',
  'house-club': 'neon-0',
  'house-deep': 'tide-4',
  'house-sunset': 'morning-0',
  'indie-groove': 'tiles-0',
  jazz: 'keys-0',
  'jazz-beats': 'arches-0',
  'jazz-piano': 'keys-5',
  'jazz-pop': 'ribbon-0',
  kids: 'market-0',
  kpop: 'petals-7',
  lounge: 'lamp-0',
  nature: 'mist-0',
  oldies: 'rings-3',
  pop: 'folds-0',
  'r&b': 'moon-0',
  reggae: 'field-3',
  rock: 'folds-8',
  'rock-country': 'bridge-0',
  soul: 'tide-0',
  'workout-hip-hop': 'grid-8',
  'workout-pop': 'fan-8',
  'workout-rock': 'slats-0',
  world: 'tiles-1',
};

/**
 * Both image fields get the same address without a file extension: "jazz" leads to
 * "/covers/keys-0" in either case.
 */
export const GENRES: GenreEntry[] = Object.entries(GENRE_COVERS).map(([name, cover]) => ({
  name,
  imageJpg: `${FILES_ORIGIN}/covers/${cover}`,
  imageWebp: `${FILES_ORIGIN}/covers/${cover}`,
}));

/** Business types with their cover, their usual genres, and the name that older records use. */
const BUSINESSES: Record<string, [cover: string, genres: string, oldName?: string]> = {
  bar: ['bar-0', 'bar soul disco house-deep', 'Bar'],
  boutique: ['linen-1', 'house-sunset electronic r&b'],
  building: ['arches-0', 'lounge jazz-piano acoustic'],
  cafe: ['cups-0', 'jazz soul acoustic bossa-nova', 'Café'],
  clinic: ['field-2', 'classical acoustic jazz-piano'],
  coffeeshop: ['cups-1', 'indie-groove jazz-beats house-deep'],
  cultural: ['folds-0', 'classical jazz electronic'],
  dealership: ['bridge-0', 'rock house-deep rock-country'],
  doctor: ['petals-2', 'classical jazz-piano'],
  education: ['grid-0', 'indie-groove pop jazz-beats'],
  event: ['fan-0', 'disco dance oldies soul'],
  fitness_studio_max: ['rings-1', 'fitness workout-pop downtempo'],
  'food-casual': ['market-0', 'soul pop hip-hop'],
  gym: ['slats-0', 'fitness workout-pop workout-rock workout-hip-hop', 'Gym'],
  hospital: ['leaves-0', 'classical nature acoustic'],
  hotel: ['lobby-0', 'lounge downtempo jazz-piano house-sunset', 'Hotel'],
  indoor: ['dots-1', 'kids hit pop'],
  mall: ['arches-8', 'pop hit soul'],
  office: ['grid-3', 'jazz-beats electronic indie-groove'],
  recreation: ['tiles-1', 'oldies disco reggae'],
  restaurant: ['terrace-0', 'soul bossa-nova jazz-piano world', 'Restaurant'],
  retail: ['tiles-0', 'pop hit disco', 'Retail store'],
  salon: ['petals-0', 'r&b pop soul', 'Hair salon'],
  school: ['fan-3', 'kids pop classical'],
  social: ['tide-0', 'oldies country soul'],
  spa: ['waves-0', 'nature chillout classical', 'Spa'],
  sport: ['field-0', 'rock hit dance'],
  store: ['market-8', 'oldies pop folk'],
  transport: ['bridge-1', 'chillout lounge pop'],
  university: ['stairs-0', 'jazz-beats indie-groove rock'],
  workplace: ['linen-0', 'downtempo chillout soul'],
};

/**
 * `oldName` is left out completely where the table has none, because spreading `undefined` adds no
 * property: "bar" gets "Bar", while "boutique" has no such field. The genres are split at single
 * spaces, so a doubled space in the table would create an empty genre.
 */
export const BUSINESS_TYPES: BusinessType[] = Object.entries(BUSINESSES).map(
  ([name, [cover, genres, oldName]]) => ({
    name,
    ...(oldName && { oldName }),
    key: name,
    image: `${FILES_ORIGIN}/covers/${cover}`,
    genres: genres.split(' '),
  }),
);

/** Each line is "business type: key = names", with the names in the order of `COLUMNS`. */
const SUB_BUSINESSES = `
cafe: bakery = Bakery, Bäckerei, Boulangerie, Panadería, Panetteria, Bakkerij, Pekárna, Bageri
cafe: tea-room = Tea room, Teestube, Salon de thé, Salón de té, Sala da tè, Theesalon, Čajovna, Tesalong
coffeeshop: roastery = Roastery, Rösterei, Torréfacteur, Tostadero, Torrefazione, Branderij, Pražírna, Rosteri
bar: wine-bar = Wine bar, Weinbar, Bar à vin, Bar de vinos, Enoteca, Wijnbar, Vinný bar, Vinbar
bar: cocktail-bar = Cocktail bar, Cocktailbar, Bar à cocktails, Coctelería, Cocktail bar, Cocktailbar, Koktejlový bar, Cocktailbar
bar: pub = Pub, Kneipe, Pub, Pub, Pub, Kroeg, Hospoda, Pub
restaurant: fine-dining = Fine dining, Gehobene Küche, Gastronomie, Alta cocina, Alta cucina, Fine dining, Fine dining, Finrestaurang
restaurant: italian = Italian, Italienisch, Italien, Italiano, Italiano, Italiaans, Italská, Italiensk
restaurant: japanese = Japanese, Japanisch, Japonais, Japonés, Giapponese, Japans, Japonská, Japansk
restaurant: bistro = Bistro, Bistro, Bistrot, Bistró, Bistrot, Bistro, Bistro, Bistro
food-casual: burger-bar = Burger bar, Burgerladen, Burgers, Hamburguesería, Hamburgeria, Burgerbar, Burgrárna, Hamburgerbar
food-casual: street-food = Street food, Straßenküche, Cuisine de rue, Comida callejera, Cibo di strada, Streetfood, Street food, Gatumat
hotel: city-hotel = City hotel, Stadthotel, Hôtel de ville, Hotel urbano, Hotel in città, Stadshotel, Městský hotel, Stadshotell
hotel: mountain-hotel = Mountain hotel, Berghotel, Hôtel de montagne, Hotel de montaña, Hotel di montagna, Berghotel, Horský hotel, Fjällhotell
store: book-shop = Book shop, Buchhandlung, Librairie, Librería, Libreria, Boekwinkel, Knihkupectví, Bokhandel
store: garden-centre = Garden centre, Gartencenter, Jardinerie, Centro de jardinería, Vivaio, Tuincentrum, Zahradnictví, Trädgårdshandel
boutique: fashion = Fashion, Mode, Mode, Moda, Moda, Mode, Móda, Mode
salon: barber = Barber, Barbier, Barbier, Barbería, Barbiere, Barbier, Holičství, Barberare
salon: nail-studio = Nail studio, Nagelstudio, Onglerie, Salón de uñas, Nail studio, Nagelstudio, Nehtové studio, Nagelstudio
spa: massage = Massage, Massage, Massage, Masajes, Massaggi, Massage, Masáže, Massage
gym: boxing-gym = Boxing gym, Boxstudio, Salle de boxe, Gimnasio de boxeo, Palestra di boxe, Boksschool, Boxerský klub, Boxningsklubb
fitness_studio_max: yoga-studio = Yoga studio, Yogastudio, Studio de yoga, Estudio de yoga, Studio di yoga, Yogastudio, Jógové studio, Yogastudio
clinic: children = Children, Kinder, Enfants, Niños, Bambini, Kinderen, Děti, Barn
clinic: dentist = Dentist, Zahnarzt, Dentiste, Dentista, Dentista, Tandarts, Zubař, Tandläkare
cultural: museum = Museum, Museum, Musée, Museo, Museo, Museum, Muzeum, Museum
recreation: bowling = Bowling, Bowling, Bowling, Bolera, Bowling, Bowling, Bowling, Bowling
workplace: production = Production, Produktion, Production, Producción, Produzione, Productie, Výroba, Produktion
`;
/**
 * Position of each language among the names of a line, counted from 0 after the "=". As the type
 * demands an entry for each `Language`, adding a language fails to compile until it has a column
 * here; each line above then needs a further name at that position.
 */
const COLUMNS: Record<Language, number> = { en: 0, de: 1, fr: 2, es: 3, it: 4, nl: 5, cs: 6, sv: 7 };

/**
 * `trim` removes the line breaks at both ends of the text, which would otherwise become empty
 * entries.
 */
export const SUB_BUSINESS_TYPES: (SubBusinessType & { businessType: string })[] = SUB_BUSINESSES.trim()
  .split('\n')
  .map((line, at) => {
    // Splits at all three separators at once. "cafe: tea-room = Tea room, Teestube, …" gives
    // "cafe", "tea-room" and then the names, with "Teestube" at index 1 for German. A name must
    // therefore not contain a comma followed by a space, as this would shift the languages after
    // it.
    const [businessType = '', key = '', ...names] = line.split(/: | = |, /);
    // Turns the columns into an object with one name per language. A line with too few names does
    // not fail: the languages at its end get an empty text.
    const translations = Object.fromEntries(
      Object.entries(COLUMNS).map(([language, column]) => [language, names[column] ?? '']),
    );
    // The id is made from a fixed time and the position of the line, counted from 1, so it is the
    // same on each start. Inserting or moving a line changes the number used for the lines after
    // it, so new ones are best added at the end.
    return {
      id: makeId(Date.UTC(2022, 0, 10), at + 1),
      key,
      translations: { en: names[0] ?? key, ...translations },
      active: true,
      businessType,
    };
  });

/** `months`: when the season is current. Every month has at least one. */
const SEASONS = [
  { key: 'christmas', name: 'Christmas', startsOn: { month: 11, day: 25 }, months: [11, 12] },
  { key: 'summer', name: 'Summer', startsOn: { month: 6, day: 1 }, months: [4, 5, 6, 7, 8, 9] },
  { key: 'winter', name: 'Winter', startsOn: { month: 12, day: 1 }, months: [10, 11, 12, 1, 2, 3] },
];

/**
 * Takes the time as a parameter instead of reading the clock, so the result depends only on the
 * moment given.
 */
export function seasonsAt(milliseconds: number): Season[] {
  // `getUTCMonth` counts from 0 and the table from 1. Using UTC keeps the result independent of
  // the machine's time zone.
  const month = new Date(milliseconds).getUTCMonth() + 1;
  // `months` is taken out, so it does not appear in the returned seasons. More than one season can
  // be current: December gives both "christmas" and "winter", but April only "summer".
  return SEASONS.map(({ months, ...season }) => ({ ...season, isCurrent: months.includes(month) }));
}

/**
 * `monthly` is the price in euro cents, so 1990 means 19.90. The prices in other currencies are
 * derived from it.
 */
const TIERS = [
  { name: 'Meadow', monthly: 1990, description: 'For individual businesses, with one or more zones.' },
  { name: 'Summit', monthly: 2990, description: 'For companies with multiple locations and music zones.' },
];
/**
 * Factors applied to the euro price before rounding. The plans list the currencies separately, so
 * a new one must be added there as well.
 */
const CURRENCIES = { EUR: 1, GBP: 0.9, USD: 1.1, CAD: 1.5 };

/** The page only offers yearly plans with a "1" in their id. */
export const PLANS: Plan[] = TIERS.flatMap(({ name, monthly, description }) =>
  (['EUR', 'GBP', 'USD', 'CAD'] as const).flatMap(currencyCode =>
    (['month', 'year'] as const).map(periodUnit => {
      // Monthly prices end in 90 cents, and a year costs as much as ten months.
      const price = Math.round((monthly * CURRENCIES[currencyCode]) / 100) * 100 - 10;
      // Example for "Summit" in GBP: 2990 × 0.9 = 2691, which is rounded to 2700 and lowered by 10
      // to 2690, or 26.90. The year then costs 26900. Rounding happens before the multiplication
      // by ten, so the yearly price is exactly ten monthly prices.
      const isYear = periodUnit === 'year';
      // Tier, currency and period together make each id unique, as in "meadow-eur-monthly" and
      // "meadow-eur-1-year". Monthly ids must stay free of the digit 1, or the page would take
      // them for yearly plans.
      return {
        id: `${name.toLowerCase()}-${currencyCode.toLowerCase()}-${isYear ? '1-year' : 'monthly'}`,
        name: `${name} ${isYear ? 'yearly' : 'monthly'}`,
        price: isYear ? price * 10 : price,
        period: 1,
        periodUnit,
        currencyCode,
        status: 'active',
        description,
        invoiceName: `Orvalia ${name}`,
        enabledInPortal: true,
      };
    }),
  ),
);
