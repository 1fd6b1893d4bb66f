/**
 * Real towns with country, postal code, latitude and longitude. The streets are made up: each name replaces the "*" in
 * each form.
 */
export const REGIONS = [
  {
    towns:
      'Hamburg DE 20095 53.551 9.994; Berlin DE 10115 52.52 13.405; München DE 80331 48.137 11.575; ' +
      'Köln DE 50667 50.938 6.96; Bremen DE 28195 53.079 8.802; Leipzig DE 04109 51.34 12.373; Dresden DE 01067 51.05 13.738; ' +
      'Stuttgart DE 70173 48.776 9.183; Frankfurt DE 60311 50.11 8.682; Kiel DE 24103 54.323 10.135; Wien AT 1010 48.208 16.373; ' +
      'Graz AT 8010 47.071 15.439; Salzburg AT 5020 47.8 13.044; Zürich CH 8001 47.377 8.541; Bern CH 3011 46.948 7.447',
    forms: '*straße, *weg, *gasse, *allee, *platz',
    names: 'Amsel Birken Buchen Eichen Erlen Finken Garten Linden Mühlen Rosen Ufer Wiesen',
  },
  {
    towns:
      'London GB EC1A 51.507 -0.128; Manchester GB M2 53.479 -2.245; Bristol GB BS1 51.454 -2.588; Leeds GB LS1 53.801 -1.549; ' +
      'Edinburgh GB EH1 55.953 -3.188; Dublin IE D02 53.349 -6.26; Cork IE T12 51.898 -8.476; Boston US 02108 42.358 -71.06; ' +
      'Chicago US 60602 41.878 -87.63; Austin US 78701 30.267 -97.743; Portland US 97204 45.515 -122.679; ' +
      'Toronto CA M5H 43.653 -79.383; Melbourne AU 3000 -37.814 144.963',
    forms: '* Street, * Lane, * Road, * Walk, * Court',
    names: 'Alder Beech Cherry Elder Fern Hazel Juniper Linden Maple Orchard Rowan Willow',
  },
  {
    towns:
      'Paris FR 75001 48.857 2.352; Lyon FR 69001 45.764 4.836; Marseille FR 13001 43.297 5.37; Lille FR 59000 50.629 3.057; ' +
      'Bordeaux FR 33000 44.838 -0.579; Nantes FR 44000 47.218 -1.554; Bruxelles BE 1000 50.847 4.352',
    forms: 'Rue des *, Allée des *, Place des *, Impasse des *, Quai des *',
    names: 'Acacias Amandiers Cèdres Cerisiers Érables Lilas Mésanges Noyers Peupliers Roses Saules Tilleuls',
  },
  {
    towns:
      'Madrid ES 28013 40.417 -3.704; Barcelona ES 08002 41.387 2.17; Valencia ES 46002 39.47 -0.376; ' +
      'Sevilla ES 41001 37.389 -5.984; Bilbao ES 48001 43.263 -2.935',
    forms: 'Calle de los *, Plaza de los *, Paseo de los *, Avenida de los *, Camino de los *',
    names: 'Álamos Almendros Cerezos Cipreses Fresnos Laureles Naranjos Olivos Pinos Robles Sauces Tilos',
  },
  {
    towns:
      'Roma IT 00186 41.894 12.483; Milano IT 20121 45.464 9.19; Torino IT 10121 45.07 7.687; Bologna IT 40121 44.494 11.343',
    forms: 'Via dei *, Viale dei *, Piazza dei *, Vicolo dei *, Largo dei *',
    names: 'Castagni Cedri Ciliegi Faggi Gelsi Lecci Limoni Mandorli Noci Pini Platani Tigli',
  },
  {
    towns:
      'Amsterdam NL 1012 52.373 4.893; Rotterdam NL 3011 51.922 4.479; Utrecht NL 3511 52.091 5.122; ' +
      'Antwerpen BE 2000 51.221 4.4',
    forms: '*straat, *laan, *gracht, *plein, *weg',
    names: 'Berken Beuken Eiken Elzen Esdoorn Hazelaar Iepen Kastanje Linden Merel Molen Wilgen',
  },
  {
    towns: 'Praha CZ 11000 50.088 14.421; Brno CZ 60200 49.195 16.607; Ostrava CZ 70200 49.835 18.282',
    forms: '*, Horní *, Dolní *, Nová *, Malá *',
    names: 'Borová Březová Buková Dubová Jasanová Javorová Jedlová Lipová Ořechová Smrková Topolová Višňová',
  },
  {
    towns: 'Stockholm SE 11120 59.329 18.069; Göteborg SE 41106 57.709 11.975; Malmö SE 21122 55.605 13.004',
    forms: '*gatan, *vägen, *stigen, *torget, *gränden',
    names: 'Al Ask Björk Bok Ek Gran Hassel Kastanje Körsbärs Lind Lönn Tall',
  },
  {
    towns: 'Lisboa PT 1100 38.708 -9.137; Porto PT 4050 41.149 -8.611',
    forms: 'Rua das *, Travessa das *, Largo das *, Avenida das *, Praça das *',
    names:
      'Acácias Amendoeiras Camélias Cerejeiras Faias Figueiras Laranjeiras Nogueiras Oliveiras Palmeiras Tílias Videiras',
  },
];
