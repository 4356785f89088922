/*
 * Gives a bus its chosen nickname and colour, or falls back to ones derived from its number and
 * livery.
 */
#include "bus_company/bodywork/Nicknames.h"

#include <cmath>

std::string NicknameOf(const BusState& bus) {
    if (!bus.nick.empty()) return bus.nick;
    // Number 5 gives 38 % 30 = 8, "KUDA BESI". The wider type keeps the product from overflowing.
    return Nicknames[size_t(std::abs(int64_t(bus.uid) * 7 + 3)) % Nicknames.size()];
}

Colour NicknameColour(const BusState& bus, Colour ofLivery) {
    constexpr float BrightEnough = 0.42f;
    constexpr Colour Amber{1, 0.78f, 0.2f};
    if (const std::optional<Colour> chosen = ReadColour(bus.nickColor)) return *chosen;
    const float brightness = 0.3f * ofLivery.r + 0.59f * ofLivery.g + 0.11f * ofLivery.b;
    return brightness > BrightEnough ? ofLivery : Amber;
}
