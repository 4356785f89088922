#include "car_wash/business/Money.h"

#include "engine/base/Round.h"

#include <algorithm>

std::string Dotted(int64_t amount) {
    std::string digits = std::to_string(std::abs(amount));
    for (int at = int(digits.size()) - 3; at > 0; at -= 3)
        digits.insert(size_t(at), ".");
    return amount < 0 ? "-" + digits : digits;
}

std::string Rp(int64_t amount) {
    return (amount < 0 ? "-Rp " : "Rp ") + Dotted(std::abs(amount));
}

int ToPriceStep(float amount) {
    constexpr int64_t Most = 2'147'483'500;
    return int(std::min(HalfEven(amount / float(PriceStep)) * PriceStep, Most));
}
