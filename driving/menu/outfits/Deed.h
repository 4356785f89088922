#pragma once

#include <string>

// That something is the player's. The digest beside it tells when somebody has written that into
// the file by hand.
class Deed {
public:
    explicit Deed(std::string key) : key(std::move(key)) {}

    bool Holds() const;
    void Write() const;  // and saves it

private:
    static constexpr int Owned = 3;
    std::string Seal() const;

    std::string key;
};
