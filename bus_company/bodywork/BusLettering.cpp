/*
 * Writes the company's name, a nickname and the number plates on a bus. Each text is made when it
 * is first written and reused afterwards, so writing again changes the words and their look
 * without adding labels.
 */
#include "bus_company/bodywork/BusLettering.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Text.h"
#include "places/light/CarWashLighting.h"

namespace {

constexpr float Highest = 0.6f;

void Letter(WorldText& text, Colour colour, const std::string& font, bool slanted = false) {
    text.SetColour(colour);
    TextFormat format = text.Format();
    format.font = font.empty() ? "Anton-Regular" : font;
    format.italic = slanted;
    // An unchanged format is not set again.
    if (format != text.Format()) text.SetFormat(std::move(format));
}

}  // namespace

void BusLettering::Write(const std::string& companyName, const Letters& letters) {
    constexpr const char* Labels[] = {"Label_A", "Label_B", "Label_RearPO", "Label_FrontPO"};
    // In the order of the labels: both flanks, the rear glass, the nose.
    const std::array colours{letters.onFlank, letters.onFlank, letters.onGlass, letters.onNose};
    for (size_t i = 0; i < names.size(); ++i) {
        if (!names[i]) names[i] = Add(Owner(), Labels[i], company[i], Highest);
        Letter(*names[i], colours[i], letters.font, letters.slanted);
    }
    // Set before Rename, which reads it. A bus written without a name stays blank when the company
    // is renamed later.
    nameless = companyName.empty();
    Rename(companyName);
}

void BusLettering::WriteNickname(const std::string& words, Colour colour, const std::string& font) {
    if (!nickname) nickname = Add(Owner(), "Label_Nick", visor, Highest);
    Letter(*nickname, colour, font);
    // Upper case by fixed rules, so that the letters do not depend on the language of the device.
    nickname->Set(Upper(words, Culture::Fixed));
}

void BusLettering::WriteNumber(const std::string& plate) {
    constexpr const char* Labels[] = {"Label_FrontPlate", "Label_RearPlate"};
    constexpr float HighestNumber = 0.15f;
    for (size_t i = 0; i < numbers.size(); ++i) {
        if (!numbers[i]) numbers[i] = Add(Owner(), Labels[i], plates[i], HighestNumber);
        Letter(*numbers[i], {0.02f, 0.02f, 0.025f, 1}, "BebasNeue-Regular");
        numbers[i]->Set(plate);
    }
}

void BusLettering::Rename(const std::string& companyName) {
    for (const Ref<WorldText>& name : names) {
        // Before the first Write there are no texts to rename.
        if (name)
            name->Set(nameless ? "" : Upper(CorvaSim::TradeName(companyName), Culture::Fixed));
    }
}

void BusLettering::OnFrame(float dt) {
    // A nickname can always be read; all else is as dark as the night.
    constexpr float LeastBrightness = 0.45f;
    // Acts when day and night change. Without a nickname the old state is kept, so one that is
    // first written at night is lit in the next frame.
    if (nickname && std::exchange(night, CarWashLighting::Night) != CarWashLighting::Night)
        nickname->Shine(night ? LeastBrightness : 0);
    VehicleLettering::OnFrame(dt);
}
