#pragma once

// The haulier's yard, in the order of its trucks' templates; it shows them by price. What a truck
// earns more than the one that is a little cheaper brings back its price in about 45 minutes of
// good driving, and with that one it takes twenty to earn it; tools/try-deliveries tells what a
// minute in each pays.
struct TruckForSale {
    const char* name;
    int price;   // coins
    float pays;  // times the pickup's fee
};
// TX
inline constexpr TruckForSale TrucksForSale[] = {
    {"Small pickup", 0, 1},
    {"Box truck", 600'000, 1.5f},
    {"Stake-bed truck", 800'000, 2.3f},
    {"Flatbed truck", 1'300'000, 3.5f},
    {"High-walled truck", 3'000'000, 8},
    {"Tipper truck", 1'900'000, 5.3f},
    {"Tractor with trailer", 4'200'000, 12},
};
