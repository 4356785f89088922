/*
 * Chooses a tier and makes the scene fit it. Apply takes the tier from the stored choice or the
 * memory and sets the quality level of the same number; ApplyScene then thins out the crowds and
 * strips the buses, so it has to come second. Boot runs ApplyScene again after every scene load,
 * and StepDown after it has lowered the tier. Two lists remember what was hidden here, so that
 * nothing else is switched on again.
 */
#include "app/graphics/CorvaGraphics.h"

#include "app/settings/GraphicsSettingsMenu.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Quality.h"
#include "engine/scenes/Scenes.h"

#include <algorithm>

namespace {

constexpr int FrameRate = 30;
constexpr float SmallPart = 2.2f;  // metres; its shadow would not be missed
constexpr float BusLod0Height = 0.22f, BusCullHeight = 0.006f;

constexpr std::string_view Interior[] = {"Kursi", "Lampu_Interior"};
// What is still seen of a bus from afar, by the beginning of its name.
constexpr std::string_view FarKeep[] = {"Body", "Part", "Glass", "Wheel", "HeadLamp", "RearLamp",
    "Lampu", "Bumper", "BlobShadow", "Pintu_", "LEDDepan_", "StroboKaca_"};
// Wins over the list above, where "Lampu" would let both of these in.
constexpr std::string_view FarDrop[] = {"Lampu_Interior", "Lampu_RGB"};

std::vector<Ref<Object>> hiddenByUs;             // people
std::vector<Ref<MeshRenderer>> hiddenRenderers;  // seats and lamps inside buses

const char* NameOf(CorvaGraphics::Tier tier) {
    return CorvaGraphics::Names[static_cast<int>(tier)];
}

bool BeginsWithOneOf(std::string_view name, std::span<const std::string_view> beginnings) {
    return std::ranges::any_of(beginnings, [&](auto each) { return name.starts_with(each); });
}

bool BelowSign(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent()) {
        for (const auto& component : at->Components()) {
            if (component->Type().name == "Text3DSign") return true;
        }
    }
    return false;
}

// Hiding twice is harmless: the second time the renderer is no longer visible and is not listed
// again.
void ShowInterior(MeshRenderer& renderer, bool show) {
    const auto hidden = std::ranges::find(hiddenRenderers, &renderer, &Ref<MeshRenderer>::Get);
    if (!show && renderer.Visible()) {
        renderer.SetVisible(false);
        hiddenRenderers.push_back(renderer);
    } else if (show && hidden != hiddenRenderers.end()) {
        // What the scene itself has switched off stays off.
        renderer.SetVisible(true);
        hiddenRenderers.erase(hidden);
    }
}

// Gives a bus two levels, one with all its parts and one with the outer ones. Signs are in neither
// list, so the levels do not govern them. A bus that has levels already is left as it is, which
// lets this run after every change of tier.
void AddBusLod(Object& bus, const std::vector<MeshRenderer*>& renderers) {
    if (bus.Below<DetailLevels>(Find::All)) return;
    std::vector<Ref<MeshRenderer>> near, far;
    for (MeshRenderer* each : renderers) {
        if (BelowSign(each->Owner())) continue;
        near.push_back(*each);
        const std::string& name = each->Owner().name;
        if (BeginsWithOneOf(name, FarKeep) && !BeginsWithOneOf(name, FarDrop)) far.push_back(*each);
    }
    if (near.empty() || far.empty()) return;
    bus.Add<DetailLevels>().levels = {{BusLod0Height, near}, {BusCullHeight, far}};
}

}  // namespace

int CorvaGraphics::Choice() {
    return Preferences::GetInt(Key, -1);
}

CorvaGraphics::Tier CorvaGraphics::AutoTier() {
    const int memory = Device::Now().memoryMb;
    // Both limits belong to the lower tier: 3500 MB is still Low and 6500 still Mid. Without a
    // graphics card memory does not help.
    if (memory <= LowRamMB || !Device::Now().graphicsCard) return Tier::Low;
    return memory > MidRamMB ? Tier::High : Tier::Mid;
}

float CorvaGraphics::CrowdScale() {
    constexpr float Scales[] = {0.35f, 0.65f, 1};
    return Scales[static_cast<int>(Current)];
}

void CorvaGraphics::Boot() {
    Apply();
    Object& guard = World::ActiveScene().Add("CorvaGraphicsGuard");
    guard.Keep();
    guard.Add<CorvaGraphicsGuard>();
    // Static, so that the listening goes on after this call.
    static Subscription loads;
    loads = Scenes::OnLoaded.Listen([](Scene&, LoadMode) { ApplyScene(); });
}

