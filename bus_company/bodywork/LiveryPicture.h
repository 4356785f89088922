#pragma once

#include "engine/drawing/Material.h"

#include <functional>
#include <map>

// The picture that all buses of one livery wear. Forty buses may have forty of them, and whole they
// would not fit: most buses wear a small one, and only the few near the camera get it whole.
class LiveryPicture {
public:
    static constexpr int SmallSide = 512;

    void Begin(std::string name, PictureData small);  // shown until the rest is there
    bool Begun() const { return bool(small); }
    bool Unknown() const { return small->Width() == 1; }  // a file that nobody has read yet
    bool Whole() const { return bool(whole); }
    Ref<Texture> Small() const { return small; }

    struct Drawn {
        PictureData whole, small;
    };
    static Drawn Draw(const std::function<PictureData()>& make);  // on any thread
    void Take(Drawn drawn);
    void Shrink();
    void Destroy();

    // The same surface in this livery. All buses share it.
    Ref<Material> Over(const Ref<Material>& surface, bool fromAfar);

    void SeenFrom(float metres);  // by a camera near a bus that wears it
    float Away() const;           // of the nearest one; endless if nobody is near any more
    double LastNear() const { return lastNear; }
    int64_t written = 0;  // its file, if it has one; another one is read again

private:
    using Copies = std::map<Ref<Material>, Ref<Material>>;
    static void Show(const Copies& copies, Ref<Texture> picture);

    std::string name;
    Ref<Texture> small, whole;
    Copies near, afar;
    double lastNear = 0;
    float away = INFINITY;
};
