#include "bus_company/bodywork/BusLettering.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Text.h"
#include "places/light/CarWashLighting.h"

namespace {

void Letter(WorldText& text, Colour colour, const std::string& font, bool slanted = false) {
    text.SetColour(colour);
    TextFormat format = text.Format();
    format.font = font.empty() ? "Anton-Regular" : font;
    format.italic = slanted;
    if (format != text.Format()) text.SetFormat(std::move(format));
}

}  // namespace

WorldText& BusLettering::Add(const char* name, const Place& place) {
    // Letters have whole sizes, so they are large and made small.
    constexpr float Fine = 0.05f;
    constexpr int Largest = 100;
    constexpr float Line = 1.6f;  // what a line needs in capitals, which alone fill the place
    Object& object = Owner().Add(name);
    object.SetLocalPosition(place.middle);
    object.SetLocalRotation(LookAlong(-place.outwards));
    object.SetLocalScale(float3(Fine));
    auto& text = object.Add<WorldText>();
    text.SetFormat({.size = Largest,
        .align = Align::Centre,
        .wrap = false,
        .bestFit = true,
        .smallest = 1,
        .largest = Largest});
    text.SetBox(place.size * float2(1, Line) / Fine);
    return text;
}

void BusLettering::Write(const std::string& companyName, const Letters& letters) {
    if (!names[0])
        names = {Add("Label_A", company[0]), Add("Label_B", company[1]),
            Add("Label_RearPO", company[2]), Add("Label_FrontPO", company[3])};
    const std::array colours{letters.onFlank, letters.onFlank, letters.onGlass, letters.onNose};
    for (size_t i = 0; i < names.size(); ++i)
        Letter(*names[i], colours[i], letters.font, letters.slanted);
    nameless = companyName.empty();
    Rename(companyName);
}

void BusLettering::WriteNickname(const std::string& words, Colour colour, const std::string& font) {
    if (!nickname) nickname = Add("Label_Nick", visor);
    Letter(*nickname, colour, font);
    nickname->Set(Upper(words, Culture::Fixed));
}

void BusLettering::Rename(const std::string& companyName) {
    for (const Ref<WorldText>& name : names) {
        if (name)
            name->Set(nameless ? "" : Upper(CorvaSim::TradeName(companyName), Culture::Fixed));
    }
}

void BusLettering::OnFrame(float) {
    // A nickname can always be read; all else is as dark as the night.
    constexpr float LeastBrightness = 0.45f;
    if (nickname && std::exchange(night, CarWashLighting::Night) != CarWashLighting::Night)
        nickname->Shine(night ? LeastBrightness : 0);

    const bool near = !shownWith || shownWith->InUse();
    if (std::exchange(shown, near) == near) return;
    for (const Ref<WorldText>& text : {names[0], names[1], names[2], names[3], nickname}) {
        if (text) text->Owner().SetActive(near);
    }
}
