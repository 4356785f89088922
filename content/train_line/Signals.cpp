#include "content/train_line/Signals.h"

#include "content/train_line/Line.h"
#include "content/trains/Stations.h"
#include "driving/train/TrainFee.h"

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
    constexpr float Near = 50;                           // he can't have come farther since
    if ((untilLook -= dt) > 0) return;
    untilLook = BetweenLooks;
    std::vector<float> taken;
    for (const Ref<Object>& train : trains) {
        if (train) taken.push_back(line::MetresOf(train->Position()));
    }
    const auto past = [](const Signal& signal, float metres) {
        const float way = metres - signal.metres;
        return way - std::floor(way / line::Length) * line::Length;
    };
    const float player = !trains.empty() && trains[0] ? line::MetresOf(trains[0]->Position()) : -1;
    for (const Signal& signal : signals) {
        // Who comes back over it doesn't pass it.
        const bool passed = player >= 0 && before >= 0 && past(signal, player) < Near &&
                            past(signal, before) > line::Half;
        if (passed && signal.stop->Active() && TrainFee::Instance)
            TrainFee::Instance->PassRedSignal();
        const bool free = std::ranges::none_of(
            taken, [&](float metres) { return past(signal, metres) < Stretch; });
        if (signal.free->Active() == free) continue;
        signal.free->SetActive(free);
        signal.stop->SetActive(!free);
    }
    before = player;
}
