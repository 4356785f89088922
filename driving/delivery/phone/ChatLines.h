#pragma once

#include <string>

enum class Tone { Polite, Neutral, Rude };
enum class Situation { Fetching, Loaded, Late };

// All that is said comes in many ways, and none comes again before the others have been heard, also
// in the deliveries that follow. What driver and client say to each other is in the player's
// language. Where the client may not cut the payment any further, he doesn't threaten to.
std::string DriversLine(Situation situation, Tone tone);
std::string ClientsAnswer(Tone tone, bool late, bool mayCut = true);

// What the client writes of his own accord, in English: some of it has places for names.
enum class News {
    Ready,    // {0} the cargo, {1} the pickup
    Loaded,   // {0} the destination
    Waiting,  // {0} the cargo, {1} the destination
    Fragile,
    Urgent,
    Heavy,
    Damaged,
    TimeShort,
    TimeUp,
    StillLate,
    NoAnswer,  // to his call
};
const char* ClientsNews(News news, bool mayCut = true);

// What he says when he calls for the first, second and third time.
std::string CallLine(int number);
