/**
 * Pre-made stations and playlists. Each heading is a business type. Each line below it is an item:
 * name / description / genres / tempo in BPM / drawing of the cover / details.
 * Details: at = area, when = time of day, sub = sub business type, season, lang = language, instrumental.
 */
export const STATION_LIST = `
# cafe
Second Pour / Soft jazz, brushed drums / jazz jazz-piano / 52-112 / cups / when=Morning
Window Seat / Quiet voices and one guitar / acoustic folk / 52-108 / leaves / at=Window tables
Sunday Pastry / Sweet soul and warm horns / soul jazz-pop / 70-116 / morning / sub=bakery, when=Weekend
Tea for the Afternoon / Piano, strings and no hurry / classical jazz-piano / 28-112 / petals / sub=tea-room, instrumental
Snow on the Awning / Carols that leave room for talk / christmas jazz-piano / 52-118 / winter / season=christmas
Milk and Vinyl / Dusty beats for slow sips / jazz-beats downtempo / 40-98 / rings
Market Morning / Folk, country and fresh bread / folk country / 70-120 / market / when=Morning
Terrace Lunch / Bossa for the first warm days / bossa-nova world / 78-124 / terrace / at=Terrace, season=summer
Chairs Up / Soul while the last cups dry / soul r&b / 52-108 / lamp / when=Evening

# coffeeshop
First Train Espresso / Bright indie for the commuter queue / indie-groove pop / 92-126 / stairs / when=Morning
Laptop Hours / Steady beats that let people work / jazz-beats downtempo / 40-106 / grid / sub=roastery, instrumental
Cold Brew Club / Deep grooves, served over ice / house-deep house-sunset / 106-124 / tide / season=summer

# bar
After Service / Low light, deep bass / downtempo house-deep / 40-122 / lamp / when=Late
Aperitivo Hour / Italian ease before dinner / bossa-nova lounge jazz-pop / 52-124 / terrace / sub=wine-bar, when=Early evening
Long Friday / From the first round to the last bus / disco dance house-club / 108-130 / neon / when=Night
Vinyl Hour / Funk and soul from small labels / soul disco bar / 78-122 / rings
Mulled and Mellow / Winter songs with a little spice / christmas bar soul / 72-120 / bar / season=christmas winter

# restaurant
Long Table / Easy soul for shared plates / soul bossa-nova / 72-118 / folds / at=Dining room
Patio Set / Strings, sun and late lunches / world bossa-nova / 78-122 / tiles / at=Patio, season=summer
Candle Service / Low piano between the courses / jazz-piano lounge / 52-96 / moon / sub=fine-dining, when=Evening
Trattoria Blu / Italian songs, old habits / pop lounge jazz-pop disco / 52-126 / terrace / sub=italian, lang=italian
Bistro du Coin / French voices, small tables / lounge jazz-pop pop / 52-126 / ribbon / sub=bistro, lang=french
Chef's Radio / What the kitchen would choose / hip-hop soul indie-groove / 78-118 / market / at=Open kitchen

# food-casual
Fresh Produce / Sunny soul for the first rush / soul pop / 78-122 / market / when=Lunch
Order Number Nine / Quick, cheerful, never loud / indie-groove hit / 94-126 / dots / sub=burger-bar
Taco Weather / Warm rhythms for warm food / world dancehall / 80-120 / slats / sub=street-food, season=summer

# hotel
Lobby at Dusk / Slow electronics for arriving guests / downtempo lounge / 40-98 / arches / at=Lobby, when=Evening
City Rooms / Cool jazz above the traffic / jazz jazz-beats / 74-120 / lobby / sub=city-hotel, at=Lobby
Slow Breakfast / Piano, light strings, good coffee / jazz-piano acoustic / 52-104 / morning / at=Breakfast room, when=Morning
Rooftop Pool / House that never raises its voice / house-sunset house-deep / 106-124 / waves / at=Pool, season=summer
The Night Desk / Music for one porter and the rain / chillout downtempo / 28-86 / lamp / at=Reception, when=Night
Chalet Evening / Wood fire, wool blankets, folk / folk acoustic christmas / 52-112 / winter / sub=mountain-hotel, season=winter

# retail
Quiet Retail / Piano and field sounds / classical nature / 28-104 / linen / when=Morning, instrumental
New Arrivals / This season's pop, hand-picked / pop hit / 88-126 / fan
Saturday Floor / Keeps the tills and the feet moving / dance disco hit / 106-130 / tiles / when=Weekend
Grand Opening / Ribbon, scissors, brass / soul jazz-pop disco / 88-124 / ribbon
Gift Wrap / Bells and ribbons, nothing too sweet / christmas jazz-pop / 74-130 / petals / season=christmas

# store
Corner Shop Radio / Familiar, friendly, never in the way / oldies pop / 88-126 / market
Shelf Life / Indie for the record and book corner / indie-groove folk / 70-118 / slats / sub=book-shop
Garden Gate / Folk, birds and open windows / folk acoustic nature / 28-110 / leaves / sub=garden-centre, season=summer

# boutique
Linen and Light / Airy house for the fitting rooms / house-sunset chillout / 40-122 / linen / at=Fitting rooms
Concept Store / Left-field electronics, well dressed / electronic downtempo / 40-124 / contour / sub=fashion
Silk Hours / Slow R&B between the rails / r&b lounge / 52-102 / ribbon
Winter Windows / Cool tones for short days / downtempo electronic / 40-112 / mist / season=winter

# mall
Main Atrium / Bright pop with room to breathe / pop hit / 88-126 / arches / at=Atrium
Food Court / Groove for two hundred trays / soul disco indie-groove / 92-122 / dots / at=Food court
Tinsel Avenue / Every carol, once a day / christmas pop / 76-130 / fan / season=christmas

# salon
Blow-Dry Pop / Choruses over the hairdryers / pop hit kpop / 94-130 / petals
Nail Bar / Soft R&B at arm's length / r&b soul / 52-108 / dots / sub=nail-studio
Hot Towel / Old soul for the barber's chair / soul oldies hip-hop / 74-118 / slats / sub=barber

# spa
Slow Tide / Ambient pop, unhurried / chillout nature / 28-80 / waves / at=Relaxation room
Warm Stones / Long tones and far-off water / nature classical chillout / 28-78 / contour / sub=massage, instrumental
Steam Room / Deep, dim and weightless / chillout downtempo / 28-80 / mist / at=Sauna
First Frost / Glassy calm for cold mornings / classical nature chillout / 28-92 / winter / season=winter, instrumental

# gym
Second Wind / House for the last kilometre / fitness workout-pop dance / 118-152 / slats / at=Cardio
Heavy Room / Loud guitars, heavy plates / workout-rock rock / 110-160 / folds / at=Free weights
Sunrise Shift / Gets the early crowd through the door / workout-pop hit / 112-150 / morning / when=Morning
Bars and Bars / Hip-hop for sets of eight / workout-hip-hop hip-hop / 80-148 / grid / sub=boxing-gym

# fitness_studio_max
Spin Class / Forty-five minutes uphill / fitness workout-pop / 122-154 / rings / at=Cycling studio
Cool-Down Mat / The part everybody came for / chillout downtempo / 28-92 / tide / at=Yoga room, sub=yoga-studio

# office
Deep Work / No words, no surprises / jazz-beats electronic / 76-130 / grid / instrumental
Friday, Four O'Clock / Lets the week go gently / disco indie-groove / 96-124 / stairs / when=Afternoon

# workplace
Open Plan / Soft focus for shared rooms / downtempo chillout / 40-100 / linen / instrumental
Lunch Break Radio / Sunlight for the canteen / pop soul / 78-122 / market / at=Canteen

# clinic
Waiting Well / Calm keys, steady hands / classical acoustic / 28-104 / field
Small Patients / Gentle tunes for short legs / kids acoustic / 52-124 / dots / sub=children

# doctor
Please Take a Seat / Soft piano, good magazines / jazz-piano classical / 28-110 / keys / at=Waiting room, instrumental

# hospital
Garden Wing / Birds, strings and daylight / nature classical / 28-96 / leaves / instrumental
Night Ward / The softest hours of the day / chillout nature / 28-78 / moon / when=Night

# dealership
Test Drive / Open road, closed windows / rock-country rock / 96-138 / bridge
Showroom Chrome / Polished house for polished cars / house-deep electronic / 98-126 / rings

# education
Between Classes / Five bright minutes / indie-groove pop / 92-124 / tiles

# school
Playground Bell / Songs the teachers like too / kids pop / 90-126 / fan

# university
Library Steps / Beats for reading lists / jazz-beats chillout / 40-106 / stairs / instrumental
Campus Radio / Guitars, synths, opinions / indie-groove rock electronic / 94-140 / neon

# cultural
Gallery Hours / Space between the notes / classical electronic / 28-120 / folds / sub=museum, instrumental
Theatre Foyer / Jazz with its good shoes on / jazz jazz-pop / 78-128 / fan / at=Foyer, when=Evening

# event
Wedding, Second Half / Ties off, everybody in / disco oldies dance / 104-136 / rings / when=Night
Summer Fair / Brass, sunshine, paper cups / world reggae soul / 70-118 / terrace / season=summer
Trade Fair, Aisle Nine / Energy without elbows / electronic house-deep / 96-126 / grid / at=Exhibition stand

# indoor
Climbing Frame / Big tunes for small heroes / kids hit / 92-128 / stairs
Birthday Room / Cake, candles, chorus / kids pop / 88-128 / rings / at=Party room

# recreation
Shoe Rental / Ten pins, three decades / oldies disco rock / 100-140 / dots / sub=bowling

# social
Community Hall / Something for everyone's aunt / oldies country soul / 78-128 / arches

# sport
Warm-Up Lap / Drums before the whistle / rock workout-rock dance / 110-150 / field / when=Before the match
Ice Rink / Skates, scarves and synths / pop christmas disco / 84-128 / winter / season=winter

# transport
Platform Calm / Takes the hurry out of waiting / chillout lounge / 28-96 / bridge / at=Waiting hall
Gate Twelve / Bright mornings between cities / pop house-sunset / 92-124 / bridge / when=Morning

# building
Lift and Landing / A good evening on every floor / lounge jazz-piano / 52-98 / lobby / at=Entrance hall
Pool House / Neighbours, towels, easy reggae / reggae house-sunset / 66-122 / tide / at=Pool, season=summer
`;

