/*
 * Holds everything that driver and client can say and deals it out in turn. Each list remembers
 * its own place for as long as the program runs, so a new delivery carries on where the last one
 * stopped. What the two say to each other starts at a random line and comes back translated, while
 * the client's news starts at the first line and comes back in English with its places unfilled.
 * Lines that threaten the payment are recognised by their English wording and passed over when the
 * caller forbids them. The words for calls stand apart and go by number instead of by turn.
 */
#include "driving/delivery/phone/ChatLines.h"

#include "engine/base/Random.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace {

// Looks for fixed English phrases, with upper and lower case as written, so it has to see a line
// before translation. "This will cost you." is caught by "cost you", but "Every minute costs us
// money!" is not. A new threat in other words needs its phrase added here, or it will be said even
// when mayCut is false.
bool Threatens(std::string_view line) {
    constexpr std::string_view Threats[] = {"cut the payment", "cutting your pay", "cost you"};
    return std::ranges::any_of(
        Threats, [&](std::string_view threat) { return line.find(threat) != line.npos; });
}

// One list and the place reached in it. Going round in order is what keeps a line from coming
// again before the others had their turn.
class Lines {
public:
    // The vector copies the pointers, as the initializer list's own array is gone after
    // construction. The words themselves are string literals, which last as long as the program.
    Lines(std::initializer_list<const char*> lines) : lines(lines) {}

    // A line that may not be said is used up all the same and the next one is tried, so it has to
    // wait for the following round. In the rude answers to a late driver, the fourth line
    // threatens: with next at 3 and mayCut false, it is skipped, the fifth is returned and next
    // ends at 5. A list asked with mayCut false needs at least one harmless line, or the search
    // would not end.
    const char* Next(bool mayCut = true) {
        // The counter runs on past the end and the remainder brings it back: in a list of six, 7
        // gives the second line. An empty list would divide by zero.
        const char* line = lines[next++ % lines.size()];
        return mayCut || !Threatens(line) ? line : Next(mayCut);
    }
    const char* NextFromAnywhere(bool mayCut = true) {
        // Zero means that nothing has been said from this list yet. Next leaves the counter at 1
        // or more, so the random start is drawn once and later calls go on in order.
        if (next == 0) next = size_t(Random::Int(0, int(lines.size()) - 1));
        return Next(mayCut);
    }

private:
    std::vector<const char*> lines;
    // Counts the lines taken, skipped ones included, and is not an index until the remainder is
    // taken.
    size_t next = 0;
};

