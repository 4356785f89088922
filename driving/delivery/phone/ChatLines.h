#pragma once

#include <string>

enum class Tone { Polite, Neutral, Rude };
enum class Situation { Fetching, Loaded, Late };

// What can be said in more than one way, in the player's language. The same words never come twice
// in a row, not even in the next delivery.
std::string DriversLine(Situation situation, Tone tone);
std::string ClientsAnswer(Tone tone, bool late);

// These come in turn.
std::string LateLine(int number);
std::string CallLine(int number);
