/*
 * Keeps a small picture for a livery and, while it is needed, the whole one, and hands out copies
 * of surfaces that wear them. Begin comes first, as the other steps rely on the small texture.
 * Draw makes both sizes without touching the object, and Take then puts them on the copies already
 * handed out.
 */
#include "bus_company/bodywork/LiveryPicture.h"

#include "engine/base/Clock.h"
#include "engine/pictures/Shrink.h"

void LiveryPicture::Begin(std::string itsName, PictureData picture) {
    name = std::move(itsName);
    small = Texture::Make(std::move(picture), {.name = name + ", small", .mipmaps = true});
}

void LiveryPicture::SeenFrom(float metres) {
    const double now = Clock::RealTime();
    // Calls at the same clock time keep the smallest distance: 12 and then 8 gives 8. At a later
    // time the old value is dropped, so 20 gives 20 and the distance can grow again.
    away = std::exchange(lastNear, now) == now ? std::min(away, metres) : metres;
}

float LiveryPicture::Away() const {
    constexpr double ForgottenAfter = 1;  // seconds
    return Clock::RealTime() - lastNear > ForgottenAfter ? INFINITY : away;
}

LiveryPicture::Drawn LiveryPicture::Draw(const std::function<PictureData()>& make) {
    PictureData whole = make();
    PictureData small = Shrunk(
        whole, std::min(whole.width, SmallSide), std::min(whole.height, SmallSide));
    return {std::move(whole), std::move(small)};
}

void LiveryPicture::Take(Drawn drawn) {
    Shrink();
    small->SetPixels(std::move(drawn.small));
    if (drawn.whole.Empty()) return;  // nobody is near
    whole = Texture::Make(std::move(drawn.whole), {.name = name, .mipmaps = true});
    whole->DropPixels();  // the graphics card has them
    Show(near, whole);
}

void LiveryPicture::Shrink() {
    if (!whole) return;
    // The materials let go of the whole texture before it is destroyed.
    Show(near, small);
    whole->Destroy();
}

void LiveryPicture::Destroy() {
    Shrink();
    for (const Copies& copies : {near, afar}) {
        for (const auto& [surface, copy] : copies)
            copy->Destroy();
    }
    small->Destroy();
}

void LiveryPicture::Show(const Copies& copies, Ref<Texture> picture) {
    for (const auto& [surface, copy] : copies)
        copy->Set("_BaseMap", picture);
}

Ref<Material> LiveryPicture::Over(const Ref<Material>& surface, bool fromAfar) {
    // The entry is taken by reference, so a new copy is stored for later calls and reached by
    // Show.
    Ref<Material>& copy = (fromAfar ? afar : near)[surface];
    if (copy) return copy;
    copy = surface->Shader() == "glass" ? Material::Make("foil", {.name = surface->Name()})
                                        : surface->Copy();
    copy->Set("_BaseMap", fromAfar || !whole ? small : whole);
    return copy;
}
