#pragma once

#include <string>

// Lets a mode of the game run only once at a time, for two would write over each other's saves.
// The system takes the claim back when a game ends, however it ends.
class OnlyGame {
public:
    explicit OnlyGame(const std::string& mode);  // "": any number may run
    ~OnlyGame();
    OnlyGame(const OnlyGame&) = delete;

    bool IsFirst() const { return first; }

    // For the second game: asks the first one to show itself. False if it does not answer. If the
    // first one was just closing, this one takes its place: then IsFirst().
    bool CallFirst();
    // For the first one, in each frame: whether it has been called since.
    bool Called() const;

private:
    int file = -1;  // it is locked while the first game runs, and holds a byte while it is called
    bool first = true;
};