// By situation and tone. Whatever the client has just written, each has to be an answer to it.
// TX
Lines driversLines[3][3] = {
    {
        {"On my way, I'll be there soon. Thank you!",
            "Noted, thank you. Heading to the loading bay now.",
            "Sure, I'm coming right over. Thanks!", "Thanks for letting me know. See you soon!",
            "With pleasure! I'm already driving.", "Perfect, thank you. I won't be long.",
            "Thank you for the message! I'm coming.", "Thanks! I'll be at your gate shortly.",
            "Great, I'll hurry over. Thank you!", "Nice of you to write! I'll be right there."},
        {"OK, on my way.", "Got it.", "Coming over.", "Message received.", "See you there.",
            "I'm on the road already.", "Copy that.", "Yes, I'm coming.", "I'll fetch it.",
            "Give me a moment."},
        {"Yeah yeah, I heard you.", "Don't rush me.", "I can read, you know.",
            "You're not my only client.", "I'll come when I come.", "Did you write just for that?",
            "Calm down, will you?", "And what else do you want?", "It won't run away.",
            "First I finish my coffee."},
    },
    {
        {"Thank you! I'll drive carefully.", "On my way, I'll deliver it safely. Thank you!",
            "Your goods are in good hands. Thank you!",
            "Gladly! I'll take good care of everything.",
            "Thank you, I'll watch out for every bump.", "Thanks! I'm driving as gently as I can.",
            "Thank you very much! See you soon.", "Of course! I'll drive as if it were mine.",
            "Thanks, I'll bring it safe and sound.", "You can rely on me. Thank you!"},
        {"OK, heading there now.", "Noted.", "Will do.", "I'll be there.", "All clear.",
            "I'm driving.", "OK, see you later.", "It's on its way.", "Understood, I'm rolling.",
            "Everything as planned."},
        {"Stop texting me, I'm driving.", "Whatever.", "I know how to drive.",
            "You worry too much.", "Don't you have any work to do?", "Let me do my job.",
            "Any other wishes, Your Majesty?", "Write less, wait more.",
            "I've heard that one before.", "Not now!"},
    },
    {
        {"So sorry for the delay, I'm almost there. Thank you for your patience.",
            "Apologies, the traffic is heavy. I'll be there as soon as I safely can.",
            "I'm really sorry. Just a few more minutes, please.",
            "You're right, I'm late. I'm doing my best, thank you!",
            "Please forgive me, I'm on the last stretch.",
            "I'm sorry you have to wait. Thanks for bearing with me.",
            "I'm ashamed to be late. Thank you for waiting!",
            "Sorry! I'll be with you as soon as I can."},
        {"Almost there.", "Stuck in traffic.", "A few more minutes.", "I know. I'm on it.",
            "Red lights everywhere.", "Still on the way.", "It's taking longer.", "I'm hurrying."},
        {"Relax, I'll get there when I get there.", "Not my fault, the traffic is bad!",
            "Then fetch it yourself!", "Complaining won't make me faster.",
            "You can wait a bit, can't you?", "Do you think I can fly?",
            "Blame the lights, not me.", "Keep asking, and I'll take a break."},
    },
};

// By tone; the second of each is for who is late.
// TX
Lines clientsAnswers[3][2] = {
    {
        {"No problem, thanks for letting me know. Drive safe!",
            "Great, thank you. Take care on the road.", "That's good to hear. Thank you!",
            "Lovely, have a good trip!", "What a friendly driver! Thank you.",
            "Wonderful, we know we can count on you.", "Thank you! The tea is on the stove.",
            "That makes me glad. Safe journey!", "You're a star. See you soon!",
            "Perfect. Mind the potholes!"},
        {"Thanks for the update. It's OK, we'll wait a little longer.",
            "Alright, thank you for being honest. Drive safely.",
            "It happens. Better late than in the ditch.",
            "Thank you for saying so. We'll be patient.",
            "All right, we'll put the coffee on again.",
            "OK, don't worry. We'll keep the gate open."},
    },
    {
        {"OK.", "Alright, see you soon.", "Very well.", "Good, thanks.", "All right then.",
            "Good to know.", "Fine by me.", "Got your message."},
        {"OK, please hurry.", "OK.", "Fine, but be quick.", "We're counting the minutes.",
            "All right, we're waiting.", "Hm. Then hurry, please."},
    },
    {
        {"Watch your attitude!", "That's no way to talk to a client!", "Excuse me?!",
            "I've met friendlier drivers.", "A little respect wouldn't hurt!",
            "I'll remember that when the next job comes.", "And good day to you too!",
            "My grandmother has better manners!"},
        {"Unbelievable. Hurry up or I'm cutting your pay!",
            "Don't talk to me like that. I'm reporting this!", "You're late, and rude as well?!",
            "That's enough! This will cost you.", "Next time I'll call somebody else!",
            "How dare you! Everybody here is waiting for you!"},
    },
};

