#pragma once

// What the haulier's shops ask for small things, in coins. A minute in the pickup earns 30,000 to
// 45,000, so each job pays for one of them, or brings the next truck a little nearer.
struct Prices {
    static constexpr int RimColour = 40'000, Suspension = 60'000, Part = 75'000, Livery = 90'000,
                         Rims = 110'000, OwnPicture = 150'000, Character = 250'000;
};
