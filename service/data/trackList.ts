/**
 * The tracks of the catalogue. Each heading contains a genre, its tempo in BPM, and further genres of its tracks.
 * Each line below it is a track: title / artist / marks.
 * Marks: i = instrumental, e = explicit, x = without ISRC. The language is fr, de, it or la (Spanish and Portuguese),
 * otherwise English.
 */
export const TRACK_LIST = `
# acoustic 58-104 folk
Paper Ferries / Ida Verlaine
Half Past Nine / Nora Quill
Kitchen Window / Nora Quill
Unsent Postcards / June Abelard
Bread and Blankets / Tobin Ashgrove
The Long Way to Your Door / Tobin Ashgrove
Loose Threads / Ida Verlaine
Barefoot in the Hallway / June Abelard / x

# bar 88-118 lounge soul
Last Stool on the Left / The Quiet Trade
Copper & Salt / North Annex
Pier Four / The Quiet Trade
Happy Hour Arithmetic / The Tab Collectors
Two Ice Cubes / Velvet Ledger / i
Neon over the Taxi Rank / The Tab Collectors / e
Closing Time Is a Rumour / North Annex
The Coat Check Waltz / Velvet Ledger / i

# bossa-nova 84-124 lounge world
Venetian Noon / Lia Corso
Praia sem pressa / Lia Corso / la
Areia clara / Trio Maravela / i
Guarda-sol / Trio Maravela / la
A Slow Boat to Lunch / Celeste Brandim
Janela azul / Celeste Brandim / la
Cinnamon Shade / Trio Maravela / i
Domingo outra vez / Celeste Brandim / la

# chillout 36-72 downtempo lounge
Low Sun / Marlo & Finch
Tidewater Rooms / Ambra Lake / i
Slow Elevator / Ambra Lake / i
Everything Underwater / Marlo & Finch
Hammock Physics / Solenne Vire / i x
Pale Blue Static / Solenne Vire / i
The Warm Side of the Bed / Marlo & Finch
Salt Lamp / Ambra Lake / i

# christmas 72-132 pop oldies
Snow on the Tram Wires / The Larkfield Singers
Tinsel and Toast / Rosie Callander
Home by the Twenty-Fourth / Dino Marchand
Bells for the Bakery / The Larkfield Singers
The Good Candles / Rosie Callander
Sleigh Lane / Dino Marchand
December, Sit Down / Nora Quill
Little Lights, Big Street / The Larkfield Singers / x
Schnee auf dem Marktplatz / Lotte Brandt / de

# classical 34-92 nature
Nocturne for a Small Square / Emil Havránek / i
Prelude in Grey / Emil Havránek / i
Waltz of the Umbrellas / Camerata Lindenau / i
Suite for Two Windows: Morning / Camerata Lindenau / i
Suite for Two Windows: Evening / Camerata Lindenau / i
Étude on a Falling Leaf / Odile Renaudet / i
Pavane for the Night Porter / Odile Renaudet / i
Adagio, Unposted / Emil Havránek / i x

# country 82-128 rock-country folk
Gravel Road Manners / Wade Larrabee
Porch Light Economy / Wade Larrabee
Two Dogs and a Trailer / The Tumbledown Three
Sunday Shirt / Josie Pruett
Whiskey Told Me So / Josie Pruett / e
Fence Post Radio / The Tumbledown Three
Dust on the Dashboard / Wade Larrabee

# dance 114-132 hit pop
Hands above the Weather / Kira Volante
Red Light, Green Shoes / Kira Volante
Say It Louder, Say It Twice / Ostrander
Saturday Has a Pulse / Neon Parish
Glitter on the Bus Home / Neon Parish
Bodyclock / Ostrander / i
Don't Text, Dance / Kira Volante / e
Encore un tour / Élise Vautrin / fr

# dancehall 90-110 reggae
Turn It Sideways / Selecta Bramwell
Waistline Republic / Selecta Bramwell / e
Mango Season / Coral Ruddock
Pepper in the Pot / Coral Ruddock
Sunblock Anthem / Selecta Bramwell
Bubble Up Slow / Miss Tamarind
Yard Gate Open / Miss Tamarind / x

# disco 108-126 dance
Velvet Gears / Elsewhere Club
Mirrorball Mechanics / The Satin Division
Platform Shoes, Broken Lift / Elsewhere Club
Gold Lamé Getaway / The Satin Division
Roller Rink Romance / Donna Fairweather
Keep the Strings Coming / Donna Fairweather
Chandelier Season / Elsewhere Club
Notte di specchi / Dario Lenti / it

# downtempo 44-84 chillout electronic
Glass Corridor / Tomas Arden / e
Third Floor / Hallvard Moe / i
Subtitles Off / Tomas Arden
Brake Lights in the Rain / Low Harbour / i
Anemone / Low Harbour / i
Night Bus Cartography / Hallvard Moe / i
Half a Sentence / Tomas Arden
Fog Machine Blues / Low Harbour / i

# electronic 94-134 house-deep
Circuit Garden / Patchbay Kids / i
Soft Reset / Patchbay Kids
Vector Picnic / Oda Lumen / i
Aluminium Birds / Oda Lumen / i
Please Hold the Line / Modem Choir
Friendly Machines / Modem Choir / i
Copy of a Copy / Patchbay Kids / x
Blue Screen Sunrise / Oda Lumen

# fitness 122-152 workout-pop
Second Wind / Apex Motive / i
Ten More Seconds / Apex Motive
Lungs like Engines / Vale Torrent
Sweat Equity / Vale Torrent
Up the Stairwell / Rowan Pike / i
Heart Rate Holiday / Rowan Pike
Don't You Dare Sit Down / Vale Torrent / e

# folk 64-112 acoustic
The Ferryman's Ledger / Orla Tennant
Hedgerow Hymn / Orla Tennant
Salt on the Door / Ewan Braddock
Seven Crows and a Kettle / Ewan Braddock
Green Ink / The Millrace
Shearing Day / The Millrace / i
My Grandmother's Compass / Orla Tennant
Wool and Weather / The Millrace / x

# hip-hop 78-100 r&b
Receipts / Kofi Marlowe / e
Corner Office, Corner Shop / Kofi Marlowe
Plate of the Day / Dialect Nine
Lunchbox Philosophy / Dialect Nine
Grandad's Cassette / Sable Reyes
Elevator Pitch / Sable Reyes / e
Rooftop Minutes / Dialect Nine / i
Bis der Bus kommt / Mika Tramhof / de

# hit 94-128 pop
Every Small Hour / Cassia Bloom
Wrong Umbrella / Cassia Bloom
Confetti in My Pockets / Juno Parade
Call It a Weekend / Juno Parade
Somebody's Favourite / Theo Larkin
Taxi Light / Theo Larkin
Not Sorry, Not Yet / Cassia Bloom / e
Tout recommence / Élise Vautrin / fr
Niente da dire / Dario Lenti / it

# house-club 120-132 dance electronic
Strobe Manners / Fabrik Elfhundert / i
Coat Check Confessions / Marta Volk
Warehouse Lullaby / Fabrik Elfhundert / i
Move like Nobody Pays Rent / Marta Volk / e
Peak Time Pilgrims / Deckhand
Subwoofer Sermon / Deckhand / i
Lift the Needle / Marta Volk

# house-deep 112-126 house-sunset lounge
Basement Aquarium / Noor Halden / i
Velour / Noor Halden
Under the Escalator / Subtle Freight / i
Slow Zoom / Subtle Freight / i
Hold the Lift / Noor Halden
Indigo Hours / Kaspar Wren / i
Low Ceiling, High Spirits / Kaspar Wren

# house-sunset 106-122 house-deep chillout
Terrace, Six O'Clock / Isla Merano
Sundeck Geometry / Isla Merano / i
Spritz Weather / Marisol Bay
Last Ferry from the Island / Marisol Bay / i
Barefoot at the Decks / Costa Linnet
Linen Shirt / Costa Linnet / i
Golden Half Hour / Isla Merano
Playa sin reloj / Marisol Bay / la

# indie-groove 92-120 pop
Houseplant Funeral / Marble Arcade
Bicycle Weather / Marble Arcade
Left on the Counter / Paper Lanyard
Somewhere near the Photocopier / Paper Lanyard
Ask the Upstairs Neighbour / Tiny Embassy
Map of Your Jumper / Tiny Embassy
Borrowed Sunglasses / Marble Arcade
Parking Ticket Love Song / Paper Lanyard / e

# jazz 74-138 bar
Corner Table / Ostrava Trio / i
Blue Tram No. 6 / Ostrava Trio / i
Hat on the Piano / Lucian Fairbairn Quartet / i
Smoke without a Fire Exit / Lucian Fairbairn Quartet / i
You Again, and the Rain / Delphine Okoro
After the Last Review / Delphine Okoro
Five Steps to the Bakery / Ostrava Trio / i x
Brushwork / Lucian Fairbairn Quartet / i

# jazz-beats 76-98 jazz hip-hop
Dust Jacket / Crate Fourteen / i
Sample Sale / Crate Fourteen / i
Kettle Loop / Mellow Department / i
Rain Delay / Mellow Department / i
Notes from the Back Row / Mellow Department / i
Vibraphone Homework / Crate Fourteen / i
Two Sugars / Haru Lindqvist / i

# jazz-piano 48-96 jazz lounge
Lobby at Dusk / Anton Brélaz / i
Felt Hammers / Anton Brélaz / i
The Night Clerk / Miriam Osgood / i
Slow Hands, Cold Keys / Miriam Osgood / i
Ballad for an Empty Ballroom / Anton Brélaz / i
One Olive, No Ice / Miriam Osgood / i
Left-Hand Promises / Casimir Dove / i
Chandelier, Dimmed / Casimir Dove / i

# jazz-pop 86-126 jazz pop
Lipstick on the Menu / Bettina Rowe
Sunday Suits You / Bettina Rowe
Trumpet on the Balcony / The Marmalade Five
Swing By Mine / The Marmalade Five
Breakfast at Yours / Felix Amory
Tip the Band / Felix Amory
Umbrella for Two / Bettina Rowe
Café du coin / Élise Vautrin / fr

# kids 90-128 pop
The Elephant Who Lost His Hat / Pip & Poppy
Puddle Parade / Pip & Poppy
Brush, Brush, Brush / The Sock Drawer Band
Counting All the Buttons / The Sock Drawer Band
My Dinosaur Likes Peas / Uncle Biscuit
Zehn kleine Wolken / Mimi und die Mäuse / de
Hop like a Frog Today / Uncle Biscuit

# kpop 104-132 pop dance
Cherry Elevator / LUMIRAE
Pop the Balloon / LUMIRAE
Heart-Shaped Receipt / NEONBERRY
Run It Back, Baby / NEONBERRY
Moonlight Delivery / Hanbit Club
Candy Error / LUMIRAE
One Stop Too Far / Hanbit Club

# lounge 54-96 chillout bar
Unhurried / Palma Dorsey
Velvet Rope, Velvet Voice / Palma Dorsey
Room 412 / Serge Ottoline / i
Quiet Money / Serge Ottoline / i
Poolside in October / Vianne Sorel
La nuit s'installe / Vianne Sorel / fr
Ice Bucket Samba / Serge Ottoline / i
Slow Tide / Ambra Lake / i

# nature 28-48 chillout
Rain on Slate / Open Window Recordings / i
Forest before Six / Open Window Recordings / i
Small Waves, Large Stones / Open Window Recordings / i
Wind in the Barley / Mossgrove / i
River under the Mill / Mossgrove / i
Night Crickets, South Wall / Open Window Recordings / i x
Snow Falling on Snow / Mossgrove / i
A Garden after Rain / Mossgrove / i

# oldies 88-142 soul
Jukebox on Maple Street / The Corvallis Four
Be My Ice Cream Sunday / The Corvallis Four
Lonesome Telephone / Buddy Larkspur
Twist until Tuesday / Buddy Larkspur
Letter Jacket / Peggy Ann Hollis
Drive-In Moon / Peggy Ann Hollis
Cha-Cha at the Laundromat / The Corvallis Four / x
Never on a Thursday / Peggy Ann Hollis

# pop 86-128 hit
Tiny Parade / Mina Ferro
Strawberry Static / Mina Ferro
Practice Goodbye / Alba Reed
Your Jacket, My Rules / Alba Reed
Blaue Stunde / Lotte Brandt / de
Kein Plan für Sonntag / Lotte Brandt / de
Ballons perdus / Élise Vautrin / fr
Fuori stagione / Dario Lenti / it
Un'ora in più / Dario Lenti / it
Verano en el bolsillo / Paloma Irala / la

# r&b 58-98 soul
Silk Alarm / Devon Sayles
Leave the Lamp On / Devon Sayles
Read at 2:14 / Amara Linden / e
Honey, Slowly / Amara Linden
Passenger Seat / Jaylen Crest / e
Satin Weather / Jaylen Crest
Soft Launch / Amara Linden

# reggae 66-94 world
Hammock Government / The Palmetto Uprights
Easy, Neighbour / The Palmetto Uprights
Sun on the Counter / Desmond Pryce-Hall
Coconut Diplomacy / Desmond Pryce-Hall
Lion at the Bus Stop / Sister Verbena
River Wide, Worry Small / Sister Verbena
Dub for a Rainy Kitchen / The Palmetto Uprights / i

# rock 102-150 workout-rock
Amplifier Summer / The Brass Kneecaps
Loud Shirt / The Brass Kneecaps
Motorway Hymnal / Coalyard Saints
Broken Elevator Club / Coalyard Saints / e
Static in the Stairwell / Vera Stroud
Matches / Vera Stroud
Last Train, First Chord / The Brass Kneecaps
Runaway Shopping Trolley / Coalyard Saints / x

# rock-country 94-134 country rock
Truck Stop Cathedral / The Rustwater Boys
Boots by the Jukebox / The Rustwater Boys
Wrong Side of the River / Cody Breckland
Diesel and Daisies / Cody Breckland
Tailgate Gospel / Lacey Thorne
Bourbon Said Stay / Lacey Thorne / e
Highway Nine Goodbye / The Rustwater Boys

# soul 70-114 r&b jazz-pop
Warm Plates / Clement Fairlane
Kindness Pays in Coins / Clement Fairlane
Hold My Coat, Hold My Hand / Loretta Vane
Sweet Potato Sunday / Loretta Vane
Brass in the Morning / The Ninth Street Horns / i
I Kept Your Table / Loretta Vane
Union Street Shuffle / The Ninth Street Horns / i
Better than a Letter / Clement Fairlane

# workout-hip-hop 118-148 hip-hop fitness
Heavy Bag / Iron Syllable / e
Chalk Up / Iron Syllable / e
Last Rep Talks / Tempo Bishop
No Rest Day / Tempo Bishop
Plates on Plates / Iron Syllable / i
Run the Stairs / Tempo Bishop
Ring Walk / Queen Octane / e

# workout-pop 124-154 fitness pop
Sugar Sprint / Pulse Parade
Jump First, Think Later / Pulse Parade
High Knees, Higher Hopes / Skye Ransom
Electric Laces / Pulse Parade
Finish Line Kisses / Skye Ransom
Cardio Crush / Pulse Parade / x

# workout-rock 128-160 rock fitness
Sledgehammer Lullaby / Torque Monday
Redline / Torque Monday / i
Teeth and Thunder / The Iron Commute
Push till It Rings / The Iron Commute
Blister Anthem / The Iron Commute / e
Wall of Amps / Torque Monday / i

# world 76-122 bossa-nova
Market Day in Nowhere / Caravan Sestina / i
Saffron Train / Caravan Sestina / i
Cumbia del paraguas / Los Toldos Azules / la
Noche de toldos / Los Toldos Azules / la
Tamarind Road / Amadou Serrault
Strings for the Early Shift / Amadou Serrault / i
Bazaar of Small Things / Caravan Sestina / i
Balcony Fado / Inês Valadim / la
`;

