#pragma once

#include "engine/base/Colour.h"

// The colours of the bus company's screens, and of whatever opens from them.
struct CorvaTheme {
    static constexpr Colour Navy{0.043f, 0.086f, 0.19f, 0.97f};
    static constexpr Colour Panel{0.075f, 0.13f, 0.25f, 0.98f};
    static constexpr Colour CardC{0.11f, 0.18f, 0.33f};
    static constexpr Colour CardHi{0.16f, 0.25f, 0.43f};
    static constexpr Colour Gold{0.95f, 0.71f, 0.19f};
    static constexpr Colour Muted{0.62f, 0.69f, 0.8f};
    static constexpr Colour Green{0.24f, 0.86f, 0.52f};
    static constexpr Colour Red{1, 0.36f, 0.36f};
    static constexpr Colour White{1, 1, 1};
    static constexpr Colour ModalShade{0, 0, 0, 0.82f};  // over all that lies behind a dialog
    static constexpr Colour ModalFrame{0.93f, 0.69f, 0.18f, 0.9f};
    static constexpr Colour AdGreen{0.16f, 0.78f, 0.42f};  // offers that are paid by an advert
    static constexpr Colour AdRed{0.9f, 0.2f, 0.22f};
};
