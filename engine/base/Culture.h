#pragma once

#include <array>
#include <string>
#include <string_view>

// How numbers, names of months and capitals are written.
enum class Culture {
    Fixed,   // the same everywhere: files and map data
    Device,  // as the player's system does
    Game,    // as the language of the game does
};

void SetCulture(Culture which, std::string_view locale);  // "tr-TR"; Fixed stays as it is

struct CultureFacts {
    std::string point = ".";     // before the decimals
    std::string group = ",";     // between thousands
    bool dottedCapital = false;  // i becomes İ
    std::string afterDay;        // where the month's name follows: "25. Dez."
    std::array<std::string, 12> months{"January", "February", "March", "April", "May", "June",
        "July", "August", "September", "October", "November", "December"};
    std::array<std::string, 12> shortMonths{
        "Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
};
void SetCulture(Culture which, CultureFacts facts);  // one that the game makes up
const CultureFacts& FactsOf(Culture culture);