/**
 * Has the same format as `STATION_LIST`, but its details use only `sub` and `season`. Names and
 * descriptions may contain commas, as in "Happy Hour, Extended", but not a slash between spaces,
 * which separates the fields. Genres must be keys from the genre table, and `sub` must be a sub
 * type of the business type in the heading. "Après Everything", for example, stands under "hotel",
 * has three genres at 104 to 130 BPM and the drawing "winter", and belongs to "mountain-hotel" in
 * the winter season. Lines without details simply end after the drawing.
 */
export const PLAYLIST_LIST = `
# cafe
Counter Classics / Forty songs that never get old / oldies soul jazz-pop / 74-126 / cups
Rainy Day Regulars / For the tables by the window / acoustic folk chillout / 40-104 / mist
Flat White, Blue Note / Small-combo jazz for large cups / jazz jazz-beats / 74-118 / rings
Cinnamon and Pine / December without the jingle / christmas acoustic / 52-120 / winter / season=christmas
Baker's Dozen / Warm soul from before sunrise / soul r&b / 52-112 / morning / sub=bakery
Oat Milk Optimism / Hopeful indie before ten / indie-groove pop / 90-122 / morning
Stacked Chairs / Slow songs for the last half hour / lounge jazz-piano r&b / 52-100 / lamp
Lemonade Stand / Cold drinks, warm reggae / reggae bossa-nova / 66-122 / terrace / season=summer

# coffeeshop
Barista's Choice / What plays when the boss is out / indie-groove hip-hop electronic / 80-122 / dots
Headphones Off / Mellow beats good enough to share / jazz-beats chillout / 40-98 / grid
Iced, Please / Breezy house for long queues / house-sunset bossa-nova / 86-122 / waves / season=summer

# bar
Last Orders / The slow songs that close the night / bar lounge r&b / 52-108 / moon
Happy Hour, Extended / Nobody checks the clock / disco pop bar / 90-126 / neon
Mezcal and Mirrors / Latin nights, low lamps / world bossa-nova lounge / 72-122 / lamp / sub=cocktail-bar
Pub Sing-Along / Everyone knows the second verse / oldies rock country / 88-144 / bar / sub=pub

# restaurant
Olive Grove / Mediterranean guitars at noon / world bossa-nova acoustic / 52-120 / leaves / season=summer
Table for Two / Ballads that leave room for talk / jazz-piano r&b lounge / 52-98 / lamp
Sunday Roast / Folk, gravy and good manners / folk soul acoustic / 52-112 / field
Sushi Counter / Precise, minimal, a little playful / electronic downtempo lounge / 40-116 / slats / sub=japanese
Pizza Oven / Red sauce, red Vespas, red cheeks / pop disco hit / 92-126 / tiles / sub=italian
Winter Menu / Slow-cooked soul and jazz / soul jazz / 72-116 / bar / season=winter

# food-casual
Lunch Rush / Ninety minutes at a good trot / hit pop dance / 100-130 / market
Extra Napkins / Messy, funky, worth it / hip-hop soul disco / 78-122 / dots / sub=burger-bar

# hotel
Check-In, Three P.M. / First impressions in F major / lounge house-sunset / 52-120 / arches
Terrace, Late / One more glass, one more song / house-sunset bossa-nova lounge / 72-122 / tide
Pillow Menu / For the hour after room service / chillout nature classical / 28-78 / moon
Business Class / Discreet beats for the lounge / jazz-beats downtempo lounge / 40-98 / lobby / sub=city-hotel
Après Everything / Boots off, volume up / dance disco christmas / 104-130 / winter / sub=mountain-hotel, season=winter
Sea View / Slow guitars and salt air / acoustic bossa-nova chillout / 40-112 / waves / season=summer

# retail
Window Shopping / Light steps, open wallets / pop disco / 90-124 / folds
The Monday Reset / A fresh start for tidy shelves / acoustic pop indie-groove / 72-116 / linen
Sale Season / Happy chaos at half price / dance hit disco / 104-130 / fan
Wrapped by Six / The last shopping days, with a smile / christmas hit pop / 80-130 / petals / season=christmas
Golden Oldies Aisle / Hits that outlived their haircuts / oldies soul / 78-140 / slats

# store
Neighbourhood Mix / Every street has this shop / soul pop reggae / 70-122 / stairs
Pages and Petals / Soft songs for browsers / folk classical acoustic / 28-108 / leaves / sub=book-shop
Bikes and Boards / Guitars with grass stains / rock indie-groove / 94-142 / ribbon

# boutique
Runway Practice / Walk like the floor is yours / house-club house-deep electronic / 104-130 / contour / sub=fashion
Cashmere Weekend / Soft textures, slow tempos / r&b lounge soul / 52-102 / mist / season=winter
Small Batch / Independent labels, carefully folded / indie-groove electronic / 92-126 / grid

# mall
Escalator Pop / Up, up and mostly up / pop hit kpop / 96-130 / stairs
Sunday Families / Clean, bright and pram-friendly / kids pop oldies / 88-128 / dots
All Aglow / Lights on from the first of December / christmas soul / 72-130 / neon / season=christmas

# salon
Colour Appointment / Two hours that feel like one / r&b pop soul / 52-122 / petals
Fresh Fade / Beats for the barber's chair / hip-hop jazz-beats / 76-100 / rings / sub=barber
Gossip Volume / Just loud enough for secrets / pop hit disco / 92-126 / fan

# spa
Hot Stone Hour / Sixty minutes without a chorus / nature chillout classical / 28-76 / contour / sub=massage
Eucalyptus / Clear air, long breaths / chillout downtempo nature / 28-82 / leaves
Salt and Steam / Deep water for tired shoulders / chillout lounge / 28-84 / tide
Snowed In / Glass, felt and falling flakes / classical nature chillout / 28-86 / winter / season=winter

# gym
Personal Best / Peaks in the right places / workout-pop fitness workout-rock / 122-158 / bridge
Leg Day / No mercy above the knee / workout-hip-hop workout-rock / 118-160 / folds
Treadmill Miles / An even pace for an even split / fitness dance electronic / 114-150 / slats
Stretch It Out / Ten slow songs you have earned / chillout downtempo r&b / 28-96 / waves

# fitness_studio_max
Sprint Intervals / Twenty on, ten off / workout-pop fitness / 124-154 / neon
Flow Class / One breath, one movement / chillout downtempo world / 28-100 / ribbon / sub=yoga-studio

# office
Inbox Zero / Beats without opinions / jazz-beats downtempo electronic / 40-118 / grid
Kitchen Corner / Songs for the good coffee machine / soul indie-groove bossa-nova / 76-118 / cups
Quarter Past Quitting / Out of office, on in stereo / disco dance hit / 100-130 / lobby

# workplace
The Quiet Floor / Hardly there, badly missed / classical chillout / 28-92 / linen
Warehouse Shift / Keeps the pallets moving / rock hit dance / 100-144 / arches / sub=production

# clinic
Good Hands / Reassuring from the first bar / acoustic classical jazz-piano / 28-104 / field
Brave Little Teeth / Distraction for the big chair / kids pop / 88-126 / dots / sub=dentist

# doctor
Deep Breath In / Slow strings for a slower pulse / classical nature / 28-84 / mist
Check-Up / Light, friendly, never silly / acoustic jazz-pop / 52-124 / field

# hospital
Visiting Hours / Hopeful songs in a soft voice / acoustic folk soul / 52-110 / morning

# dealership
Sunday Driver / Windows down, phone away / rock country rock-country / 88-136 / bridge

# education
Welcome Week / New names, new favourites / indie-groove pop hit / 92-126 / fan
Evening Course / Focus after a long day / jazz-beats chillout / 40-98 / lamp

# school
Assembly Mix / Claps on two and four / kids hit pop / 90-128 / tiles
Reading Corner / Pages turn at their own speed / classical acoustic / 28-106 / keys

# university
Finals Season / Two hundred pages, zero words / jazz-beats classical downtempo / 28-100 / stairs
Freshers' Friday / Loud, kind and home by two / dance house-club hip-hop / 80-132 / neon

# cultural
White Walls / Minimal music for large rooms / electronic classical / 28-124 / folds / sub=museum
Interval Drinks / Fifteen minutes of good jazz / jazz jazz-pop bossa-nova / 78-126 / bar

# event
First Dance, Last Dance / From slow to no shoes / soul disco oldies / 72-136 / rings
Garden Party / Strings of lights, strings of songs / jazz-pop bossa-nova soul / 76-122 / terrace / season=summer
Countdown / The hour before midnight / dance disco hit / 106-130 / winter / season=winter

# indoor
Ball Pit Bangers / Parents will know the words / kids hit kpop / 92-130 / tiles

# recreation
Mini Golf Weather / Eighteen holes of sunshine / reggae pop world / 68-118 / field / season=summer
Arcade Hours / Coins, lights, synths / electronic disco kpop / 96-132 / neon

# social
Tea at Three / A waltz, a chat, a biscuit / oldies jazz-piano classical / 40-124 / cups
Neighbours' Breakfast / Long tables, easy soul / soul folk / 68-112 / cups

# sport
Home Crowd / Drums, claps and scarves / rock workout-rock hit / 104-152 / field
Half-Time Oranges / Eleven songs, one whistle / hit dance disco / 102-130 / market

# transport
Departure Board / Every song a small journey / world downtempo chillout / 40-110 / lobby
Night Bus / For the last seat on the left / downtempo r&b hip-hop / 40-100 / bridge
Red-Eye / Low light above the clouds / chillout nature / 28-84 / moon

# building
Courtyard / Green leaves, open windows / acoustic bossa-nova nature / 28-112 / leaves
Moving Day / Boxes, stairs, big choruses / hit rock / 96-146 / arches
`;