void CorvaGraphics::Apply() {
    const int choice = Choice();
    // Any negative choice is automatic, and a stored number above 2 becomes High, which keeps the
    // tables indexed by tier in range.
    Current = choice < 0 ? AutoTier() : static_cast<Tier>(std::min(choice, 2));
    Quality::SetLevel(static_cast<int>(Current));
    Device::Now().frameRate = FrameRate;
    Log::Info("[CorvaGraphics] RAM " + std::to_string(Device::Now().memoryMb) + " MB -> " +
              NameOf(Current) + (choice < 0 ? " (otomatis)" : " (pilihan pemain)"));
}

void CorvaGraphics::Set(int choice) {
    Preferences::SetInt(Key, std::clamp(choice, -1, 2));
    Preferences::Save();
    Apply();
    ApplyScene();
}

void CorvaGraphics::Next() {
    // From -1 through 0, 1 and 2, then back to -1.
    Set(Choice() >= 2 ? -1 : Choice() + 1);
}

std::string CorvaGraphics::ChoiceName() {
    const std::string tier = TX::T(NameOf(Current));
    return Choice() < 0 ? TX::F("Auto ({0})", tier) : tier;
}

// Returns false where nothing was lowered: the player has chosen a tier, or it is the lowest
// already.
bool CorvaGraphics::StepDown() {
    const auto trucks = FindAll<GraphicsSettingsMenu>(Find::All);
    if (!trucks.empty()) {
        // They have settings of their own, which each of their scenes takes up again.
        if (!trucks.front()->StepDown()) return false;
        // The menu has changed the quality level, and the tier follows it down but never up.
        Current = std::min(Current, static_cast<Tier>(Quality::Level()));
    } else {
        if (Choice() >= 0 || Current == Tier::Low) return false;
        if (Quality::Level() != static_cast<int>(Current)) return false;  // it might be a lower one
        // The preference stays at automatic, so the next Apply starts from AutoTier again.
        Current = static_cast<Tier>(static_cast<int>(Current) - 1);
        Quality::SetLevel(static_cast<int>(Current));
    }
    ApplyScene();
    Log::Info(std::string("[CorvaGraphics] penjaga panas: turun ke ") +
              Quality::LevelNames[Quality::Level()]);
    return true;
}

void CorvaGraphics::ApplyScene() {
    // Everybody comes back before the thinning, so that a higher tier can show more people than
    // the last one. References to people who are gone are empty and passed over.
    for (const Ref<Object>& person : hiddenByUs) {
        if (person) person->SetActive(true);
    }
    hiddenByUs.clear();
    ThinOut(FindObject("CV_Crowds"));
    if (const Object* life = FindObject("CV_Life")) {
        ThinOut(life->Child("Crowd"));
        ThinOut(life->Child("NPC"));
    }
    if (const Object* buses = FindObject("CV_Buses")) {
        for (Object* bus : buses->Children())
            ApplyBus(bus);
    }
}

void CorvaGraphics::ThinOut(Object* crowd) {
    if (!crowd || CrowdScale() >= 0.999f) return;
    // The golden ratio spreads those who stay evenly, and it is always the same ones.
    float place = 0;
    for (Object* person : crowd->Children()) {
        // The places run 0, 0.618, 0.236, 0.854, 0.472. At a scale of 0.35 the first and third
        // person stay; at 0.65 the second and fifth do too. Those already inactive still use up a
        // place, so the choice for the others does not shift.
        if (person->Active() && CrowdScale() <= place) {
            person->SetActive(false);
            hiddenByUs.push_back(person);
        }
        place = std::fmod(place + 0.618034f, 1.0f);
    }
}

void CorvaGraphics::ApplyBus(Object* bus) {
    if (!bus) return;
    const std::vector<MeshRenderer*> renderers = bus->AllBelow<MeshRenderer>(Find::All);
    for (MeshRenderer* each : renderers) {
        // Here the whole name has to match, unlike in the lists for the far level.
        if (std::ranges::find(Interior, each->Owner().name) != std::end(Interior)) {
            ShowInterior(*each, !HideBusInterior());
        }
        // The diagonal of the box is measured. The part casts no shadow on any tier, but goes on
        // receiving them as before.
        if (glm::length(each->WorldBox().Size()) < SmallPart) {
            each->SetShadows(false, each->ReceivesShadow());
        }
    }
    // Buses may have gone since, with seats and lamps that are still listed.
    std::erase_if(hiddenRenderers, [](const Ref<MeshRenderer>& each) { return !each; });
    AddBusLod(*bus, renderers);
    CorvaNearDetail::Attach(*bus);
}
