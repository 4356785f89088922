/*
 * Photographs parts one by one and keeps each picture as a texture under its name. TakeAll copies
 * a part's mesh and materials onto a stage, aims, waits for light where it is needed and takes the
 * picture.
 */
#include "vehicles/shops/PartPhotos.h"

#include "engine/drawing/Graphics.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/sequences/Waits.h"

void PartPhotos::Take(std::vector<Sitter> sitters) {
    if (!Graphics::Opened()) return;
    // Comes before Cease: a call whose photos are all there leaves a running series alone.
    std::erase_if(sitters, [](const Sitter& each) { return bool(Texture::Named(each.photo)); });
    if (sitters.empty()) return;
    Cease();  // somebody has opened another part meanwhile
    Start(TakeAll(std::move(sitters)));
}

void PartPhotos::Cease() {
    StopAll();
    // A stopped routine never reaches its own reset.
    stage.reset();
}

Routine PartPhotos::TakeAll(std::vector<Sitter> sitters) {
    constexpr int2 Size{285, 126};
    stage = std::make_unique<PhotoStage>(Owner().GetScene(), Size);
    for (const auto& [photo, part, heading, pitch] : sitters) {
        const auto* shown = part ? part->Get<MeshRenderer>() : nullptr;
        if (!shown) continue;
        Object& copy = stage->Floor().Add(part->name);
        copy.Add<MeshRenderer>(shown->GetMesh(),
            std::vector<Ref<Material>>(shown->Materials().begin(), shown->Materials().end()));
        const bool shines = Finish(copy, *part);
        stage->Light(copy);
        // What shines by itself is taken level and does not wait for Lit.
        stage->Aim(shown->GetMesh()->Box(), shines ? 0 : pitch, heading);
        if (!shines) co_await Until([this] { return Lit(); });
        co_await stage->Take(photo);
        // The next copy stands in the same place.
        copy.Destroy();
        OnTaken();
    }
    stage.reset();
}
