#include "bus_company/bodywork/BusLettering.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Text.h"

WorldText& BusLettering::Add(const char* name, const Place& place) {
    // Letters have whole sizes, so they are large and made small.
    constexpr float Fine = 0.05f;
    constexpr int Largest = 100;
    Object& object = Owner().Add(name);
    object.SetLocalPosition(place.middle);
    object.SetLocalRotation(LookAlong(-place.outwards));
    object.SetLocalScale(float3(Fine));
    auto& text = object.Add<WorldText>();
    text.SetFormat({.size = Largest,
        .bold = true,
        .align = Align::Centre,
        .bestFit = true,
        .smallest = 1,
        .largest = Largest});
    text.SetBox(place.size / Fine);
    return text;
}

void BusLettering::Write(const std::string& companyName, Colour colour) {
    if (!names[0]) names = {Add("Label_A", flanks[0]), Add("Label_B", flanks[1])};
    for (const Ref<WorldText>& name : names)
        name->SetColour(colour);
    Rename(companyName);
}

void BusLettering::WriteNickname(const std::string& words, Colour colour) {
    if (!nickname) nickname = Add("Label_Nick", visor);
    nickname->SetColour(colour);
    nickname->Set(Upper(words, Culture::Fixed));
}

void BusLettering::Rename(const std::string& companyName) {
    for (const Ref<WorldText>& name : names) {
        if (name) name->Set(Upper(CorvaSim::TradeName(companyName), Culture::Fixed));
    }
}

void BusLettering::OnFrame(float) {
    const bool near = !shownWith || shownWith->InUse();
    if (std::exchange(shown, near) == near) return;
    for (const Ref<WorldText>& text : {names[0], names[1], nickname}) {
        if (text) text->Owner().SetActive(near);
    }
}
