#pragma once

#include "content/shapes/Palette.h"

#include <vector>

// What a shop lives on, and so what one sees in its window.
enum class Trade {
    Groceries,
    Clothes,
    Fabric,
    Shoes,
    Tools,
    Paint,
    Lamps,
    Phones,
    Electronics,
    Cakes,
    Meals,
    Snacks,
    Medicine,
    Gold,
    Glasses,
    Paper,
    Hair,
    Laundry,
};

// A flat piece of something for sale. Its place is in shares of the whole.
struct Piece {
    float left, low, right, high;
    uint32_t colour = Own;
    float in = 0;  // upwards each side leans in by that
    float glow = 0;

    // Of the colour that this copy has, or lighter or darker.
    static constexpr uint32_t Own = 0, Pale = 1, Deep = 2;
};

// Its first piece also tells from afar what it is.
struct Ware {
    float width, height;
    std::vector<Piece> pieces;
    int piled = 1;
    float apart = 0;  // shares of its width that stay free beside it
};

struct Stock {
    uint32_t back, board;
    std::vector<uint32_t> colours;
    std::vector<Ware> low;      // stands on the ground,
    std::vector<Ware> shelved;  // on the boards over it,
    std::vector<Ware> high;     // and on the uppermost one, or hangs there
};
const Stock& StockOf(Trade trade);
