#pragma once

#include <cstdint>

// Whole rupiah. A grown company holds more than 32 bits of them.
using Rupiah = int64_t;
