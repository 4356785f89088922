#include "content/train_line/Signals.h"

#include "content/train_line/Line.h"
#include "content/trains/Stations.h"

void LineSignals::Add(float metres) {
    Signal signal{metres, {}, {}};
    for (const bool free : {true, false}) {
        Object& place = Owner().Add("Signal");
        place.SetPose(line::At(metres), LookAlong(AheadOn(line::At, metres)));
        PlaceSignal(place, free);
        place.SetActive(free);
        (free ? signal.free : signal.stop) = place;
    }
    signals.push_back(signal);
}

void LineSignals::OnFrame(float dt) {
    constexpr float BetweenLooks = 0.4f, Stretch = 850;  // with the length of a train
    if ((untilLook -= dt) > 0) return;
    untilLook = BetweenLooks;
    std::vector<float> taken;
    for (const Ref<Object>& train : trains) {
        if (train) taken.push_back(line::MetresOf(train->Position()));
    }
    for (const Signal& signal : signals) {
        const bool free = std::ranges::none_of(taken, [&](float metres) {
            const float past = metres - signal.metres;
            return past - std::floor(past / line::Length) * line::Length < Stretch;
        });
        if (signal.free->Active() == free) continue;
        signal.free->SetActive(free);
        signal.stop->SetActive(!free);
    }
}
