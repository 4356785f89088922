#include "content/demo/Screen.h"

#include "app/loading/SceneLoading.h"
#include "engine/canvas/Kit.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/sound/SoundSource.h"

namespace {

constexpr Colour Panel = Hex(0x0B1630, 0.88f), Field = Hex(0x1B2B50), Gold = Hex(0xE0A83A),
                 Quiet = Hex(0x9FB0D0);

struct Greeting {
    const char *language, *text;
};
constexpr Greeting Greetings[] = {
    {"English", "The next bus leaves in ten minutes"},
    {"Bahasa Indonesia", "Bus berikutnya berangkat sepuluh menit lagi"},
    {"Deutsch", "Der nächste Bus fährt in zehn Minuten"},
    {"Español", "El próximo autobús sale en diez minutos"},
    {"Polski", "Następny autobus odjeżdża za dziesięć minut"},
    {"Português", "O próximo ônibus sai em dez minutos"},
    {"Tiếng Việt", "Chuyến xe tiếp theo khởi hành sau mười phút"},
    {"Türkçe", "Sıradaki otobüs on dakika içinde kalkıyor"},
};

void ShowHour(const SkySettings& hour) {
    Scene& scene = World::ActiveScene();
    scene.Settings<SkySettings>() = hour;
    if (Object* sun = FindObject("Sun")) sun->Destroy();
    AddSun(scene);
    for (Object* lamps : FindObjectsStarting("Lamps"))
        lamps->SetActive(hour.picture == "night");
}

}  // namespace

void BuildScreen(Object& coach) {
    Box& canvas = *Canvas::Make("Demo").Get<Box>();
    Box& panel = canvas.Add({.pos = {24, -24}, .size = {400, 672}, .color = Panel, .corner = 16});
    AddText(panel, "KELVANE",
        {.pos = {24, -20}, .size = {352, 48}, .font = 40, .color = Gold, .bold = true});
    AddText(panel, "A coach, a yard and a sky",
        {.pos = {24, -68}, .size = {352, 26}, .font = 18, .color = Quiet});
    AddButton(panel, "PLAY",
        {.pos = {328, -46},
            .size = {96, 44},
            .font = 20,
            .color = Gold,
            .textColor = Panel,
            .corner = 8},
        [] { SceneLoading::Load("Play"); });

    AddInput(panel,
        {.name = "Company", .pos = {24, -108}, .size = {352, 44}, .color = Field, .corner = 8},
        "Name of your company");

    // TX
    struct Hour {
        const char* name;
        SkySettings (*sky)();
    };
    float x = 64;
    for (const Hour& hour : {Hour{"DAY", SkySettings::Day}, {"EVENING", SkySettings::Evening},
             {"NIGHT", SkySettings::Night}, {"RAIN", SkySettings::Rain}}) {
        AddButton(panel, hour.name,
            {.pos = {x, -188}, .size = {80, 40}, .color = Field, .corner = 8},
            [sky = hour.sky] { ShowHour(sky()); });
        x += 90.67f;
    }

    AddText(panel, "Turn the coach", {.pos = {24, -228}, .size = {352, 24}, .color = Quiet});
    const float heading = EulerOf(coach.Rotation()).y;
    AddSlider(panel, {.name = "Turn", .pos = {24, -256}, .size = {352, 24}, .color = Gold}, 0,
        [coach = Ref(coach), heading](float share) {
            if (coach) coach->SetRotation(Euler(0, heading + 360 * share));
        });

    ScrollView& list = AddList(panel, {.pos = {24, -300}, .size = {352, 348}, .spacing = 8});
    for (const Greeting& each : Greetings) {
        Box& row = AddRow(list, 66, {.color = Field, .corner = 8});
        AddText(
            row, each.language, {.pos = {14, -8}, .size = {324, 20}, .font = 15, .color = Gold});
        AddText(row, each.text, {.pos = {14, -28}, .size = {324, 32}, .font = 19});
    }

    auto& source = panel.Owner().Add<SoundSource>();
    for (Button* button : panel.Owner().AllBelow<Button>(Find::All))
        button->OnClick([&source] { source.PlayOnce(Sound::Packaged("Sounds/Click")); });
}
