#include "driving/town/traffic/Perempatan.h"

// After each green, all wait for a moment; only after the last one the first follows at once.
void Perempatan::OnFrame(float dt) {
    constexpr float Green = 10, AllRed = 3;
    constexpr float Cycle = 4 * Green + 3 * AllRed;
    timer += dt;
    if (timer >= Cycle) {
        timer = 0;
        return;
    }
    for (int way = 0; way < 4; ++way) {
        const float since = timer - float(way) * (Green + AllRed);
        const bool green = since >= 0 && since < Green;
        if (ways[way].merah) ways[way].merah->SetActive(!green);
        if (ways[way].hijau) ways[way].hijau->SetActive(green);
    }
}
