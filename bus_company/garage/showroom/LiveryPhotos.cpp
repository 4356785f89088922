/*
 * Photographs one model in each livery and makes the results available as named textures. TakeAll
 * has a painting drawn in the background, Dress puts it on the single staged bus, and the stage
 * takes the picture once the hall lights are full. OnTaken then reports the livery. Those that Of
 * already finds by name are skipped.
 */
#include "bus_company/garage/showroom/LiveryPhotos.h"

#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/garage/showroom/HallLights.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Graphics.h"
#include "engine/objects/World.h"
#include "engine/sequences/Background.h"
#include "engine/sequences/Waits.h"

namespace {

constexpr int PaintingWidth = 512;
constexpr int2 Size{288, 112};

}  // namespace

std::string LiveryPhotos::NameOf(int livery) const {
    // The company's name is part of the key because it is written on the bus: after a renaming the
    // old photographs no longer match and new ones are taken.
    return "CorvaLiveryThumb/" + CorvaLivery::Schemes[livery].name + " on " + model + " of " +
           CorvaSim::I->S.companyName;
}

Ref<Texture> LiveryPhotos::Of(int livery) const {
    return Texture::Named(NameOf(livery));
}

void LiveryPhotos::OnStart() {
    if (Graphics::Opened()) Start(TakeAll());
}

void LiveryPhotos::OnDestroy() {
    if (paint) paint->Destroy();
}

Routine LiveryPhotos::TakeAll() {
    for (int livery = 0; livery < CorvaLivery::Count(); ++livery) {
        if (Of(livery)) continue;
        const std::string name = CorvaLivery::Schemes[livery].name;
        Dress(livery, co_await Background<PictureData>(
                          [name] { return CorvaLivery::Draw(name, PaintingWidth); }));
        // The hall may be dimmed while a painting is being drawn, so the wait stands directly
        // before the photograph.
        co_await Until([] { return HallLights::Full; });
        co_await stage->Take(NameOf(livery));
        if (!Of(livery)) break;
        OnTaken(livery);
    }
    stage.reset();
}

void LiveryPhotos::BuildStage() {
    stage = std::make_unique<PhotoStage>(Owner().GetScene(), Size);
    bus = Place(model, {.parent = &stage->Floor()});
    // The camera that chooses among its details is far away.
    for (DetailLevels* levels : bus->AllBelow<DetailLevels>()) {
        const auto& finest = levels->levels.front().renderers;
        for (const DetailLevels::Level& level : levels->levels) {
            // A renderer can belong to several levels, so each is checked against the finest list
            // and not hidden merely for being in a coarser one.
            for (const Ref<MeshRenderer>& part : level.renderers)
                part->SetVisible(std::ranges::count(finest, part) > 0);
        }
        levels->Owner().Remove(*levels);
    }
    stage->Light(*bus);
    const Object* body = bus->Below("Body");
    if (!body) return;
    Bounds box = body->Get<MeshRenderer>()->GetMesh()->Box();
    box.Include(float3(box.Centre().x, 0, box.Centre().z));  // and the wheels
    stage->Aim(box, 4, 68);
}

void LiveryPhotos::Dress(int livery, PictureData painting) {
    if (!stage) BuildStage();
    // One texture serves all liveries: later paintings replace its pixels, so only one is held at
    // a time.
    if (paint)
        paint->SetPixels(std::move(painting));
    else
        paint = Texture::Make(std::move(painting), {.mipmaps = true});
    for (MeshRenderer* part : bus->AllBelow<MeshRenderer>(Find::All)) {
        for (int slot = 0; slot < std::ssize(part->Materials()); ++slot) {
            const Ref<Material> material = part->Materials()[slot];
            if (material && material->Shader() == "paint")
                part->OwnMaterial(slot)->Set("_BaseMap", paint);
        }
    }
    CorvaLivery::WriteCompany(*bus, CorvaSim::I->S, livery);
}
