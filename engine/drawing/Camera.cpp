#include "engine/drawing/Camera.h"

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"

#include <cmath>

namespace {

float2 PictureSize(const Camera& camera) {
    if (!camera.target) return float2(Device::Now().screen);
    return {camera.target->Width(), camera.target->Height()};
}

// Half the picture's width and height, one metre ahead of the eye.
float2 HalfPicture(const Camera& camera) {
    const float2 screen = PictureSize(camera);
    const float half = std::tan(glm::radians(camera.fieldOfView) / 2);
    return {half * screen.x / std::max(screen.y, 1.0f), half};
}

}  // namespace

// Every bus asks for it in every frame, and to look through all objects takes a while.
Camera* Camera::Main() {
    constexpr const char* Tag = "MainCamera";
    static Ref<Camera> found;
    static int64_t foundIn = -1;
    const int64_t frame = Clock::FrameNumber();
    if (foundIn == frame && found && found->Working() && found->Owner().tag == Tag)
        return found.Get();

    // Only of several does it matter which one the scene names first.
    const auto isMain = [](const Camera* camera) { return camera->Owner().tag == Tag; };
    if (std::ranges::count_if(All(), isMain) == 1) {
        found = *std::ranges::find_if(All(), isMain);
        foundIn = frame;
        return found.Get();
    }
    for (Object* object : FindTagged(Tag)) {
        auto* camera = object->Get<Camera>();
        if (!camera || !camera->Working()) continue;
        found = camera;
        foundIn = frame;
        return camera;
    }
    return nullptr;
}

Camera::Ray Camera::Through(float2 screenPoint) const {
    const float2 share = screenPoint / PictureSize(*this) * 2.0f - 1.0f - shift;
    const float3 ahead(share * HalfPicture(*this), 1);
    return {Owner().Position(), Unit(Owner().Rotation() * ahead)};
}

float3 Camera::ToScreen(float3 worldPoint) const {
    const float3 seen = glm::inverse(Owner().Rotation()) * (worldPoint - Owner().Position());
    const float depth = std::abs(seen.z) < nearest ? nearest : seen.z;
    const float2 share = float2(seen) / (depth * HalfPicture(*this)) + shift;
    return {(share + 1.0f) / 2.0f * PictureSize(*this), seen.z};
}

bool Camera::Sees(const Bounds& box) const {
    const mat4 toCamera = glm::inverse(
        glm::translate(mat4(1), Owner().Position()) * glm::mat4_cast(Owner().Rotation()));
    const float3 centre(toCamera * float4(box.Centre(), 1)), half = box.Size() * 0.5f;
    const float2 slope = HalfPicture(*this);
    const float3 planes[] = {{1, 0, slope.x * (1 + shift.x)}, {-1, 0, slope.x * (1 - shift.x)},
        {0, 1, slope.y * (1 + shift.y)}, {0, -1, slope.y * (1 - shift.y)}};

    // How far the turned box reaches along a direction in the camera's space.
    const auto reach = [&](float3 along) {
        float sum = 0;
        for (int axis = 0; axis < 3; ++axis) {
            sum += std::abs(glm::dot(along, float3(toCamera[axis]))) * half[axis];
        }
        return sum;
    };
    const float depth = reach({0, 0, 1});
    if (centre.z + depth < nearest || centre.z - depth > farthest) return false;
    return std::all_of(std::begin(planes), std::end(planes),
        [&](float3 plane) { return glm::dot(plane, centre) + reach(plane) >= 0; });
}
