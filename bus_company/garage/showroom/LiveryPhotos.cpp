#include "bus_company/garage/showroom/LiveryPhotos.h"

#include "bus_company/bodywork/CorvaLivery.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Graphics.h"
#include "engine/objects/World.h"
#include "engine/sequences/Background.h"
#include "engine/sequences/Waits.h"
#include "places/Layers.h"

namespace {

constexpr int PaintingWidth = 512;
constexpr int2 FilmSize{576, 224};     // half as large in the end, with smoother edges for it
constexpr float3 FromBus{0, 2000, 0};  // nobody else looks there

// The bus a little from the front, as large as the picture.
constexpr float Heading = 68, Pitch = 4, Distance = 80, FieldOfView = 3.6f;

}  // namespace

std::string LiveryPhotos::NameOf(int livery) const {
    return "CorvaLiveryThumb/" + CorvaLivery::Schemes[livery].name + " on " + model;
}

Ref<Texture> LiveryPhotos::Of(int livery) const {
    return Texture::Named(NameOf(livery));
}

void LiveryPhotos::OnStart() {
    if (Graphics::Opened()) Start(TakeAll());
}

void LiveryPhotos::OnDestroy() {
    if (stage) stage->Destroy();
    for (Ref<Texture> each : {film, paint}) {
        if (each) each->Destroy();
    }
}

Routine LiveryPhotos::TakeAll() {
    for (int livery = 0; livery < CorvaLivery::Count(); ++livery) {
        if (Of(livery)) continue;
        const std::string name = CorvaLivery::Schemes[livery].name;
        Dress(livery, co_await Background<PictureData>(
                          [name] { return CorvaLivery::Draw(name, PaintingWidth); }));
        co_await FrameDrawn();

        const auto photo = std::make_shared<std::optional<PictureData>>();
        Graphics::Read(film, [photo](PictureData picture) { *photo = std::move(picture); });
        co_await Until([photo] { return photo->has_value(); });
        if ((*photo)->Empty()) break;  // the graphics card has gone
        Texture::Make(Halved(**photo), {.name = NameOf(livery), .mipmaps = true});
        OnTaken(livery);
    }
    if (stage) stage->Destroy();
}

void LiveryPhotos::BuildStage() {
    stage = Owner().GetScene().Add("Livery photos");
    stage->SetPosition(Camera::Main()->Owner().Position() + FromBus);
    bus = Place(model, {.parent = stage.Get()});
    // The camera that chooses among its details is far away.
    for (DetailLevels* levels : bus->AllBelow<DetailLevels>()) {
        const auto& finest = levels->levels.front().renderers;
        for (const DetailLevels::Level& level : levels->levels) {
            for (const Ref<MeshRenderer>& part : level.renderers)
                part->SetVisible(std::ranges::count(finest, part) > 0);
        }
        levels->Owner().Remove(*levels);
    }
    for (MeshRenderer* part : bus->AllBelow<MeshRenderer>(Find::All))
        part->Owner().SetLayer(Layers::PhotoStage);
    Object& eye = stage->Add("Eye");
    const quat turn = Euler(Pitch, Heading);
    eye.SetLocalPosition(float3(0, 1.9f, 0) + turn * float3(0, 0, -Distance));
    eye.SetLocalRotation(turn);
    camera = eye.Add<Camera>();
    camera->fieldOfView = FieldOfView;
    camera->effects = false;
    camera->layers = 1u << Layers::PhotoStage;
    film = Texture::Make(PictureData::Filled(FilmSize.x, FilmSize.y));
    camera->target = film;
}

void LiveryPhotos::Dress(int livery, PictureData painting) {
    if (!stage) BuildStage();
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
