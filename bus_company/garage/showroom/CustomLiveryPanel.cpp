/*
 * Lets the player put a picture of their own on one bus, on all buses of its model or on the whole
 * fleet. A chosen picture first goes into a preview slot, marked by `pending`, and is tried on the
 * turntable; Install moves it into the slot of the chosen scope once the advert has been paid for
 * it. The scope decides which records are read and written, through Worn, Target and GlassOff.
 * Actions that change the look finish with TryOn for the bus and Redraw for the panel.
 */
#include "bus_company/garage/showroom/CustomLiveryPanel.h"

#include "app/analytics/GameAnalytics.h"
#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/look/Words.h"
#include "engine/base/TX.h"
#include "engine/device/Gallery.h"
#include "vehicles/parts/LiveryTemplate.h"
#include "vehicles/shops/GiveUp.h"

#include <algorithm>

void CustomLiveryPanel::Enter() {
    // A picture that was chosen on an earlier visit but not applied no longer counts.
    pending = false;
    TryOn();
}

int CustomLiveryPanel::Worn() const {
    // For a model or a single bus this is what the shown bus really wears, which may be the
    // fleet's livery if it has none of its own.
    return scope == Scope::Fleet ? sim->S.fleetLivery : CorvaLivery::Effective(sim->S, Bus());
}

int CustomLiveryPanel::Target() const {
    // Fleet, model and bus have slots of their own, so installing a picture for one does not
    // overwrite that of another.
    if (scope == Scope::Fleet) return CorvaLivery::Custom;
    return scope == Scope::Model ? CorvaLivery::CustomForModel(Bus().model)
                                 : CorvaLivery::CustomFor(Bus().uid);
}

// That of the bus counts only once it has a livery of its own.
bool CustomLiveryPanel::FollowsFleet() const {
    // A picture on trial counts as a livery of its own. A bus that follows the fleet therefore
    // gets its own glass setting during the trial, and the fleet's stays untouched.
    return scope == Scope::Fleet || (!pending && Bus().livery == CorvaLivery::FollowFleet);
}

bool& CustomLiveryPanel::GlassOff() {
    // Hands out the record itself, so assigning to the result changes the company's books. Which
    // record it is depends on the scope, on `pending` and on the bus's livery; set those before
    // calling.
    return FollowsFleet() ? sim->S.fleetCustomGlassOff : sim->Bus(Bus().uid)->customGlassOff;
}

void CustomLiveryPanel::TryOn() {
    // Works on a copy, so trying on leaves the real bus as it was.
    BusState dressed = Bus();
    dressed.livery = pending ? CorvaLivery::CustomPreview : Worn();
    dressed.customGlassOff = GlassOff();
    garage->Preview(dressed);
}

void CustomLiveryPanel::Fill(Box& panel) {
    Scopes(panel);
    Files(panel);
    GlassSwitch(panel);
    ApplyButton(panel);
}

std::string CustomLiveryPanel::ModelShort(const CorvaSim& sim, const std::string& model) {
    const std::string name = TX::T(sim.D->Model(model).name);
    const size_t last = name.rfind(' ');
    // For "One Two Three" the last space is at 7 and the one before at 3, which leaves "Two
    // Three". A name with one space or none stays whole, and the test for 0 keeps last - 1 from
    // wrapping round.
    if (last == name.npos || last == 0) return name;
    const size_t before = name.rfind(' ', last - 1);
    return before == name.npos ? name : name.substr(before + 1);  // the two words that tell most
}

void CustomLiveryPanel::Scopes(Box& panel) {
    struct Choice {
        Scope scope;
        const char* name;
        std::string label;
    };
    const Choice choices[] = {
        {Scope::Fleet, "WholeFleet", TX::T("Whole fleet")},
        {Scope::Model, "WholeModel", TX::F("All {0}", ModelShort(*sim, Bus().model))},
        {Scope::Bus, "ThisBus", TX::T("This bus") + " (" + Bus().plate + ")"},
    };
    for (int i = 0; i < int(std::size(choices)); ++i) {
        const Choice& each = choices[i];
        const bool chosen = each.scope == scope;
        // Each button takes a third of the width, with 12 at the outer edges and 3 on each inner
        // side, which makes gaps of 6.
        Box& place = Area(panel, "Scope",
            {{float(i) / 3, 1}, {float(i + 1) / 3, 1}, {i == 0 ? 12.0f : 3.0f, -44},
                {i == 2 ? -12.0f : -3.0f, -2}});
        Btn(place, each.label, {.name = each.name, .font = 14, .color = chosen ? Gold : CardHi},
            [this, now = each.scope] {
                Tap();
                // `pending` stays as it is, so a picture on trial can still be given to another
                // scope before it is applied.
                scope = now;
                TryOn();
                Redraw();
            })
            .Component::Get<Box>()
            ->Fill();
    }
}

