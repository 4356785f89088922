/*
 * Photographs single things high above the main camera, on a layer of their own. A thing is put
 * below Floor, Light moves its renderers to that layer, Aim fits the view to its box, and Take
 * waits for a drawn frame, reads the film back and halves it into a texture. The stage owns its
 * object, camera and film until it is destroyed.
 */
#include "vehicles/shops/PhotoStage.h"

#include "engine/drawing/Graphics.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/Scene.h"
#include "engine/sequences/Waits.h"
#include "places/Layers.h"

#include <cmath>

namespace {

constexpr float AboveIt = 2000;  // metres; nobody else looks there
constexpr float Distance = 80;

}  // namespace

PhotoStage::PhotoStage(Scene& scene, int2 size) : stage(scene.Add("Photo stage")) {
    // Two that work at the same time must not see each other's things.
    constexpr float Apart = 200;
    constexpr int AtOnce = 8;
    static int built = 0;
    // Heights run from 2000 in steps of 200 up to 3400; the ninth stage built is at 2000 again,
    // whether or not the first still stands.
    const float height = AboveIt + Apart * float(built++ % AtOnce);
    stage->SetPosition(Camera::Main()->Owner().Position() + float3(0, height, 0));
    camera = stage->Add("Eye").Add<Camera>();
    camera->effects = false;
    camera->layers = 1u << Layers::PhotoStage;
    film = Texture::Make(PictureData::Filled(2 * size.x, 2 * size.y));  // for smoother edges
    camera->target = film;
}

PhotoStage::~PhotoStage() {
    if (camera) camera->SetEnabled(false);  // without its film it would draw onto the screen
    if (stage) stage->Destroy();
    if (film) film->Destroy();
}

void PhotoStage::Light(Object& thing) const {
    for (MeshRenderer* part : thing.AllBelow<MeshRenderer>(Find::All))
        part->Owner().SetLayer(Layers::PhotoStage);
}

void PhotoStage::Aim(const Bounds& box, float pitch, float heading) const {
    constexpr float Margin = 1.08f;
    const float2 side{
        std::abs(std::cos(glm::radians(heading))), std::abs(std::sin(glm::radians(heading)))};
    const float slope = std::sin(glm::radians(pitch));
    const float3 size = box.Size();
    const float width = size.x * side.x + size.z * side.y,
                depth = size.x * side.y + size.z * side.x,
                aspect = float(film->Width()) / float(film->Height());
    // A box of 4 x 1 x 2 at heading 90 and pitch 0 is 2 wide and 4 deep. On a film of 570 x 252
    // the width needs a height of 0.88, so the box's own 1 wins; with the margin that is 1.08, an
    // angle of about 0.77 degrees.
    const float height = std::max(size.y + depth * slope, width / aspect) * Margin;
    camera->fieldOfView = glm::degrees(2 * std::atan(height / 2 / Distance));
    const quat turn = Euler(pitch, heading);
    camera->Owner().SetLocalPosition(box.Centre() + turn * float3(0, 0, -Distance));
    camera->Owner().SetLocalRotation(turn);
}

Routine PhotoStage::Take(std::string name) {
    co_await FrameDrawn();
    // Shared with the callback, which may still write to it when this routine has been stopped.
    const auto photo = std::make_shared<std::optional<PictureData>>();
    Graphics::Read(film, [photo](PictureData picture) { *photo = std::move(picture); });
    co_await Until([photo] { return photo->has_value(); });
    if (!(*photo)->Empty()) Texture::Make(Halved(**photo), {.name = name, .mipmaps = true});
}
