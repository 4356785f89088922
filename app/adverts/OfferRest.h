#pragma once

#include <string_view>

// What an advert pays for may rest before it can be asked for again, each offer for itself. Another
// scene is no way round it.
class OfferRest {
public:
    // Coins and cash that one may ask for at any time. Without a rest adverts would pay better than
    // driving and washing do.
    static constexpr float MoneySeconds = 180;

    static void Begin(std::string_view offer, float seconds);
    static float Left(std::string_view offer);  // seconds; 0 once it is ready
};
