#include "content/trains/SteamRods.h"

void SteamRods::OnStart() {
    train = Owner().Above<TrainController>();
    Show(0);
}

void SteamRods::OnLate(float) {
    if (!train || train->CurrentDistance() == shownAt) return;
    shownAt = train->CurrentDistance();
    const float round = 2 * std::numbers::pi_v<float> * figures.radius;
    Show(std::fmod(shownAt, round) / figures.radius);
}

void SteamRods::Show(float turn) {
    for (const Ref<Object>& wheel : wheels)
        wheel->SetLocalRotation(Euler(glm::degrees(turn), 0));
    for (size_t i = 0; i < sides.size(); ++i) {
        const float at = turn + (i ? std::numbers::pi_v<float> / 2 : 0);
        const float up = figures.crank * std::cos(at), ahead = figures.crank * std::sin(at);
        const float reach = std::sqrt(figures.rod * figures.rod - up * up);
        const Side& side = sides[i];
        const float x = side.coupling->LocalPosition().x;
        side.coupling->SetLocalPosition({x, figures.axleHeight + up, ahead});
        side.driving->SetLocalPosition(
            {side.driving->LocalPosition().x, figures.axleHeight + up, ahead});
        side.driving->SetLocalRotation(LookAlong({0, -up, reach}));
        side.piston->SetLocalPosition(
            {side.piston->LocalPosition().x, figures.axleHeight, ahead + reach});
    }
}
