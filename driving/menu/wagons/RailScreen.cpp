/*
 * Draws the wagon and station panels and lets the arrow keys move through the stations. OnStart
 * hands both drawing functions to the shared menu and asks for a redraw whenever the wagons or
 * stations change. The station panel serves twice: as long as no origin is chosen it asks for the
 * departure, afterwards for the destination. The marked station is kept here, so it survives the
 * redraws, and the Enter key goes to its button.
 */
#include "driving/menu/wagons/RailScreen.h"

#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"
#include "engine/device/Input.h"

void RailScreen::OnStart() {
    const auto refresh = [this] { menu->Refresh(); };
    wagon = wagons->OnChange.Listen(refresh);
    station = stations->OnChange.Listen(refresh);
    // A train goes on from where it has arrived.
    const auto arrived = std::ranges::find(
        stations->stations, Preferences::GetText("Route_FinishCity"));
    // If the saved city is not among the stations, the mark stays where it was.
    if (arrived != stations->stations.end()) marked = int(arrived - stations->stations.begin());
    menu->drawWagons = [this](const MenuScreen::Frame& frame) { DrawWagons(frame); };
    menu->drawStations = [this](const MenuScreen::Frame& frame) { DrawStations(frame); };
}

void RailScreen::OnFrame(float) {
    // The arrow keys count just while the station panel is open, so they do not shift the mark
    // behind another one.
    if (menu->menu->Open() != MenuManager::Panel::Stations) return;
    if (Input::Down(Key::Up)) Mark(-1);
    if (Input::Down(Key::Down)) Mark(1);
}

// The one where the train sets out is passed over.
void RailScreen::Mark(int by) {
    const int count = int(stations->stations.size());
    int next = marked + by;
    // With the origin at 2, going down from 1 leads to 3. If the origin is the last one, the
    // second step runs past the end and the mark stays where it is.
    if (next >= 0 && next < count && stations->stations[next] == stations->selectedOriginStation)
        next += by;
    if (next < 0 || next >= count) return;
    marked = next;
    menu->Refresh();
}

void RailScreen::DrawWagons(const MenuScreen::Frame& frame) {
    std::string below = Digits(wagons->currentPreviewIndex + 1) + " / " +
                        Digits(wagons->wagons.size());
    if (wagons->Equipped()) below += "  ·  " + TX::T("Hitched on");
    NamePlate(frame.middle, frame.tall, {TX::T(wagons->OnShow().name), below});
    if (wagons->HasPrev())
        PageButton(frame.middle, "PrevButton", true, [this] { wagons->PrevWagon(); });
    if (wagons->HasNext())
        PageButton(frame.middle, "NextButton", false, [this] { wagons->NextWagon(); });

    // Over the lower bar, where the wagon's own buttons leave the way on free.
    Box& row = Area(frame.room, "WagonButtons",
        {{0.5f, 0}, {0.5f, 0}, {frame.tall ? -344.0f : -300, 0}, {frame.tall ? 344.0f : 300, 58}});
    // A negative index means that no wagon is hitched on.
    const bool pulls = wagons->activeWagonIndex >= 0;
    // While another wagon is hitched on, this button takes 0.64 of the row and leaves the rest to
    // the one that unhitches. With none hitched on it has the whole row; on the hitched wagon's
    // own page it is gone and the other stands in the middle.
    if (!wagons->Equipped())
        Btn(row, TX::T("HITCH ON") + "  ·  " + TX::T("WATCH AD"),
            {{0, 0}, {pulls ? 0.64f : 1, 1}, {0, 0}, {pulls ? -5.0f : 0, 0}},
            {.name = "EquipButton", .color = Green, .font = 22, .icon = "Panels/Watch"},
            [this] { wagons->EquipWagon(); });
    if (pulls)
        Btn(row, TX::T("WITHOUT WAGON"),
            {{wagons->Equipped() ? 0.25f : 0.64f, 0}, {wagons->Equipped() ? 0.75f : 1, 1}, {5, 0},
                {0, 0}},
            {.name = "ResetButton", .color = Bar}, [this] { wagons->ResetWagon(); });
}

// One list after the other, so that nobody mistakes them.
void RailScreen::DrawStations(const MenuScreen::Frame& frame) {
    constexpr float Width = 500, Head = 64, High = 62, Gap = 8;
    const std::string& from = stations->selectedOriginStation;
    // Taken once for this drawing and copied into the buttons, so a press does what the list on
    // show has promised.
    const bool origin = from.empty();
    Box& panel = Area(frame.room, origin ? "PanelOrigin" : "PanelDestination",
        frame.tall ? Span{{0, 0}, {1, 0.5f}} : Span{{0, 0}, {0, 1}, {0, 0}, {Width, 0}}, Bar);
    Stripes(panel, {{0, 1}, {1, 1}, {Corner, -8}, {-Corner, 0}});
    Words(panel, origin ? TX::T("Departure station") : TX::T("Destination station"),
        {{0, 1}, {1, 1}, {20, -Head}, {-20, -10}},
        {.font = 26, .color = Gold, .align = Align::Left, .bold = true});
    ScrollView& list = AddList(panel, {.name = "Stations",
                                          .anchor = {0, 0},
                                          .anchorTo = float2(1, 1),
                                          .pivot = float2(0.5f, 0),
                                          .pos = {0, 10},
                                          .size = {-20, -Head - 16},
                                          .spacing = Gap});
    const int last = int(stations->stations.size()) - 1;
    // Choosing an origin leaves the mark on it, where it cannot serve as destination. It moves on
    // by one, or back from the end: of five stations, 2 becomes 3 and 4 becomes 3.
    if (marked <= last && stations->stations[marked] == from) marked += marked < last ? 1 : -1;
    for (int i = 0; i <= last; ++i) {
        const std::string& name = stations->stations[i];
        Button& button = Btn(AddRow(list, High), name, {},
            {.name = "Station_" + name,
                .color = i == marked ? Gold : Field,
                .font = 24,
                .icon = "Corva/UI/nav_map"},
            [this, name, origin] {
                origin ? stations->SelectOrigin(name) : stations->SelectDestination(name);
            });
        button.onEnter = i == marked;
        // The origin stays in the list of destinations but cannot be pressed. While none is
        // chosen, from is empty and every named station can be.
        button.interactable = name != from;
    }
}
