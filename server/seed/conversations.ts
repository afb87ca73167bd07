/** The talk itself, by server and channel and by pair of people. See readTalk.ts for how it is written. */
export const CHANNEL_TALK: Record<string, string> = {
  'Sunday Society/general': `
== 34 19
ada: Right, this is the new place. Shoes off, please.
theo: It smells like fresh paint in here
cleo: I brought snacks and opinions
ben: Only one of those is allowed before dinner ^ [😂 3]
ada: House rules: be kind, label your leftovers, whoever finishes the milk buys the milk. * [👍 5] [🥛 2]
dan: Define finishes
ada: Dan.
dan: I am just asking what the law says
lena: There was a spoonful left last time. A SPOONFUL.
dan: So it was not finished
june: Court is in session [😂 4]
== 33 12
sam: Does anyone have a drill I can borrow this week?
ben: I have two. One of them works.
sam: I’ll take the one that works
ben: Bold choice
kit: What are you hanging up?
sam: A shelf. The last one is now floor.
kit: I have a level, in case you want this one to be a shelf for longer ^ [😂 2]
sam: Deal. Thursday?
kit: Thursday
== 32 20
lena: I made way too much soup again
mika: There is no such thing
lena: There are eleven jars
mika: I stand corrected. I also stand outside your door.
lena: Door’s open, bring your own spoon [❤️ 3]
cleo: What kind?
lena: Pumpkin, ginger, and a little chilli that got away from me
cleo: On my way
== 31 9
theo: Morning all. The bakery on the corner has the cardamom buns back.
june: How many are left
theo: Was nine when I walked in
june: And now?
theo: I’d rather not say
ada: Theo, how many people did you buy buns for?
theo: In spirit, all of you [😂 5]
== 30 18
dan: Film on Friday? I’ll carry the projector if someone else carries the blame for the choice
cleo: Something with trains
ben: Something without subtitles, I’ll be cooking
june: Something under two hours, I’ll be asleep
ada: Trains, no subtitles, 94 minutes. Found one.
dan: That was alarmingly fast ^
ada: I keep a list
theo: Of course you keep a list
ada: You’re on it
== 29 21
kit: The shelf is up. Sam cried a little.
sam: There was dust
kit: There was no dust, we hoovered
sam: It’s just a very good shelf [❤️ 4]
mika: Photo or it’s still floor
sam: Tomorrow, it’s wearing a blanket
== 28 13
lena: Has anybody seen my green scarf?
june: Long, a bit scratchy, smells like campfire?
lena: Yes!
june: No
lena: June.
june: It’s on the hook behind the door. It has been keeping me company.
== 27 19
ben: Does the oven at Ada’s run hot or is it just me?
ada: It runs about twenty degrees hot, and it’s proud of it
ben: That explains the biscuits
cleo: What happened to the biscuits
ben: They’re coasters now [😂 6]
dan: I’d still eat one
ben: You’d still eat a coaster
dan: I don’t see the difference you’re trying to point out
== 26 8
theo: Who left an umbrella here on Friday? Blue, one broken rib.
mika: Mine! We’ve been through a lot together.
theo: I fixed the rib
mika: You WHAT
theo: It took four minutes and some wire
mika: I don’t know how to use it now, I only know how to hold it at an angle [😂 3]
== 25 20
june: Quick one: is it pronounced gnocchi or gnocchi
lena: Second one
ben: Definitely the second one
june: Thanks, that’s what I thought
== 24 17
ada: The plant in the hallway has a new leaf. I’d like a moment of appreciation.
lena: 🌱
mika: 🌿
sam: 🌿🌿
kit: I’ve been playing it music
ada: What kind?
kit: Slow things. It seems to like the cello.
ada: It’s getting a bigger pot and a pay rise [🌱 4]
== 23 12
dan: Sunday walk is on if it isn’t raining
ben: And if it’s raining?
dan: Then it’s a wet walk
cleo: I’m in for both
lena: I’m in for the waffle hut at the end of both
dan: The hut is closed until the first
lena: Then I’m out
dan: I could carry a waffle iron
ben: Where would you plug it in
dan: Let me have this [😂 4]
== 22 22
sam: Can’t sleep. Anyone up?
june: Always
sam: What are you doing?
june: Reordering my books by how much they’d like each other
sam: How’s it going?
june: Two of the poets aren’t speaking
sam: Night, June
june: Night, Sam. Try the boring podcast about canals. [❤️ 2]
== 21 10
cleo: I’m taking the big pot home to clean it properly. If you need it, shout.
theo: Which big pot?
cleo: The one we call the small pot
theo: Ah, yes
kit: We should rename the pots
ada: We’ve been over this, the pots have history
== 20 18
mika: I got the job!!!! [🎉 8] [❤️ 6]
ada: MIKA!
ben: Yesss! Knew it.
lena: I’m crying in a supermarket
theo: When do you start?
mika: First of the month. There’s a window. By my desk. A whole window.
cleo: We’re celebrating on Saturday, no discussion
dan: I’ll bring the good glasses
june: We have good glasses?
dan: I’ll bring glasses
== 19 14
theo: For Saturday: who’s bringing what?
ben: Bread, two kinds
cleo: Noodle salad
lena: The last jar of soup, as an honoured guest
sam: Something fizzy
kit: A cake that says “Congratulations Mika” if I can fit it
june: What if you can’t?
kit: Then it says “Mika” in a congratulating tone [😂 5]
== 17 11
mika: Thank you all for yesterday. I found a candle in my coat.
kit: That’s from the cake
mika: It’s lit in spirit
ada: The hall light is still pink, by the way. Who did that?
sam: It’s festive
ada: I didn’t say I wanted it changed ^
lena: Here’s the table before the chaos (ramen: A bowl of noodles with an egg, seen from above) [😍 4]
cleo: Look at that egg. That’s a professional egg.
== 16 19
ben: Found a map of the old tram lines in a box at the flea market
dan: How much?
ben: He wanted ten, I gave him twelve, he looked sad
dan: You have to stop doing that
theo: Where will you hang it?
ben: Over the desk, so I can be late for trams that no longer exist
june: That’s the most you thing I’ve ever read ^ [😂 3]
== 15 20
june: Is anyone else’s internet being a candle tonight?
kit: Fine here
sam: Mine’s okay
june: Then it’s personal
theo: Have you told it to go to sleep and come back?
june: I’ve told it many things
theo: The box, June. Unplug the box.
june: Oh that worked
== 14 9
ada: Reminder that the window people come at ten. If you have a bike in the yard, it has to move.
ben: Moved mine
sam: Moved mine and the mystery bike
ada: Whose IS the mystery bike?
kit: It was here when I moved in
mika: It was here when the house moved in
dan: Maybe it’s waiting for someone [❤️ 3]
== 13 18
lena: I’ve planted garlic. That’s the whole update.
cleo: When do we eat it?
lena: July
cleo: Putting it in the calendar
ada: She really did. I just got an invitation to “Garlic”. ^ [😂 6]
dan: Accepted
ben: Tentative
== 12 21
theo: Which of you taught my niece to play poker?
dan: Define taught
theo: She has my watch
dan: Then I’d say she was taught well
june: How old is she?
theo: Seven
sam: Strong start [😂 4]
== 11 13
kit: If someone’s near the hardware shop: I need a 6 mm wall plug. Just one.
ben: They sell them in bags of fifty
kit: I know. I have forty-nine spare somewhere and I can’t find any.
ben: This is how they get you
sam: I have one! It was in my coat.
kit: Why?
sam: I ask myself the same
== 10 19
cleo: Trying to write down my grandmother’s dumpling recipe. Step one: “make the dough as usual.”
mika: Perfect, next
cleo: Step two: “not too much.”
lena: Of what?
cleo: She doesn’t say
ada: We could make them together and write down what really happens
cleo: I’d love that. Next Sunday? * [❤️ 7]
theo: I’ll fold. I fold badly but with feeling.
== 9 8
sam: Frost on the windows this morning
june: I saw. From bed. Where I remain.
dan: The lake has a thin skin of ice at the edge (shore: Sunset over the lake, seen from the shore) [😍 5]
lena: Oh that’s lovely
ben: When did you get up?
dan: I didn’t go to bed, I was fixing the ferry game
ben: Dan
dan: The ferry works now
== 8 20
ada: Does Thursday still work for everyone for the house meeting?
theo: Works
kit: Works if there’s tea
mika: Works if it’s under an hour
june: Works if I can lie down
ada: There’ll be tea, it’ll be forty minutes, and the rug is yours, June
june: Then I’m chairing
== 7 11
ben: Dumpling day tally: 164 folded, 12 exploded, 1 shaped like a boat
cleo: The boat was intentional
theo: The boat was mine and it was not intentional [😂 6]
lena: I’ve dreamt about the chilli oil
cleo: There’s a jar for each of you in the fridge. Names are on the lids.
dan: Mine says “Dan, slowly”
cleo: It’s advice
mika: I did not read mine in time 🔥 [😂 4]
== 6 18
kit: Does anybody need a lift to the station on Tuesday? I have two seats.
sam: Me please, the 8:40
kit: One seat
lena: I’d take it, if you don’t mind a cello
kit: Then no seats, and one cello
lena: You’re a star
== 5 19
june: I’ve finished the puzzle. One piece is missing.
ada: Check under the rug
june: Checked
ada: Check the cat
june: We don’t have a cat
ada: Then who’s been sleeping on the radiator?
june: I think that’s my jumper
theo: Found it. It was in my pocket. I don’t know why. [😂 7]
june: I’ll remember this
== 4 12
mika: First week done! They have a machine that makes cocoa.
cleo: Can you take visitors?
mika: I asked. They thought I was joking.
ben: We’d be quiet
mika: You would not [😂 3]
dan: What do they have you doing?
mika: Naming paint colours
june: You have the job I made up when I was six
mika: Today I did “Quiet Biscuit” and “Almost Monday” [❤️ 6]
== 3 20
theo: Lost the argument with the printer again
sam: What did it want?
theo: Cyan. For a black and white letter.
sam: They smell fear
kit: I have one at work, send it over
theo: I’d rather win [😂 2]
== 2 10
ada: Heating’s fixed. The man said it was “thirsty”.
lena: It was what
ada: There’s a little tap. You give it water. I’ve been shown how.
ben: So we’ve been living with a pet
ada: Its name is Gordon now. Feeding time is on the first. * [😂 5]
june: Good boy, Gordon
== 1 17
dan: Projector test went fine. The good cable is the one with the red tape.
ben: I thought the red tape meant broken
dan: It did, before I fixed it
ben: So the tape is now a medal
dan: Exactly
cleo: What are we watching on Saturday?
theo: Ada has a list ^
ada: I have a short list. It has eleven films.
mika: Can the one with the lighthouse be on it?
ada: It’s on it twice
lena: I vote lighthouse
kit: Lighthouse
sam: Lighthouse, and popcorn with too much salt [🍿 5]
ada: Let’s make it official {The lighthouse one 5 | Something with trains 3 | Anything under two hours 1}!
== 1 21
june: What do we cook on Saturday? {Ramen, from scratch 4 | Tacos 2 | Pizza on the grill 2}
ben: Pizza on the grill?
june: In December?
ben: I own a coat
cleo: Ramen takes all day and I am completely fine with that. [🍜 4] [❤️ 2]
cleo: I can bring the big pot and two kinds of noodles
theo: The big pot or the one we call the small pot?
cleo: Don’t start
ada: Ramen it is. Ben, you may stand next to the grill if you miss it. [😂 4]
lena: The trail up to the lake is open again: https://northtrails.example/lake-loop
== 0 18
lena: I have the eggs. Two dozen. They looked at me kindly.
ben: Bread’s in the oven, in case ramen needs bread
june: Ramen doesn’t need bread
ben: In case I need bread ^ [😂 3]
mika: I’ll come over straight from work
theo: @ada can you take the projector? @lena has the screen.
ada: On it. Projector and the good cable are already in the bag. [👍 3]
dan: Red tape?
ada: Red tape.
cleo: Broth’s been going for hours. The whole stairwell is jealous. (ramen: A bowl of ramen with an egg and two kinds of noodles) [😍 6] [🍜 5]
sam: I can smell it from the bus`,

  'Sunday Society/plans': `
== 12 18
ada: Use this one for dates, so they don’t drown in soup talk.
theo: What’s wrong with soup talk
ada: Nothing. It has a lovely home next door.
== 6 19
ben: New Year: cabin or city?
cleo: Cabin
sam: Cabin, if there’s a stove
lena: There’s a stove, a sauna, and a sledge with one good runner
dan: One good runner is all you need downhill [😂 4]
ada: Cabin from the 30th to the 2nd. I’ve asked, it’s free. * [🎉 7]
== 2 20
kit: Cabin shopping list is started. So far it says “cheese”.
june: It’s a good list
mika: Add candles and cards
kit: Cheese, candles, cards. We’re done here.
== 0 25
ben: I can drive up on the 30th, leaving at ten. Three seats.
lena: One for me, half for the cello
theo: I’ll take the train and arrive like a person in a novel [😂 2]`,

  'Sunday Society/photos': `
== 20 16
lena: From the pier yesterday (lake: The lake at dusk with dark pines) [😍 5]
dan: That sky wasn’t real
lena: I was there, it was a bit much
== 9 17
ben: The cabin, from the year we forgot the matches (cabin: A cabin with lit windows beside a lake) * [❤️ 6]
ada: We did not forget them. They were wet.
ben: Because someone forgot them in the rain ^
== 3 15
sam: Camp, first night, before the wind had ideas (camp: A tent and a fire under the stars) [🔥 4]
june: I can hear this picture
cleo: I can smell it`,

  'Sunday Society/memes': `
== 8 21
dan: Me explaining the rules: 📜🧑‍🏫 / Me following the rules: 🕺
june: Accurate and filed as evidence [😂 5]
== 2 22
kit: Nobody: / Absolutely nobody: / Gordon at 3 in the morning: clonk
ada: He’s settling in [😂 6]`,

  'Sunday Society/board-games': `
== 15 20
dan: New rule: whoever explains a game may not also win it
theo: You’re just tired of me winning
dan: I’m tired of hearing page 4 read aloud by the winner ^ [😂 4]
june: The rules ARE on page 4
== 5 21
cleo: Tonight’s board, seconds before Theo betrayed everyone (board: A game board with red and blue pieces) [😱 3]
theo: It’s called strategy
cleo: You promised me the harbour!
theo: I promised you A harbour [😂 5]
== 1 19
sam: Rummikub on Friday? I’ve been practising against my mother.
ben: Who’s winning?
sam: I don’t want to talk about it`,

  'Sunday Society/co-op': `
== 4 22
theo: Harbour Lights has a four-player night mode now
dan: I’ve waited two years for this sentence
ben: I’m in, but I’m steering
theo: You hit the lighthouse last time
ben: It came out of nowhere [😂 6]
== 0 14
theo: Boat leaves in an hour. Bring snacks and somebody who isn’t Ben to steer.`,

  'Trail Runners/general': `
== 18 7
ben: Welcome! Any distance, any pace. Nobody gets left behind, except by choice. * [👍 4]
lena: I’m here for the view and the flapjacks
dan: I’m here because Lena said there’d be flapjacks
sam: Are there flapjacks?
ben: There are now
== 10 6
lena: Six degrees, no wind. Who’s up?
kit: My legs are. I’m not sure about the rest.
ada: Ten minutes, at the gate
ben: See you there
== 5 18
dan: My watch says I need 62 hours of rest
lena: Mine says “unproductive”
sam: Mine just shows the time. We’re very happy. [😂 5]
== 1 7
kit: Frosty this morning, careful on the bridge
ben: Thanks! Taking the low path then
ada: Same. See you at the bench.`,

  'Trail Runners/routes': `
== 14 19
ben: Lake Loop, 7.4 km. An easy round through old pine forest, with a hut that sells waffles until five. (shore: The shore at sunset) * [❤️ 3]
lena: The waffles are the reason I own running shoes
== 3 18
dan: Ridge and back, 11 km, 340 m up. Pretty, but it knows what it’s doing to you.
kit: How muddy?
dan: I had two shoes when I started
sam: 😂
== 0 55
lena: Tried the canal path today. Flat, quiet, one judgemental heron.
kit: That heron knows my pace [😂 2]`,
};