void CustomLiveryPanel::Files(Box& panel) {
    constexpr float Thumb = 150;
    float top = 56;
    const auto button = [&](const char* name, std::string label, Colour colour,
                            std::function<void()> action,
                            std::function<bool()> givesUp = [] { return false; }) {
        // The buttons start 56 below the top and are 46 high and 52 apart, so they lie at 56, 108
        // and 160. The right side stays free for the thumbnail.
        Box& place = Area(panel, "File", {{0, 1}, {1, 1}, {12, -top - 46}, {-Thumb - 24, -top}});
        Button& added = Btn(
            place, std::move(label), {.name = name, .font = 15, .color = colour}, {});
        added.Component::Get<Box>()->Fill();
        // The button itself gets no action; the click goes through GiveUp, which also receives the
        // question whether something would be lost. Of the three buttons, RESET alone can answer
        // yes.
        GiveUp::On(added, std::move(givesUp), [action = std::move(action)] {
            Tap();
            action();
        });
        top += 52;
    };
    button("PickPicture", TX::T("CHOOSE A PICTURE"), Gold, [this] {
        // While one choice is still running, another click starts no second one.
        if (!browsing.Running()) browsing = Start(Browse());
    });
    button("ResetLivery", TX::T("RESET"), CardHi, [this] { Reset(); },
        [this] { return Installed(); });
    button("SaveTemplate", TX::T("SAVE TEMPLATE"), CardHi, [this] { Start(SaveTemplate()); });

    // The same choice as in TryOn, so the thumbnail agrees with the bus on the turntable.
    const int shown = pending ? CorvaLivery::CustomPreview : Worn();
    const bool custom = CorvaLivery::IsCustom(shown);
    Box& frame = panel.Add({.name = "Thumb",
        .anchor = {1, 1},
        .pivot = float2(1, 1),
        .pos = {-14, -56},
        .size = float2(Thumb),
        .color = CardC,
        .corner = Corner});
    if (custom) {
        Box& inside = Area(frame, "Picture", {{0, 0}, {1, 1}, {4, 4}, {-4, -4}});
        auto& picture = inside.Owner().Add<RawImage>();
        picture.texture = CorvaLivery::Picture(shown).Small();
        picture.takesTouches = false;
    } else {
        AddImage(frame, {Texture::Packaged("Corva/UI/ikon_gambar")},
            {.anchor = {0.5f, 0.5f},
                .pivot = float2(0.5f),
                .size = float2(56),
                .color = White.WithAlpha(0.25f)})
            .takesTouches = false;
    }
    Wide(panel,
        pending  ? TX::T("Preview - not installed yet")
        : custom ? Ink(GoodInk, TX::T("IN USE"))
                 : TX::T("A square picture, drawn on the template of this body."),
        {16, 16, 216, 36}, {.font = 13, .align = Align::Left, .bestFitFrom = 9});
}

void CustomLiveryPanel::GlassSwitch(Box& panel) {
    // The record says whether the glass is off, the switch whether it is on, so the value is
    // turned round here.
    const bool on = !GlassOff();
    Box& row = Card(panel, {{0, 0}, {1, 0}, {12, 74}, {-12, 134}});
    // The value that the toggle passes is ignored, because TurnGlass works out the new state from
    // the record.
    AddToggle(row,
        {.name = "Glass",
            .anchor = {0, 0.5f},
            .pivot = float2(0, 0.5f),
            .pos = {12, 0},
            .size = {34, 34}},
        on, [this](bool) { TurnGlass(); });
    T(row,
        TX::T("Glass follows custom livery") + "\n" +
            Sized(12, Ink(QuietInk, TX::T(on ? "On: the windshield uses your design."
                                             : "Off: default glass, the nickname stays visible."))),
        {{0, 0}, {1, 1}, {58, 4}, {-8, -4}}, {.font = 15, .align = Align::Left, .bestFitFrom = 10});
}