// TX
Lines clientsNews[] = {
    {"Hi driver, the {0} is ready at {1}. Please come to the loading bay.",
        "Hello, this is {1}. You can load the {0} right away.",
        "Hi! We've put the {0} at the loading bay of {1}. See you soon!",
        "Hello driver, {1} is expecting you. Today you're fetching the {0}.",
        "Good day! There's a job for you at {1}: {0}.",
        "Hi there, the gate of {1} is open. Come and fetch the {0}!"},
    {"All loaded. Safe trip to {0}!", "That's everything. Off you go to {0}!",
        "Done, the load is tied down. {0} is waiting for you!",
        "The last piece is on. Have a good drive to {0}!", "You're all set. Say hello to {0}!",
        "Loaded and counted. Next stop: {0}."},
    {"Hello, we're waiting for the {0} here at {1}.", "Hi, {1} here. We've made room for the {0}.",
        "Hello from {1}! We're looking forward to the {0}.",
        "Good day, this is {1}. The gate is open for the {0}.",
        "Hi driver! At {1} we need the {0} today. See you soon!",
        "This is {1}. Just drive in with the {0}, we'll see you."},
    {"Careful, the goods are fragile!", "Please take the bends gently, it breaks easily!",
        "Treat it like raw eggs, please!", "One hard bump, and it's broken. Drive gently!"},
    {"We're in a hurry, please come quickly!", "It's urgent today, every minute counts!",
        "Please don't stop anywhere, we need it fast!",
        "Can you make it quick? We're running late ourselves."},
    {"It's a heavy load today, drive carefully.", "There's more on it than usual, so brake early.",
        "Your truck will feel this load. Easy on the hills!", "It's a lot today. Mind the bends!"},
    {"Is everything OK? Please be careful with my goods.",
        "What was that noise? I hope my goods are still whole!",
        "Easy, please! I'd like my goods in one piece.",
        "I hear there was a bump. How do my goods look?"},
    {"Where are you? Time is running out.", "Will you make it in time? It's getting tight.",
        "Just a reminder: there isn't much time left.",
        "The clock is ticking. How far is it still?",
        "It would be great if you were here in time!"},
    {"You're late! Please hurry up.", "The time is up, and you're not here!",
        "We agreed on an earlier time. Where are you?", "You should be here by now!"},
    {"We're still waiting... how much longer?", "Hello?? The customers are waiting!",
        "This is taking too long. Please hurry!", "Please answer, where are you now?",
        "If you're any later, I'll have to cut the payment.",
        "The truck should have been here long ago!", "Are you lost? The way is on your map.",
        "My people are standing around with nothing to do!",
        "I keep looking at the gate, and nobody comes...", "Did you stop for lunch?",
        "Every minute costs us money!", "Are you still coming today?"},
    {"Why didn't you answer my call?!", "I just tried to call you. Pick up, please!",
        "You could at least answer the telephone!"},
};

// TX
constexpr const char* CallLines[] = {
    "Hello driver! You're late. Where are you now? Please hurry, we're waiting!",
    "Driver, the customers have been waiting a long time. Please come quickly!",
    "This is the last time I'm calling. If you're much later, the payment will be cut!",
};

}  // namespace

// The enumerators serve as indices, so the order of Situation and Tone has to match the order of
// the blocks in the table. Each of the nine pairs has a place of its own: a polite answer does not
// move the rude ones on.
std::string DriversLine(Situation situation, Tone tone) {
    return TX::T(driversLines[int(situation)][int(tone)].NextFromAnywhere());
}

// The flag picks the column, false the first and true the second. Among these answers, threats
// stand in the rude list for a late driver, so elsewhere mayCut changes nothing.
std::string ClientsAnswer(Tone tone, bool late, bool mayCut) {
    return TX::T(clientsAnswers[int(tone)][late].NextFromAnywhere(mayCut));
}

// The order of News has to match the order of the lists. The pointer leads to a literal and stays
// valid; translating it and filling in {0} and {1} is left to the caller. Of these lists, the one
// for StillLate has a line that mayCut can hold back. Without a random start, the first Ready of a
// run is the one that begins with "Hi driver".
const char* ClientsNews(News news, bool mayCut) {
    return clientsNews[int(news)].Next(mayCut);
}

// Counts from zero, and the last line serves for whatever lies beyond: 0, 1 and 2 give the three
// lines, and 5 gives the third again. A negative number turns into a huge one in the unsigned
// comparison and gets the last line too.
std::string CallLine(int number) {
    return TX::T(CallLines[std::min<size_t>(number, std::size(CallLines) - 1)]);
}
