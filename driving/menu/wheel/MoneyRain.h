#pragma once

#include "engine/canvas/Image.h"

// Coins and banknotes that burst from the middle of a screen and fall over all of it.
class MoneyRain : public Component {
public:
    static void Over(Box& screen, int count, bool jackpot);

    void OnFrame(float) override;

private:
    struct Piece {
        Ref<Image> image;
        float2 place, speed;
        float delay, angle, spin, flip;
        bool bill;
    };
    void Add(int number, int count, bool jackpot);
    void Move(Piece& piece, int number, float dt);

    std::vector<Piece> pieces;
    float time = 0, lifetime = 0;
};

// What it consists of, drawn by the game itself.
PictureData DrawCoin();
PictureData DrawBill();
