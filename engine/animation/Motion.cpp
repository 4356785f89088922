#include "engine/animation/Motion.h"

namespace {

constexpr float PosturesASecond = 60;

}  // namespace

std::shared_ptr<const Motion> Motion::Make(
    Motion motion, const std::function<Posture(float share)>& pose) {
    const int steps = std::max(1, int(std::lround(motion.seconds * PosturesASecond)));
    for (int i = 0; i <= steps; ++i)
        motion.postures.push_back(pose(float(i) / steps));
    return std::make_shared<const Motion>(std::move(motion));
}

void Motion::At(float time, Posture& posture) const {
    const auto last = float(postures.size() - 1);
    float at = time / seconds;
    at = (loops ? at - std::floor(at) : Clamp01(at)) * last;
    const auto before = std::min(size_t(at), postures.size() - 2);
    posture = postures[before];
    BlendInto(posture, postures[before + 1], at - float(before));
}
