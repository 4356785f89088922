#pragma once

#include <cstdint>
#include <string>

// Whole rupiah with dots between the thousands, in every language: 1234567 becomes 1.234.567.
std::string Dotted(int64_t amount);

// With the sign before the currency: "Rp 29.000", "-Rp 1.500".
std::string Rp(int64_t amount);

// Prices and bills are round.
constexpr int PriceStep = 500;
int ToPriceStep(float amount);  // halves to the even side, and never beyond what an int holds
