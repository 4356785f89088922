#include "bus_company/bodywork/BusLettering.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Text.h"

void BusLettering::Write(const std::string& companyName, Colour colour) {
    // Letters have whole sizes, so they are large and made small.
    constexpr float Fine = 0.05f;
    constexpr int Largest = 100;
    while (texts.size() < places.size()) {
        const Place& place = places[texts.size()];
        Object& side = Owner().Add("Label_" + std::string(1, char('A' + texts.size())));
        side.SetLocalPosition(place.middle);
        side.SetLocalRotation(LookAlong(-place.outwards));
        side.SetLocalScale(float3(Fine));
        auto& text = side.Add<WorldText>();
        text.SetFormat({.size = Largest,
            .bold = true,
            .align = Align::Centre,
            .bestFit = true,
            .smallest = 1,
            .largest = Largest});
        text.SetBox(place.size / Fine);
        texts.push_back(text);
    }
    for (const Ref<WorldText>& text : texts)
        text->SetColour(colour);
    Rename(companyName);
}

void BusLettering::Rename(const std::string& companyName) {
    for (const Ref<WorldText>& text : texts)
        text->Set(Upper(CorvaSim::TradeName(companyName), Culture::Fixed));
}

void BusLettering::OnFrame(float) {
    const bool near = !shownWith || shownWith->InUse();
    if (std::exchange(shown, near) == near) return;
    for (const Ref<WorldText>& text : texts)
        text->Owner().SetActive(near);
}