void CustomLiveryPanel::ApplyButton(Box& panel) {
    Box& place = Area(panel, "Apply", {{0, 0}, {1, 0}, {12, 12}, {-12, 64}});
    Button& button = Btn(place, TX::T("APPLY - WATCH AD"),
        {.name = "ApplyCustom", .font = 18, .color = pending ? AdGreen : CardC}, [this] {
            Tap();
            // The purchase is put together at the click, so it carries the scope and bus of that
            // moment.
            Get<BuyPopup>()->WatchAd(Chosen());
        });
    button.Component::Get<Box>()->Fill();
    button.tints.disabled = White;  // darker it would vanish in the panel
    button.interactable = pending;
}

// ---- What the buttons do ----

Routine CustomLiveryPanel::Browse() {
    if (!Gallery::CanPick()) {
        sim->OnToast(
            TX::T("To choose a picture, this desktop needs the program zenity or kdialog"));
        co_return;
    }
    const std::string path = co_await Gallery::Pick(TX::T("Select a PNG image"));
    // No path means that nothing was picked; what was on trial before stays.
    if (path.empty()) co_return;
    const std::string file = CorvaLivery::CustomFileFor(CorvaLivery::CustomPreview);
    // The picture is stored away from the main thread, so the hall keeps running meanwhile. An
    // empty answer means success, anything else is the reason to show.
    const std::string refused = co_await Background<std::string>(
        std::function([path, file] { return CorvaLivery::StoreCustom(path, file); }));
    if (!refused.empty()) {
        sim->OnToast(TX::T(refused));
        co_return;
    }
    // Has to come before GlassOff below: with `pending` set, a trial for one bus or model writes
    // to the bus's own setting and not to the fleet's.
    pending = true;
    // An ordinary picture would paint all windows shut.
    const int before = scope == Scope::Fleet ? sim->S.fleetLivery : Bus().livery;
    // Where a picture was set before, the player's choice about the glass is kept.
    if (!CorvaLivery::IsCustom(before)) GlassOff() = true;
    TryOn();
    Redraw();
}

Routine CustomLiveryPanel::SaveTemplate() {
    // The template is drawn from the body on the turntable, so without one there is nothing to
    // save.
    const Object* bus = garage->Shown();
    if (!bus) co_return;
    const std::string body = ModelShort(*sim, Bus().model);
    const SavedPicture saved = co_await Gallery::Save(
        DrawLiveryTemplate(*bus, true), "Kelvane", "Livery " + body + ".png");
    sim->OnToast(saved.ok ? TX::F("Template saved: {0}", saved.path) : saved.error);
}

void CustomLiveryPanel::TurnGlass() {
    Tap();
    // Worked out before LeaveFleet, which may change the record that GlassOff refers to. The new
    // value is then written to the record that counts afterwards.
    const bool off = !GlassOff();
    if (scope != Scope::Fleet && FollowsFleet()) LeaveFleet();
    GlassOff() = off;
    for (BusState& each : sim->S.buses) {
        // Buses of this model that wear another livery keep their setting. During a trial just the
        // shown bus changes, and Install later copies its setting to the rest of the model.
        const bool alike = scope == Scope::Model && !pending && each.model == Bus().model &&
                           each.livery == Bus().livery;
        if (alike) each.customGlassOff = off;
    }
    sim->Save();
    GameAnalytics::ItemUnlock("corva", off ? "custom_glass_off" : "custom_glass_on", "free", 0);
    TryOn();
    Redraw();
}

