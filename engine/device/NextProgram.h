#pragma once

#include <string>

// A program that lies beside this one, and goes on in its place once this one has saved and ended.
class NextProgram {
public:
    static bool GoOnWith(const std::string& name);  // false if it is not there
    static void Start();                            // the last call of the game that leaves

    static inline std::string path;
};
