#pragma once

#include "app/motion/PictureLayer.h"
#include "engine/canvas/Image.h"

// A short scene with something to say. Its lower quarter is dark and calm, for the words.
struct Film {
    std::string headline, line;
    // From the rearmost to the foremost; 720 units fill the height of a window.
    std::vector<PictureLayer> layers;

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
