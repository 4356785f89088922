#include "car_wash/business/Money.h"

#include "engine/base/Number.h"
#include "engine/base/Round.h"
#include "engine/base/Text.h"

#include <algorithm>

std::string Dotted(int64_t amount) {
    return ReplaceAll(NumberText(amount, "N0", Culture::Fixed), ",", ".");
}

std::string Rp(int64_t amount) {
    return (amount < 0 ? "-Rp " : "Rp ") + Dotted(std::abs(amount));
}

int ToPriceStep(float amount) {
    constexpr int64_t Most = 2'147'483'500;
    return int(std::min(HalfEven(amount / float(PriceStep)) * PriceStep, Most));
}
