/**
 * Title, year, score, genres, country if not the usual ones, motif and palette of the poster, and what it is about.
 * The most popular come first. A film's number comes from its place here, so new ones go to the end.
 */
export const FILMS = `
The Long Ferry | 2025 | 7.9 | Drama, Romance | | waves dusk | A winter crossing that should take nine hours takes three days, and nobody on board minds as much as they should.
Paper Foxes | 2024 | 8.3 | Animation, Family | JP | bloom sea | A folded fox escapes from a school window and has until the first rain to find the girl who made it.
Signal to Noise | 2026 | 7.1 | Thriller, Mystery | | eye coal | A radio engineer hears tomorrow's weather report every night at four. Then it mentions her by name.
Night Bakery | 2025 | 7.6 | Drama, Comedy | | window dusk | Between midnight and six, a whole street passes through one small bakery. Some of them even buy bread.
Sunday Drivers | 2026 | 6.8 | Comedy | | road lemon | Three retired rally champions share one car, one map and forty years of arguments about a wrong turn.
The Whale Choir | 2024 | 8.1 | Documentary, Music | | shoal sea | A sound recordist follows a song across two oceans and learns that it has verses.
A Parliament of Rooks | 2023 | 7.4 | Thriller, Crime | | wires wine | A village votes on who did it. The rooks in the churchyard seem to know the result already.
Low Tide | 2023 | 7.7 | Drama | | waves sand | Twice a day an island is no island. A letter carrier plans her life around the gaps.
Orbit 9 | 2025 | 7.2 | Science Fiction, Thriller | | planet violet | The ninth orbit was to be the last. The station's cook is the only one who still counts.
The Mapmaker’s Daughter | 2022 | 7.8 | Adventure, Drama | | road cream | She has drawn every coast from her father's notes. Now she sails out to see what he made up.
Bear With Me | 2024 | 6.9 | Comedy, Family | | moons mint | A hotel for the winter is fully booked. One guest paid in honey and sleeps until April.
Kites over Minato | 2025 | 8.2 | Animation, Adventure | JP | wires ice | Every kite in the harbour town carries a message. One comes back with an answer from the wrong decade.
Glass Mountain | 2023 | 7.0 | Fantasy, Adventure | | peaks violet | Nobody has climbed it, because everybody can see straight through it to the other side.
The Quiet Floor | 2026 | 6.7 | Horror, Mystery | | steps coal | The lift stops between seven and eight. The people who live there ask you to keep your voice down.
Two Umbrellas | 2024 | 7.3 | Romance, Comedy | | moons rose | Two strangers keep taking home the wrong umbrella, and keep finding notes in the handle.
Winter Count | 2022 | 7.5 | Drama | | house ice | A schoolteacher snowed in with eleven pupils lets them vote on what day it is.
Half a Lemon | 2026 | 7.0 | Comedy, Romance | | cup lemon | A cook and a critic inherit the same kitchen, down to the last half of a lemon.
Moss | 2023 | 6.6 | Horror, Fantasy | | bloom forest | It grows on the north side of the trees. This spring it has started on the north side of the people.
Nine Ways Down | 2024 | 6.4 | Thriller, Action | | steps wine | A climber, a tower and a bet with nine answers. There were, in fact, eleven.
Loop 7 | 2026 | 7.1 | Documentary, Adventure | | peaks lemon | Seven laps around one mountain, the last of them in the dark. Most of the runners only came for the soup.
Broth | 2023 | 7.9 | Drama | | cup wine | Nobody speaks for the first half hour. Do not watch it hungry.
Salt & Static | 2025 | 7.2 | Mystery, Drama | | tape sea | A lighthouse keeper's tapes are auctioned by the metre. One buyer wants only the silences.
Paper Harbour | 2026 | 7.4 | Animation, Family | | waves cream | A town of folded paper prepares for the visit of a very small child with a glass of water.
The Understudy’s Understudy | 2022 | 7.0 | Comedy | | cards rose | Both leads are ill, the prompter has run off, and the cleaner knows every line by heart.
Last Bus to Varna | 2025 | 7.5 | Drama, Adventure | | road dusk | Eleven passengers, one driver, and a border that has moved since breakfast.
Copper Moon | 2024 | 6.9 | Science Fiction, Adventure | | planet wine | Miners on a very small moon agree to stop digging, one day after they have reached the other side.
The Beekeeper’s Alibi | 2023 | 7.3 | Crime, Comedy | | bloom lemon | Forty thousand witnesses, and none of them will talk to the inspector.
Everyone Is Asleep in Lisbon | 2025 | 7.8 | Romance, Drama | | city dusk | He lands at four in the morning with nowhere to be. She drives the only tram.
Small Hours | 2022 | 7.1 | Drama, Music | | tape violet | A pianist plays for people who can't sleep and is hired by someone who won't.
Tin Astronaut | 2026 | 7.6 | Animation, Science Fiction | | planet lemon | A toy falls behind the shelf in 1961 and reports back every Sunday.
The Cartographers | 2021 | 7.2 | Documentary | | peaks cream | Four people walk a country's border to find out whether it is where everyone says it is.
Red Kettle | 2024 | 6.5 | Horror | | cup coal | It whistles at the same time every night. They have looked everywhere for the stove.
Postcards from the Mezzanine | 2023 | 7.0 | Comedy, Drama | | steps mint | A family moves into a department store for the summer and is mistaken for the display.
Birds of Platform Four | 2025 | 7.7 | Drama, Family | | train ice | A station master is ordered to remove the nests and delays the trains instead.
The Second Lighthouse | 2022 | 7.4 | Mystery, Thriller | | house sea | Ships keep steering by a light that is on no chart and was never built.
Ninety Metres of Rope | 2024 | 7.3 | Adventure, Thriller | | peaks coal | They had a hundred when they set out.
Honey, Gravel, Rain | 2026 | 7.5 | Romance | | bicycle forest | A cycling tour for singles loses its guide on the first hill and nobody turns back.
Museum of Almost | 2023 | 7.6 | Comedy, Fantasy | | eye cream | Every invention that nearly worked is in one building. Tonight they all do.
Cinder Street | 2021 | 6.8 | Crime, Drama | | city wine | Three chimney sweeps see every living room in town, and one thing they should not have.
The Slowest Heist | 2025 | 7.4 | Crime, Comedy | | lock mint | The tunnel takes eleven years. By then they own the bank's favourite café.
Desert Radio | 2024 | 7.2 | Drama, Music | | desert sand | The only station for four hundred miles takes requests, confessions and goats.
A Door in the Sea | 2026 | 7.0 | Fantasy, Mystery | | lock sea | A diver finds a doorbell at thirty metres and, being polite, rings it.
Feather & Bone | 2022 | 6.9 | Horror, Drama | | wires forest | The scarecrow is wearing a coat that was buried last spring.
Quarter Past Never | 2023 | 7.1 | Science Fiction, Romance | | eye violet | He repairs clocks. She arrives each time before she has left.
The Tea Thief | 2025 | 7.3 | Adventure, Comedy | IN | cup forest | One leaf from every garden in the hills, and one very angry elephant.
Lanterns for Mr Ito | 2024 | 8.0 | Animation, Drama | JP | lanterns dusk | A village lights the river for a man who has told everyone a different reason.
Cassette | 2022 | 7.4 | Romance, Music | KR | tape rose | Side A was recorded for someone else. Side B answers it.
Ludo Nights | 2025 | 7.0 | Comedy, Family | PK | cards lemon | One board, four uncles, and a wedding that cannot start before somebody wins.
Monsoon Express | 2023 | 7.5 | Drama, Adventure | IN | train forest | The track is under water. The tea seller knows another way.
The Acrobat’s Tax Return | 2026 | 6.7 | Comedy | | moons lemon | Everything in her life hangs by a thread, and every thread needs a receipt.
Snowblind | 2021 | 6.9 | Thriller, Crime | | house coal | A plough driver follows footprints that stop in the middle of the road.
Under the Orange Trees | 2024 | 7.6 | Drama, Romance | | bloom sand | The harvest is late, the cousins are early, and the house has been sold since Tuesday.
Ghosts of the Night Market | 2025 | 7.7 | Animation, Fantasy | JP | lanterns violet | The stall at the end sells only things that people have lost. A boy asks for his name.
Thirty-One Teeth | 2022 | 6.6 | Comedy, Crime | | lock wine | A dentist finds a diamond where there should be a filling.
The Weather Bureau | 2023 | 7.2 | Fantasy, Comedy | | waves lemon | Somebody has to decide about Thursday.
Far Side of the Pond | 2026 | 7.3 | Family, Adventure | | shoal forest | A duckling with a bad sense of direction discovers a continent of thirty metres.
Velvet Elevator | 2021 | 6.8 | Mystery, Romance | | steps rose | The lift boy of a grand hotel remembers every guest, including those who never checked in.
One Hundred Chairs | 2024 | 7.8 | Documentary | | moons cream | A carpenter makes a chair for each neighbour and listens while they try it.
Northbound | 2025 | 7.1 | Drama, Thriller | | train coal | The night train has one compartment more than it had at the last stop.
The Sculptor’s Cat | 2023 | 7.4 | Comedy, Animation | | eye mint | It has sat still for every masterpiece in town. Today it would like to be paid.
Parallel Parking | 2026 | 6.5 | Science Fiction, Comedy | | city lemon | There is one free space, and eleven versions of her are driving towards it.
Saltwater Waltz | 2022 | 7.5 | Romance, Music | | waves rose | A dance hall on a pier, on the last night before the pier is moved.
Cold Harbour Blues | 2021 | 7.0 | Crime, Music | | city sea | A trumpet is found in the nets. So is the trumpeter's alibi.
The Orchard Ledger | 2024 | 7.3 | Drama | | bloom cream | Grandmother wrote down every apple and who had it. The village would like a word.
Comet Season | 2025 | 7.6 | Science Fiction, Family | | planet ice | It passes every seventy-six years. Two sisters have a list ready.
Wolves of the Ring Road | 2023 | 6.9 | Thriller | | road coal | A night nurse, a flat tyre and something that keeps to the verge.
The Bicycle Census | 2026 | 7.2 | Comedy, Documentary | | bicycle mint | Someone has to count them. Someone else keeps moving them.
Marigold Street | 2022 | 7.4 | Drama, Family | IN | house sand | Four generations, one staircase, and a piano that has to come down it.
`;
