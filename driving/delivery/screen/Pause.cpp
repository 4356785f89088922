#include "app/settings/CameraSetting.h"
#include "app/settings/PanelHelpers.h"
#include "app/settings/SettingManager.h"
#include "app/settings/SettingsScreen.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/screen/DrivingScreen.h"
#include "driving/delivery/screen/ScreenKit.h"
#include "engine/canvas/Canvas.h"
#include "engine/objects/World.h"
#include "engine/sound/Sounds.h"
#include "vehicles/shops/GiveUp.h"

namespace {

// TX
constexpr const char* GiveUpJob = "GIVE UP THIS JOB?";

class KeysTold : public Component {
public:
    KeyHelp keys;  // of the vehicle
    Ref<Text> first, second;

    void OnEnable() override {
        if (!first) return;
        const bool walks = std::ranges::any_of(FindTagged("Player"),
            [](const Object* each) { return each->name == "PlayerCharacter"; });
        const KeyHelp& now = walks ? WalkKeys : keys;
        first->Set(now.first);
        second->Set(now.second);
    }
};

}  // namespace

void AddPause(Box& controls, GameManager& game, const KeyHelp& keys) {
    constexpr int OverControls = 2;
    AddPlateButton(controls,
        {.name = "Pause", .pos = {CornerMargin, -CornerMargin}, .size = float2(CornerButton)},
        "Driving/Pause", [&game] { game.TombolPause(); })
        .onEscape = true;

    Box& screen = *Canvas::Make("PauseScreen", OverControls).Get<Box>();
    Box& card = AddPanel(screen, {.name = "PausePanel", .size = {480, 508}}, "PAUSED");
    game.pausePanel = card.Parent()->Owner();
    game.pausePanel->SetActive(false);
    Button& resume = Choice(card, "RESUME", 140, true, [&game] { game.TombolResume(); });
    resume.onEnter = resume.onEscape = true;
    Box& above = *Canvas::Make("Settings", OverControls + 1).Get<Box>();
    above.Owner().SetActive(false);  // until all is there
    SettingManager& settings = BuildSettings(above);
    above.Owner().SetActive(true);
    settings.Get<CameraSetting>()->show = [&game](float metres) {
        if (game.seeAsFarAs) game.seeAsFarAs(metres);
    };
    // Who sets the volume hears the road. Then it is quiet again.
    settings.panelSound->Add<OnObjectDisabled>().OnDisabledEvent = [game = Ref(&game)] {
        if (game && game->pausePanel && game->pausePanel->Active()) Sounds::SetVolume(0);
    };
    Choice(card, "SETTINGS", 226, false, [&settings] { settings.OpenSettings(); });
    GiveUp& yard = GiveUp::On(
        Choice(card, "BACK TO THE YARD", 312, false, {}),
        [] {
            const auto* job = FindOne<JobManager>();
            return job && job->Running();
        },
        [&game] { game.TombolGarage(); });
    yard.question = GiveUpJob;
    auto& told = game.pausePanel->Add<KeysTold>();
    told.keys = keys;
    const auto add = [&](const char* line, float up) {
        return Ref(&AddText(card, line,
            {.name = "Keys",
                .anchor = {0.5f, 0},
                .pos = {0, up},
                .size = {360, 48},  // two lines of like length
                .font = 18,
                .color = Quiet,
                .align = Align::Centre,
                .bestFitFrom = 12,
                .translate = true}));
    };
    told.first = add(keys.first, 74);
    told.second = add(keys.second, 20);
}
