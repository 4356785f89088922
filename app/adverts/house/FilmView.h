#pragma once

#include "engine/canvas/Image.h"

// One part of a film's picture. Its units are the pixels of its file, and 720 of them fill the
// height of a window.
struct FilmLayer {
    const char* picture;
    float2 at{0};       // the middle of its lower edge, from the middle of the window's
    bool wide = false;  // covers the whole window: its edges go on
    float drift = 0;    // of a wide one: units a second to the left, round and round
    float swing = 0;    // degrees to either side, hanging from its upper edge
    float shake = 0;    // units up and down, as in a bus that drives
    int puffs = 0;      // so many copies rise from there and fade
};

// A short scene with something to say. Its lower quarter is dark and calm, for the words.
struct Film {
    std::string headline, line;
    std::vector<FilmLayer> layers;  // from the rearmost to the foremost

    static Film Next();  // each one in turn
};

// Shows a film in any shape of window, and keeps its pictures no longer than that.
class FilmView : public Graphic {
public:
    Film film;

    void OnStart() override;
    void OnFrame(float) override;
    void OnDestroy() override;

private:
    void Draw(Painter& painter) override;
    Routine Load();

    std::vector<Ref<Texture>> pictures;  // one for each layer
    double start = -1;                   // real time; negative until all of them are there
};
