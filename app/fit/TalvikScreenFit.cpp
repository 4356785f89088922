/*
 * Goes over the outermost canvases on the screen when the window or its safe area changes, and
 * otherwise every half second to catch what was added since. For each canvas FitScale chooses
 * between fitting the width and the original match, then FitSafe turns the safe area into insets
 * and Walk shifts the boxes by them. The first match and the first offsets are remembered by id,
 * so that a pass can be repeated or undone.
 */
#include "app/fit/TalvikScreenFit.h"

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/scenes/Scenes.h"

#include <algorithm>

namespace {

constexpr float PassEvery = 0.5f;
constexpr int Deepest = 6;

}  // namespace

void TalvikScreenFit::Boot() {
    if (inst) return;
    Object& object = World::ActiveScene().Add("TalvikScreenFit");
    object.Keep();
    inst = object.Add<TalvikScreenFit>();
    // Static, so that the listening goes on after this call. A tick of 0 makes the next OnLate run
    // a pass at once.
    static Subscription loads;
    loads = Scenes::OnLoaded.Listen([](Scene&, LoadMode) {
        if (inst) inst->tick = 0;
    });
}

float4 TalvikScreenFit::SafeArea() {
    return Device::Now().safeArea;
}

void TalvikScreenFit::OnLate(float) {
    const float2 size = Device::Now().screen;
    const float4 safe = SafeArea();
    const bool changed = size != lastSize || safe != lastSafe;
    tick -= Clock::RealFrameTime();
    if (!changed && tick > 0) return;
    tick = PassEvery;
    lastSize = size;
    lastSafe = safe;

    // Allows for rounding of up to a pixel. On a whole screen FitSafe gets the full area, and the
    // insets of 0 put moved boxes back.
    const bool whole = safe.z >= size.x - 1 && safe.w >= size.y - 1 && safe.x <= 0.5f &&
                       safe.y <= 0.5f;
    for (Canvas* canvas : FindAll<Canvas>()) {
        const Object* above = canvas->Owner().Parent();
        const bool root = !above || !above->Above<Canvas>();
        if (!root || !canvas->Working() || canvas->place == Canvas::Place::World) continue;
        FitScale(*canvas);
        // Where nothing was ever moved, the whole screen needs no work.
        if (!whole || !elements.empty()) FitSafe(*canvas, whole ? float4(0, 0, size) : safe);
    }
}

void TalvikScreenFit::FitScale(Canvas& canvas) {
    // Stored at the first pass only: later on canvas.match may be the 0 set below.
    const float original = origMatch.try_emplace(canvas.Id(), canvas.match).first->second;
    const float2 reference = canvas.reference;
    const float shape = lastSize.x / std::max(lastSize.y, 1.0f);
    const bool narrow = shape < reference.x / std::max(reference.y, 1.0f) - 0.01f;
    canvas.match = narrow ? 0 : original;
}

void TalvikScreenFit::FitSafe(Canvas& canvas, float4 area) {
    const auto hasOwn = [&] {
        const auto parts = canvas.Owner().AllBelow<Component>(Find::All);
        return std::ranges::any_of(parts, [](const Component* part) {
            return part->Type().name.find("SafeArea") != std::string_view::npos;
        });
    };
    // Searched once for each canvas, so a SafeAreaFit has to be there before the first pass to
    // count.
    const auto [known, first] = ownSafe.try_emplace(canvas.Id());
    if (first) known->second = hasOwn();
    if (known->second) return;

    // Offsets are in units of the canvas: at a scale of 2, a cut-out of 40 pixels takes 20 units.
    const float scale = std::max(canvas.Scale(), 0.0001f);
    Insets insets{.bottom = area.y / scale, .top = (lastSize.y - area.y - area.w) / scale};
    if (Device::Now().iPhone) {
        insets.left = area.x / scale;
        insets.right = (lastSize.x - area.x - area.z) / scale;
    }
    Walk(*canvas.Get<Box>(), insets, 0);
}

void TalvikScreenFit::Walk(Box& parent, const Insets& insets, int depth) {
    if (depth > Deepest) return;
    for (Object* child : parent.Owner().Children()) {
        Box* box = child->Get<Box>();
        if (!box) continue;
        const float2 from = box->AnchorMin(), to = box->AnchorMax();
        // A box that fills its parent is a mere layer and stays, so that backgrounds reach the
        // edges; its children are looked at instead. Other boxes take their children along when
        // they move.
        if (std::max(from.x, from.y) <= 0.001f && std::min(to.x, to.y) >= 0.999f) {
            Walk(*box, insets, depth + 1);
            continue;
        }
        // New places always start from the first ones, or the elements would creep from pass to
        // pass.
        const auto found = elements.find(box->Id());
        if (found == elements.end() && insets == Insets{}) continue;
        Element& element = elements
                               .try_emplace(
                                   box->Id(), Element{box->OffsetMin(), box->OffsetMax(), {}})
                               .first->second;
        // Between changes of the insets, offsets set by others are left as they are.
        if (element.applied == insets) continue;
        element.applied = insets;
        // An anchor of 0 takes the whole lower or left inset, one of 1 the whole upper or right.
        // With 40 below and 30 above, 0.5 moves up by 20 - 15 = 5.
        const auto moved = [&](float2 offset, float2 anchor) {
            return offset + float2(insets.left, insets.bottom) * (1.0f - anchor) -
                   float2(insets.right, insets.top) * anchor;
        };
        box->SetOffsets(moved(element.min, from), moved(element.max, to));
    }
}
