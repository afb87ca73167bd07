/**
 * As in films.ts, with the number of episodes in each season before the motif. A plus after the last one means that it
 * is still running. A series' number comes from its place here, so new ones go to the end.
 */
export const SERIES = `
Eleven Doors | 2025 | 7.7 | Mystery, Drama, Sci-Fi & Fantasy | | 12 6+ | lock violet | The night porter of a seaside hotel finds that its eleventh door opens somewhere else for every guest. He starts to keep a list of who comes back, and of who comes back different.
Neon Laundry | 2024 | 8.0 | Animation, Comedy | JP | 13 12 | city violet | Four machines, open all night, and one of them returns clothes from people who do not exist yet.
The Lighthouse Tenants | 2023 | 8.2 | Drama, Mystery | | 8 8 | house dusk | Five strangers answer the same advertisement for a room with a view in every direction.
Slow Trains of the North | 2022 | 8.4 | Documentary | | 6 6 6 | train ice | No narrator and no hurry. A window seat through the snow, from the first station to the last.
A Small Museum of Weather | 2025 | 7.9 | Drama, Comedy | | 10 | waves mint | Each jar on the shelf holds one afternoon. The new curator drops the first of them within the hour.
Harbour Watch | 2024 | 7.3 | Crime, Drama | | 10 10 8+ | city sea | Three police officers, one boat, and a town that would rather sort things out over dinner.
The Night Gardeners | 2026 | 7.8 | Sci-Fi & Fantasy, Mystery | | 8+ | bloom forest | By day it is a park. By night somebody prunes the things that grew in it since sunset.
Biscuit Court | 2023 | 7.1 | Comedy | | 12 12 12 | cup rose | The smallest courtroom in the country settles fences, hedges and who ate whose lunch.
Second Breakfast | 2025 | 7.5 | Comedy, Family | | 10 10 | cup lemon | A flat of five shares one kitchen, and has drawn up eleven rules about the toaster.
Rust & Roses | 2022 | 7.6 | Drama, Crime | | 8 8 | bloom wine | A scrapyard by day and a flower market by night, run by two sisters who are not speaking.
Moonlight Pharmacy | 2025 | 8.3 | Drama, Romance | KR | 16 | moons violet | The chemist on the night shift sells one cure that nobody ever asks for by name.
The Third Floor Neighbour | 2024 | 8.0 | Drama, Comedy | KR | 16 | steps rose | She complains about his piano. He has not owned one since the fire.
Jeju Postmarks | 2023 | 8.1 | Drama, Family | KR | 12 | waves sand | A retired diver answers letters that were never meant to arrive.
Contract Cousins | 2026 | 7.7 | Drama, Romance, Comedy | KR | 14+ | cards mint | For one inheritance, two rivals have to pass as family until the harvest festival.
Ink and Persimmon | 2022 | 7.9 | Drama, Mystery | KR | 20 | bloom sand | A court painter hides what she has seen in the corners of her screens.
The House on Lal Street | 2024 | 7.8 | Drama, Family | IN | 10 10 | house wine | Every room is let to a different branch of the family, and the roof belongs to nobody.
Chai Stop 42 | 2025 | 8.0 | Drama, Comedy | IN | 8 | cup sand | The bus waits here for eleven minutes. Whole lives are decided in nine.
Raga for a Rainy City | 2023 | 7.7 | Drama, Music | IN | 9 | tape forest | A singer who lost her voice teaches the boy who found it.
The Mango Verdict | 2024 | 7.9 | Drama, Family | PK | 24 | bloom lemon | One tree, two gardens, and three generations of excellent lawyers.
Letters to Lahore | 2022 | 8.2 | Drama, Romance | PK | 26 | wires sand | A clerk in the dead-letter office starts to write back.
Courtyard of Swings | 2025 | 7.6 | Drama | PK | 22+ | moons wine | Four sisters come home for one wedding and stay for the next three.
Nine Bends River | 2023 | 7.8 | Drama, Adventure | CN | 40 | waves forest | A ferryman's debt passes from bend to bend until somebody dares to collect it.
The Jade Accountant | 2025 | 8.1 | Drama, Comedy | CN | 30 | lock mint | The palace loses one teaspoon a day. Only she has noticed what it adds up to.
Snow over the Tea Road | 2022 | 7.7 | Drama, Romance | CN | 36 | peaks wine | Two caravans, one pass, and a letter that both of them carry.
Last Order at Kikuya | 2024 | 8.2 | Drama | JP | 10 10 | lanterns wine | After the last order comes one dish that is not on the menu, and one story with it.
The Elevator Girl | 2023 | 7.4 | Drama, Comedy | JP | 11 | steps lemon | She has announced the same seven floors for thirty years. Today she gets out.
Station Stamp Club | 2026 | 7.6 | Drama, Family | JP | 9+ | train rose | A boy and his grandfather collect every station, including those that have closed.
Mango Season Hotel | 2025 | 7.8 | Drama, Comedy, Romance | TH | 14 | desert lemon | The hotel has one guest, nine employees and a secret in the fruit cellar.
Paper Boats, Bangkok | 2023 | 7.9 | Drama, Romance | TH | 12 | waves dusk | Two students send their wishes down the same canal and get each other's.
The Understudies | 2024 | 7.5 | Drama, Music | TH | 10 | cards violet | A dance company learns the whole show in one night, from memory and from a bad video.
Clockwork Tanuki | 2025 | 8.1 | Animation, Adventure, Sci-Fi & Fantasy | JP | 24 12+ | eye forest | A wind-up trickster has one turn of the key left and a whole country to annoy.
Starboard Girls | 2023 | 7.8 | Animation, Adventure | JP | 12 12 | waves ice | The worst crew of the sailing school gets the best ship, by a clerical error.
The Paper Exorcist | 2024 | 8.4 | Animation, Mystery, Sci-Fi & Fantasy | JP | 26 24 | cards coal | He folds them a way home. Most of the ghosts only want somebody to read to them.
My Neighbour, the Meteor | 2026 | 7.7 | Animation, Comedy | JP | 12+ | planet mint | It landed in the garden in March and has been very quiet since, apart from the singing.
Fathom | 2025 | 7.4 | Documentary | | 7 | shoal sea | Each episode goes a thousand metres deeper. By the fourth, nothing has a name.
Unsaid | 2023 | 7.2 | Drama, Crime | | 6 6 | tape coal | An interpreter in a courtroom translates everything except one sentence.
Bridge & Tunnel Society | 2022 | 7.3 | Comedy, Drama | | 10 10 10 | road mint | Engineers by profession, enemies by evening: the county's least peaceful quiz team.
The Cloud Shepherd | 2024 | 7.9 | Animation, Family | | 26 | peaks ice | Somebody has to bring them down from the mountain before the picnic.
`;
