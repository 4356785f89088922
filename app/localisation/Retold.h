#pragma once

#include <string>

// Logs keep sentences as they were once said. This says them again in the language of now, whichever
// of the game's languages it was then. Names and all else that the game didn't say stay.
std::string Retold(const std::string& said);