/** Tracks of other catalogues. Search finds them, too, but they aren't licensed. */
export const OUTSIDE_LIST = `
# acoustic 70-104
Attic Letters / Wren Halloway
Slow Bloom / Wren Halloway
Porcelain Weather / Junia Ashby
# pop 90-126
Windowseat Crush / Poppy Lanford
Second Favourite Song / Poppy Lanford
Plastic Flamingo / The Weekend Cousins
Ninety Seconds of Fame / The Weekend Cousins / e
Mon petit désordre / Clélie Armand / fr
Luna di carta / Sandro Vieri / it
# hit 96-126
Overnight Parcel / Jonah Sterne
Everybody Knows My Order / Jonah Sterne
Glass Slipper Size Nine / Marguerite Fox
# jazz 78-128
Blue Note Parking / Halloran Sextet / i
Tea for Several / Halloran Sextet / i
Late Arrivals / Simone Castellane
# lounge 66-98
Valet / Rafe Domino / i
Cashmere Hours / Rafe Domino
# house-deep 114-124
Night Ferry Terminal / Anders Kolm / i
Soft Concrete / Anders Kolm / i
Aquaplane / Delta Ferns
# dance 118-130
Queue Jumper / Stella Vox
Bassline Babysitter / Stella Vox / e
Elevator Rave / Kilo Hertz
# rock 108-146
Borrowed Thunder / The Vacant Lots of Ohio
Sunday Drivers Unite / The Vacant Lots of Ohio
Cassette Bonfire / Greta Holloway
# indie-groove 94-116
Laundry Day Disco / Cactus Manor
The Good Scissors / Cactus Manor
# soul 74-110
Butter and Brass / Earline Dupree
Keep the Porch Light Honest / Earline Dupree
# hip-hop 80-98
Middle Seat / Rook Delancey / e
Loose Change Symphony / Rook Delancey
# folk 66-108
The Lighthouse Keeper's Socks / Maeve Corrigan
Peat Smoke / Maeve Corrigan
# electronic 98-130
Tiny Satellites / Volt & Velvet / i
Ctrl, Alt, Delight / Volt & Velvet
# bossa-nova 86-120
Café com chuva / Renata Salgueiro / la
Guitar by the Pool / Renata Salgueiro
# christmas 76-124
One More Mince Pie / The Chimney Choir
Paper Stars / The Chimney Choir
# disco 110-124
Sequins on a Weeknight / Gloria Bellamy
Boogie at the Bus Depot / Gloria Bellamy
`;
