#include "app/graphics/PlainMachine.h"
#include "content/test_track/Course.h"
#include "content/test_track/TestTrack.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"
#include "engine/window/PictureCost.h"

namespace {

// What one sees along the lap from above a bus: `oneCore` is for triangles and draws, `allCores`
// for pixels, as in the depot's benchmark.
void Picture(benchmark::State& state) {
    if (!OpenDisplay(state)) return;
    SetPlainMachine(int(state.range(0)));
    Scenes::SetTable({{"Track", "Track", BuildTestTrack, TestTrackAssets}});
    Scenes::LoadNow("Track");
    Object& eye = World::ActiveScene().Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>();
    const auto at = size_t(state.range(1));
    eye.SetPose(Course::Lane(at) + Course::Offset + float3(0, 5, 0), LookAlong(Course::Ahead(at)));
    World::Step();
    MeasurePictures(state);
    World::Clear();
    Graphics::Close();
}
BENCHMARK(Picture)
    ->ArgNames({"tier", "metre"})
    ->ArgsProduct({{0, 2}, {100, 700, 1800}})
    ->Iterations(12)
    ->Unit(benchmark::kMillisecond);

}  // namespace