/**
 * Each key names two people by user name, and both must exist or buildWorld stops. A pair belongs
 * here once: "ben/ada" beside "ada/ben" would open a second conversation. The order counts too,
 * since a chat with theo in second place keeps its newest message unread. Blocks start with the
 * days ago and the hour, but for day 0 the second number is minutes before now for the last line:
 * "== 0 35" ends 35 minutes ago. Only one other person can react, so a count above 1 has no
 * effect.
 */
export const DIRECT_TALK: Record<string, string> = {
  'ada/ben': `
== 16 18
ben: Do you still have the key to the boat shed?
ada: On the hook, behind the calendar
ben: Which calendar?
ada: The one from two years ago. I like the picture.
== 7 21
ada: Thanks for washing up last night. I saw it and felt loved.
ben: It was that or talk about the tram map again
ada: I’d have listened
ben: I know. That’s why I washed up. [❤️ 1]
== 2 19
ben: Is Cleo’s birthday the 12th or the 14th?
ada: 13th
ben: So I was right on average
== 0 35
ada: Can you bring the long table? The short one has opinions about soup.
ben: Already in the van
ada: You’re the best`,
  'ada/cleo': `
== 9 20
cleo: Would you test a broth for me? Be honest.
ada: Always
cleo: Be kind, then honest
ada: It’s the best thing I’ve had all week. It wants a little salt.
cleo: That’s exactly the order I needed [❤️ 1]
== 1 22
cleo: Nine o’clock start tomorrow. I’m too excited to sleep.
ada: About stock?
cleo: About STOCK`,
  'ada/dan': `
== 6 17
dan: The projector fan sounds like a small plane
ada: Is that bad?
dan: Only if it takes off
== 1 16
dan: Fixed it. It was a raisin.
ada: A raisin?
dan: I have no further questions and neither should you`,
  'ada/theo': `
== 3 19
ada: Did you get home all right?
theo: I did. Your umbrella did too, sorry.
== 0 12
theo: Save me the seat by the radiator? I’ll bring cardamom buns.`,
  'ben/cleo': `
== 5 18
ben: What do you want for your birthday?
cleo: A knife
ben: Should I worry?
cleo: For onions, Ben`,
  'cleo/lena': `
== 8 18
lena: Two dozen eggs enough?
cleo: For us or for Dan?
lena: I’ll get two dozen`,
};