// From now on the shown bus wears the fleet's picture by its own choice, or all of its model do.
void CustomLiveryPanel::LeaveFleet() {
    const int fleet = sim->S.fleetLivery;
    if (!CorvaLivery::IsCustom(fleet)) return;  // there is no picture on its glass
    for (BusState& each : sim->S.buses) {
        const bool meant = scope == Scope::Model ? each.model == Bus().model
                                                 : each.uid == Bus().uid;
        // A bus that already has a livery of its own is left alone.
        if (!meant || each.livery != CorvaLivery::FollowFleet) continue;
        each.livery = fleet;
        // The setting is copied along with the picture, so that leaving the fleet does not change
        // how the bus looks.
        each.customGlassOff = sim->S.fleetCustomGlassOff;
    }
}

// What a reset takes: pictures, and no livery from the list.
bool CustomLiveryPanel::Installed() const {
    // The second half covers a picture that lies in the slot although the shown bus wears
    // something else; a reset would delete that file too.
    return CorvaLivery::IsCustom(Worn()) ||
           (scope != Scope::Fleet && CorvaLivery::HasFile(Target()));
}

void CustomLiveryPanel::Reset() {
    pending = false;
    const auto plain = [](int& livery) { livery = CorvaLivery::Default; };
    if (scope == Scope::Fleet) {
        for (BusState& bus : sim->S.buses) {
            // These buses name the fleet's slot themselves, as LeaveFleet makes them do. They go
            // back to following, and so take on whatever the fleet wears next.
            if (bus.livery == CorvaLivery::Custom) bus.livery = CorvaLivery::FollowFleet;
        }
        if (CorvaLivery::IsCustom(sim->S.fleetLivery)) plain(sim->S.fleetLivery);
    } else {
        const int target = Target();
        // Asked before the loop, because clearing the shown bus changes what Worn returns.
        const bool picture = CorvaLivery::IsCustom(Worn());
        for (BusState& bus : sim->S.buses) {
            // For a model, the buses that wear its slot are cleared. For one bus any picture goes,
            // even one that it got through its model or the fleet, but a livery from the list
            // stays.
            const bool meant = scope == Scope::Model ? bus.livery == target
                                                     : picture && bus.uid == Bus().uid;
            if (meant) plain(bus.livery);
        }
        // Deleted after the loop, when the buses concerned no longer refer to the slot.
        CorvaLivery::DeleteCustom(target);
    }
    sim->Save();
    sim->OnToast(TX::T("Livery reset"));
    TryOn();
    Redraw();
}

Purchase CustomLiveryPanel::Chosen() const {
    // Scope, uid and slot are copied and Install is static, so the purchase can finish even if the
    // panel is gone by then or shows another bus.
    const auto install = [scope = scope, uid = Bus().uid, target = Target()](
                             Purchase::Paid) { return Install(scope, uid, target); };
    return {.placement = "corva_livery_custom", .install = install};
}

bool CustomLiveryPanel::Install(Scope scope, int busUid, int target) {
    CorvaSim& sim = *CorvaSim::I;
    BusState* bus = sim.Bus(busUid);
    // The bus may have left the company since the click. A fleet livery does not need it, the
    // other scopes do.
    if (!bus && scope != Scope::Fleet) return false;
    // The picture is moved before any record changes, so a failure leaves no bus with a slot that
    // was never filled.
    if (const std::string failed = CorvaLivery::CommitPreview(target); !failed.empty()) {
        sim.OnToast(failed);
        return false;
    }

    if (scope == Scope::Fleet) sim.S.fleetLivery = target;
    if (scope == Scope::Bus) bus->livery = target;
    for (BusState& each : sim.S.buses) {
        // Every bus gives up its own livery here, or those that had one would not show the fleet's
        // new picture.
        if (scope == Scope::Fleet) each.livery = CorvaLivery::FollowFleet;
        if (scope == Scope::Model && each.model == bus->model) {
            each.livery = target;
            // The player set the glass on the shown bus during the trial; here the rest of the
            // model takes it over.
            each.customGlassOff = bus->customGlassOff;
        }
    }
    sim.Save();
    GameAnalytics::ItemUnlock("corva", "livery_custom", "ad", 0);
    sim.OnToast(scope == Scope::Fleet ? TX::T("Fleet livery applied to all buses")
                : scope == Scope::Bus
                    ? TX::T("Livery applied")
                    : TX::F("Livery applied to all {0} buses", ModelShort(sim, bus->model)));
    return true;
}
