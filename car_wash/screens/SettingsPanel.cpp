#include "app/graphics/CorvaGraphics.h"
#include "app/sound/CorvaAudio.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/screens/CarWashPerfOverlay.h"
#include "car_wash/screens/Panels.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/TX.h"
#include "engine/sound/Sounds.h"

using namespace wash;

WashPanel& AddSettingsPanel(Box& screen, const Object& business, std::function<void()> rename) {
    auto& save = *business.Get<CarWashSaveManager>();
    auto* game = business.Get<CarWashGameManager>();  // the office has none
    WashPanel& panel = AddPanel(screen, "SETTINGS", "ic_gear", {520, 80 + 226});
    for (int quality = 0; quality < std::ssize(CorvaGraphics::Names); ++quality) {
        Button& button = Btn(*panel.body, CorvaGraphics::Names[size_t(quality)],
            {.pos = {98 + float(quality) * 162, -26}, .size = {154, 48}, .font = 19},
            [&save, game, quality] {
                WashSounds::Click();
                CorvaGraphics::Set(quality);
                save.Data->quality = quality;
                if (game) game->SetQuality(quality);
                save.Save();
            });
        panel.Tints(
            button, [quality] { return int(CorvaGraphics::Current) == quality ? Accent : Idle; });
    }
    Button& sound = Btn(*panel.body, "",
        {.name = "Btn_Sound", .pos = {260, -88}, .size = {478, 52}, .font = 20}, [&save] {
            save.Data->sound = !save.Data->sound;
            Sounds::SetVolume(save.Data->sound ? CorvaAudio::Master() : 0);
            save.Save();
            WashSounds::Click();
        });
    panel.Says(LabelOf(sound),
        [&save] { return save.Data->sound ? TX::T("SOUND: ON") : TX::T("SOUND: OFF"); });
    panel.Tints(sound, [&save] { return save.Data->sound ? Accent : Idle; });
    auto* measures = FindOne<CarWashPerfOverlay>();
    const float width = measures ? 316 : 478;
    Btn(*panel.body, "BUSINESS NAME",
        {.pos = {21 + width / 2, -152}, .size = {width, 52}, .font = 20, .color = CardHi},
        [&panel, rename = std::move(rename)] {
            WashSounds::Click();
            panel.Close();
            rename();
        });
    if (!measures) return panel;
    Button& fps = Btn(*panel.body, "",
        {.name = "Btn_FPS", .pos = {422, -152}, .size = {154, 52}, .font = 20}, [measures] {
            WashSounds::Click();
            measures->Toggle();
        });
    LabelOf(fps).Set("FPS");
    panel.Tints(fps, [measures] { return measures->show ? Accent : Idle; });
    return panel;
}
