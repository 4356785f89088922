#pragma once

#include "engine/drawing/QuadList.h"

#include <functional>

// The one owner of the graphics library. Without it (tests, no display) all else behaves the same:
// meshes, textures, materials and renderers are plain objects. Their copies on the graphics card
// are made in card/, when they are first shown.
class Graphics {
public:
    // A native window, or none for a picture in memory of that size. With `idle` nothing is drawn
    // at all, but every call is made: for tests and measuring.
    struct Options {
        void* window = nullptr;
        int width = 1280, height = 720;
        bool idle = false;
    };
    static bool Open(const Options& options);  // false: no graphics here
    static void Close();
    static bool Opened();
    static void Resize(int width, int height);

    // While the canvas hides the scenes, they are not drawn but made ready bit by bit, so that the
    // canvas never stops and they appear without a jerk.
    static void SetCovered(bool covered);
    static bool Covered();
    static bool Ready();

    // The loaded scenes and the canvas over them. Pictures never queue up: what the player does
    // shows in the next one, and a picture is left out while the last is still being drawn.
    static void Draw(const QuadList& canvas);
    static PictureData Picture();  // what was drawn last; waits for it
    // What cameras have drawn into a texture. It comes with one of the next pictures, and is empty
    // without graphics.
    static void Read(Ref<Texture> drawn, std::function<void(PictureData)> then);
    static int Drawn();  // pictures so far; those that were skipped don't count
};
