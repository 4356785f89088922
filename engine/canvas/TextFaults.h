#pragma once

#include <string>
#include <vector>

// What is written on the canvases but cannot be read in full: a line that has no room, a word
// broken in its middle, letters under something else. In another language that happens easily.
std::vector<std::string> TextFaults();
