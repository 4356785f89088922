#include "bus_company/test_drive/TrackWalker.h"

#include "bus_company/depot/CorvaExplore.h"
#include "bus_company/photo/CorvaPhotoMode.h"
#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/sound/SoundSource.h"

TrackWalker& TrackWalker::Make(Object& track) {
    Object& object = track.Add("TD_Walker");
    object.tag = "MainCamera";
    auto& camera = object.Add<Camera>();
    camera.nearest = 0.08f;
    camera.farthest = 2500;
    camera.fieldOfView = CorvaExplore::ExploreFov;
    object.Add<SoundListener>();
    return object.Add<TrackWalker>();
}

void TrackWalker::StandAt(float3 place, float3 ahead) {
    eyes.StandAt(place, glm::degrees(std::atan2(ahead.x, ahead.z)));
    Look();
}

void TrackWalker::OnEnable() {
    if (!controls) controls = ExploreControls::MakeAlone();
    controls->Owner().SetActive(true);
}

void TrackWalker::OnLate(float) {
    if (CorvaPhotoMode::On) return;
    const float dt = Clock::RealFrameTime();
    controls->Read(dt);
    eyes.Walk(*controls, dt);
    Look();
}

void TrackWalker::Look() {
    Owner().SetPose(eyes.Place(), eyes.Turn());
}

void TrackWalker::OnDisable() {
    if (!controls) return;
    controls->Release();
    controls->Owner().SetActive(false);
}
