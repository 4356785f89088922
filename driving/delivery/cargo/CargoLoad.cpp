/*
 * Puts cargo on a vehicle's bed, carries it between bed and ground in view, and lets the vehicle
 * feel its weight. PrepareItems has to come first: it fills bed, layout and items, and items[i]
 * belongs to layout.slots[i] from then on. PutOn does the rest at once; Load and Unload are
 * routines that freeze the vehicle, start one flight per piece or reshape a heap, and wait until
 * the work is done. At rest several pieces are replaced by one bundled mesh, and must be unbundled
 * before they move again.
 */
#include "driving/delivery/cargo/CargoLoad.h"

#include "app/sound/SoundManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Round.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/OwnMesh.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Trailer.h"
#include "vehicles/parts/TippingBed.h"

namespace {

constexpr float Beside = 1.4f;       // between the bed and the stack on the ground
constexpr float TippedDeep = 0.55f;  // how long a heap behind a tipper is, against its bed

// Joins the boxes of the meshes below an item, in the item's own space, so that its present place
// and turn in the world do not matter.
Bounds BoxOf(const Object& item) {
    std::optional<Bounds> all;
    const mat4 toItem = glm::inverse(item.World());
    for (const MeshRenderer* part : item.AllBelow<MeshRenderer>()) {
        if (!part->GetMesh()) continue;
        const Bounds box = part->GetMesh()->Box().MovedBy(toItem * part->Owner().World());
        if (all)
            all->Include(box);
        else
            all = box;
    }
    return all.value_or(Bounds{});
}

// The vehicle's own body first, then that of its trailer.
std::vector<RigidBody*> BodiesOf(const Object& vehicle) {
    std::vector<RigidBody*> bodies;
    if (auto* body = vehicle.Get<RigidBody>()) bodies.push_back(body);
    for (const Trailer* each : FindAll<Trailer>()) {
        if (each->Truck() && &each->Truck()->Owner() == &vehicle) bodies.push_back(&each->Body());
    }
    return bodies;
}

}  // namespace

// ---- Laying it out ----

bool CargoLoad::PrepareItems(int cargo, bool overload) {
    // Returns false with items empty, for an index outside the table or a piece that has no size
    // to speak of; Load then only lets the vehicle go and Unload has nothing to do.
    constexpr float Smallest = 0.01f;
    if (cargoRoot) cargoRoot->Destroy();
    items.clear();
    if (cargo < 0 || cargo >= int(CargoKinds.size())) return false;
    const CargoKind& kind = CargoKinds[cargo];
    kilograms = WeightOf(kind, overload, room);

    Object& carrier = CargoCarrier(Owner());
    bed = MeasureBed(carrier);
    cargoRoot = carrier.Add("Cargo");
    cargoRoot->SetLocalPosition(bed.centre);
    const auto spawn = [&] {
        return Place("Cargo/" + std::string(kind.name), {.parent = cargoRoot.Get()});
    };
    // One piece is made ahead to be measured, and then serves as the first.
    Object* item = spawn();
    const Bounds box = item ? BoxOf(*item) : Bounds{};
    if (glm::length(box.Size()) < Smallest) return false;
    layout = LayOut(kind, overload, box, bed.size, bed.roof);
    for (size_t i = 0; i < layout.slots.size(); ++i)
        items.push_back(i == 0 ? item : spawn());
    return true;
}

void CargoLoad::SetOnBed(size_t item) {
    const auto& [place, turn] = layout.slots[item];
    items[item]->SetLocalPosition(place);
    items[item]->SetLocalRotation(turn);
    items[item]->SetLocalScale(layout.scale);
}

// Where a piece waits on the ground: as on the bed, but to the right of the vehicle.
float3 CargoLoad::PileSlot(int slot) {
    // A bed 2 wide puts the middle of the stack 3.4 to the right, which leaves 1.4 between them. A
    // heap behind a tipper with a bed 4 long goes to z -4 * 0.775 - 0.4 = -3.5.
    const float3 place = layout.slots[slot].place, aside(bed.size.x + Beside, GroundYLocal(), 0);
    if (layout.heap && Owner().Get<TippingBed>())  // which pours it out behind
        return {0, place.y + aside.y, -bed.size.z * (0.5f + 0.5f * TippedDeep) - 0.4f};
    return layout.heap ? float3(0, place.y, place.z) + aside : place + aside;
}

float CargoLoad::GroundYLocal() {
    constexpr float Above = 2, Length = 11;  // lower than any roof
    // The ray is cast once and its answer kept, in the space of cargoRoot, because PileSlot asks
    // for each piece; Load and Unload reset it, as the vehicle may stand elsewhere by then.
    if (!ground) {
        const float3 from = cargoRoot->ToWorld({bed.size.x / 2 + 2, 0, 0});
        const auto hit = Physics::Ray(from + float3(0, Above, 0), {0, -1, 0}, Length,
            {.triggers = false, .without = &Owner()});
        const float height = hit ? hit->point.y : Owner().Position().y;
        ground = cargoRoot->ToLocal({from.x, height, from.z}).y;
    }
    return *ground;
}

// ---- On and off ----

void CargoLoad::PutOn(int cargo, bool overload) {
    if (!PrepareItems(cargo, overload)) return;
    for (size_t i = 0; i < items.size(); ++i)
        SetOnBed(i);
    Bundle();
    ShowCover(true);
    AddMass();
}

// A closed bed is opened like a toy's, or one would see nothing. So is canvas over an open one.
void CargoLoad::ShowCover(bool on) {
    if (Object* cover = CargoCarrier(Owner()).Child("Cover")) cover->SetActive(on);
    const Object* mods = Owner().Child("Mods");
    for (MeshRenderer* part : mods ? mods->AllBelow<MeshRenderer>() : std::vector<MeshRenderer*>())
        if (part->Owner().name.starts_with("Tarpaulin")) part->SetVisible(on && PullOver(*part));
}

// The canvas is raised from its foot until the load lies under it. It hangs lower at the sides, so
// what counts is how high it is over the load's edges. What was piled up too high goes without.
bool CargoLoad::PullOver(MeshRenderer& canvas) {
    constexpr float Highest = 1.75f, Free = 0.02f;
    if (!canvas.GetMesh()) return true;
    // The mesh as it was built is kept, so each fitting starts from it and not from one already
    // raised.
    if (!builtCanvas) builtCanvas = canvas.GetMesh();
    canvas.SetMesh(builtCanvas);
    if (!cargoRoot) return true;
    const Bounds load = BoxOf(*cargoRoot);
    const mat4 toLoad = glm::inverse(cargoRoot->World()) * canvas.Owner().World();
    // Here top is how high over the canvas's foot the load reaches. If that is 0.9 and a point
    // above the load hangs at 0.6, times becomes 1.5; over 1.75 the canvas is given up.
    const float foot = builtCanvas->Box().low.y, top = load.high.y + Free - toLoad[3].y - foot;
    MeshData raised = builtCanvas->Data();
    float times = 1;
    for (const float3 place : raised.positions) {
        const float x = (toLoad * float4(place, 1)).x;
        if (x > load.low.x && x < load.high.x) times = std::max(times, top / (place.y - foot));
    }
    if (times > Highest) return false;
    if (times == 1) return true;
    for (float3& place : raised.positions)
        place.y = foot + times * (place.y - foot);
    canvas.SetMesh(MakeOwnMesh(canvas.Owner(), std::move(raised)));
    return true;
}

// All flights start within a few seconds, however many pieces there are: some in the same frame.
float CargoLoad::StepDelay() const {
    constexpr float All = 3.2f;
    // With 100 pieces at most 0.032 seconds lie between two starts; with few, itemStagger is the
    // limit.
    return std::min(itemStagger, All / std::max(1.0f, float(items.size())));
}

Routine CargoLoad::Load(int cargo, bool overload) {
    Freeze(true);
    ground.reset();
    if (!PrepareItems(cargo, overload)) {
        // Without this the vehicle would stay held after a failed start.
        Freeze(false);
        co_return;
    }
    ShowCover(false);
    animDone = 0;
    animTotal = int(items.size());
    if (layout.heap) {
        co_await GrowHeap();
    } else {
        constexpr float PopTime = 0.22f;
        // At least 2, since a remainder of 1 never comes up with a group of 1. 96 pieces make
        // groups of 4, so 24 short pauses.
        const int group = std::max(2, animTotal / 24);
        for (int i = 0; i < animTotal; ++i) {
            // Stacked in mirrored layers: what goes lowest on the bed flies first, and so has to
            // lie on top here.
            items[i]->SetLocalPosition(PileSlot(layout.Mirror(i)));
            items[i]->SetLocalRotation(layout.slots[i].turn);
            items[i]->SetLocalScale(float3(0));
            Start(Pop(items[i], PopTime));
            if (i % group == 1) co_await Seconds(0.03f);
        }
        // Longer than PopTime, so the last piece has its full size before the flights begin.
        co_await Seconds(0.35f);
        // The starts follow a timetable and not one wait after another: when StepDelay is shorter
        // than a frame, pieces start in the same frame until next lies ahead again.
        double next = Clock::Time();
        for (int i = 0; i < animTotal; ++i) {
            Start(Fly(items[i], PileSlot(layout.Mirror(i)), layout.slots[i].place,
                layout.slots[i].turn, true));
            next += StepDelay();
            if (next > Clock::Time()) co_await Seconds(next - Clock::Time());
        }
        co_await Until([this] { return animDone >= animTotal; });
    }
    Bundle();
    ShowCover(true);
    AddMass();
    co_await Seconds(0.2f);
    Freeze(false);
}

Routine CargoLoad::Unload() {
    if (!cargoRoot || items.empty()) co_return;
    Freeze(true);
    ground.reset();
    // The pieces were switched off when bundled, and have to show again before they fly.
    Unbundle();
    ShowCover(false);
    animDone = 0;
    animTotal = int(items.size());
    if (layout.heap) {
        co_await PourOut();
    } else {
        double next = Clock::Time();
        // From the last slot down, so the top layer leaves first and lands lowest on the ground.
        for (int i = animTotal - 1; i >= 0; --i) {
            Start(Fly(items[i], items[i]->LocalPosition(), PileSlot(layout.Mirror(i)),
                layout.slots[i].turn, false));
            next += StepDelay();
            if (next > Clock::Time()) co_await Seconds(next - Clock::Time());
        }
        co_await Until([this] { return animDone >= animTotal; });
    }
    RemoveMass();
    Bundle();
    // Comes after Bundle, which needs the pieces, and before ShowCover, which without cargoRoot
    // gives the canvas its built shape back.
    LeaveBehind();
    ShowCover(true);
    co_await Seconds(0.3f);
    Freeze(false);
}

// What was unloaded stays in the world, and is nobody's any more.
void CargoLoad::LeaveBehind() {
    // A bundle already shows the pieces, so they can go. A heap or single piece has no bundle and
    // must stay.
    if (bundle) {
        for (const Ref<Object>& item : items)
            item->Destroy();
    }
    cargoRoot->SetParent(nullptr);
    // Letting go of the references keeps the next PrepareItems from destroying what lies there.
    cargoRoot = bundle = nullptr;
    items.clear();
}

Routine CargoLoad::Pop(Ref<Object> item, float seconds) {
    constexpr float Over = 1.12f, Highest = 0.7f;  // it grows a little too large at first
    for (float time = 0; time < seconds && item; time += Clock::FrameTime()) {
        const float share = time / seconds;
        const float size = share < Highest ? Over * share / Highest
                                           : Blend(Over, 1.0f, (share - Highest) / (1 - Highest));
        item->SetLocalScale(layout.scale * size);
        co_await NextFrame();
    }
    if (item) item->SetLocalScale(layout.scale);
}

Routine CargoLoad::Fly(Ref<Object> item, float3 from, float3 to, quat turn, bool sound) {
    constexpr float SquashTime = 0.15f, Squash = 0.12f;
    // A goal 1 metre higher raises the arc from 1.1 to 1.5; a lower one leaves it.
    const float arc = 1.1f + 0.4f * std::max(0.0f, to.y - from.y), spin = Random::Float(-20, 20);
    const quat before = item ? item->LocalRotation() : turn;
    for (float time = 0; time < itemFlightTime && item; time += Clock::FrameTime()) {
        // The value of high goes from 0 to 1 and back, so the arc and the tilt are gone at both
        // ends.
        const float share = time / itemFlightTime, moved = SmoothStep(share),
                    high = std::sin(share * std::numbers::pi_v<float>);
        item->SetLocalPosition(Blend(from, to, moved) + float3(0, high * arc, 0));
        item->SetLocalRotation(glm::slerp(before, turn, moved) * Euler(12 * high, spin * high));
        co_await NextFrame();
    }
    if (item) {
        item->SetLocalPosition(to);
        item->SetLocalRotation(turn);
        if (sound && animDone % 2 == 0) SoundManager::playControlClick();
    }
    for (float time = 0; time < SquashTime && item; time += Clock::FrameTime()) {
        // At the middle of the squash the piece is 0.88 high and 1.12 wide.
        const float high = 1 - Squash * std::sin(time / SquashTime * std::numbers::pi_v<float>);
        item->SetLocalScale(layout.scale * float3(2 - high, high, 2 - high));
        co_await NextFrame();
    }
    if (item) item->SetLocalScale(layout.scale);
    // Counted even if the piece has vanished, or Load and Unload would wait for ever.
    ++animDone;
}

Routine CargoLoad::GrowHeap() {
    constexpr float GrowTime = 1.8f, Flattest = 0.02f;
    SetOnBed(0);
    for (float time = 0; time < GrowTime; time += Clock::FrameTime()) {
        const float share = SmoothStep(time / GrowTime), wide = 0.6f + 0.4f * share;
        items[0]->SetLocalScale(layout.scale * float3(wide, std::max(Flattest, share), wide));
        animDone = HalfEven<int>(share * animTotal);
        co_await NextFrame();
    }
    SetOnBed(0);
    animDone = animTotal;
}

// The heap on the bed sinks while a wider, lower one grows beside the vehicle. From a bed that tips
// it slides out at the back.
Routine CargoLoad::PourOut() {
    constexpr float PourTime = 1.6f, Flattest = 0.02f, Low = 0.8f;
    // A second object with the same mesh grows on the ground. It takes over as items[0] at the end
    // and, as a child of cargoRoot, stays in the world with it.
    Object& below = cargoRoot->Add("Heap");
    if (const auto* shown = items[0]->Below<MeshRenderer>())
        below.Add<MeshRenderer>(
            shown->GetMesh(), std::vector(shown->Materials().begin(), shown->Materials().end()));
    below.SetLocalRotation(layout.slots[0].turn);
    below.SetLocalPosition(PileSlot(0));
    below.SetLocalScale(float3(0));
    const Ref<TippingBed> tips = Owner().Get<TippingBed>();
    if (tips) {
        items[0]->SetParent(&tips->Tub());
        co_await tips->Raise();
    }
    // Read only after the change of parent, since with a tipper the place is relative to the tub
    // by then.
    const float3 onBed = items[0]->LocalPosition();
    const float deep = tips ? TippedDeep : 1, slides = tips ? 0.45f * bed.size.z : 0;
    for (float time = 0; time < PourTime; time += Clock::FrameTime()) {
        const float share = SmoothStep(time / PourTime), wide = 0.5f + 0.7f * share;
        items[0]->SetLocalScale(layout.scale * float3(1, std::max(Flattest, 1 - share), 1));
        items[0]->SetLocalPosition(onBed - float3(0, 0, slides * share));
        below.SetLocalScale(
            layout.scale * float3(wide, std::max(Flattest, share) * Low, wide * deep));
        animDone = HalfEven<int>(share * animTotal);
        co_await NextFrame();
    }
    items[0]->Destroy();
    items[0] = below;
    // Not waited for: the unloading goes on while the bed comes down.
    if (tips) tips->Start(tips->Lower());
    animDone = animTotal;
}

// ---- Drawn as one ----

namespace {

// From afar a piece is a block of its colour.
MeshData Block(const MeshData& piece) {
    float3 colour(0);
    for (uint32_t each : piece.colours)
        colour += float3(each & 255, each >> 8 & 255, each >> 16 & 255) /
                  float(piece.colours.size());
    MeshData block = UnitBox()->Data();
    const Bounds box = BoundsOf(piece);
    for (float3& place : block.positions)
        place = box.Centre() + place * box.Size();
    block.colours.assign(block.positions.size(),
        uint32_t(colour.x) | uint32_t(colour.y) << 8 | uint32_t(colour.z) << 16 | 0xFFu << 24);
    block.surfaces.assign(block.positions.size(), piece.surfaces.front());
    return block;
}

}  // namespace

// All pieces but those that others hide, as one shape for near by and a plain one for afar.
void CargoLoad::Bundle() {
    // The pieces must be at rest, as their places are baked into the mesh. Shape and material come
    // from the first piece and serve for all.
    constexpr float Near = 0.25f, Least = 0.005f;  // shares of the picture's height
    if (items.size() < 2) return;
    bundle = cargoRoot->Add("Bundle");
    const auto* piece = items.front()->Below<MeshRenderer>();
    const MeshData &shape = piece->GetMesh()->Data(), block = Block(shape);
    MeshData near, far;
    for (int i = 0; i < int(items.size()); ++i) {
        const mat4 at = glm::inverse(cargoRoot->World()) * items[i]->World();
        if (layout.Seen(i)) near.Append(shape, at);
        // The last perLayer items make up the bed's top layer; the shape for afar consists of
        // their blocks alone.
        if (i >= int(items.size()) - layout.perLayer) far.Append(block, at);
        // Switched off and not destroyed, so that Unbundle can bring them back.
        items[i]->SetActive(false);
    }
    const auto show = [&](MeshData mesh) {
        Object& object = bundle->Add("Load");
        return Ref<MeshRenderer>(
            object.Add<MeshRenderer>(MakeOwnMesh(object, std::move(mesh)), piece->Materials()[0]));
    };
    bundle->Add<DetailLevels>().levels = {
        {Near, {show(std::move(near))}}, {Least, {show(std::move(far))}}};
}

void CargoLoad::Unbundle() {
    if (!bundle) return;
    for (const Ref<Object>& item : items)
        item->SetActive(true);
    bundle->Destroy();
}

// ---- What the vehicle feels ----

void CargoLoad::Freeze(bool on) {
    // A second Freeze(true) must not get through: it would store the zeros set by HoldStill as
    // what to restore.
    if (on == frozen) return;
    frozen = on;
    if (on) {
        held.clear();
        for (RigidBody* body : BodiesOf(Owner()))
            held.push_back({body, body->moves, body->turns});
        return HoldStill();
    }
    for (const auto& [body, moves, turns] : held) {
        if (!body) continue;
        body->moves = moves;
        body->turns = turns;
    }
}

void CargoLoad::HoldStill() {
    for (const Held& each : held) {
        if (!each.body || each.body->kinematic) continue;
        each.body->SetVelocity(float3(0));
        each.body->SetTurnVelocity(float3(0));
        each.body->moves = each.body->turns = float3(0);
    }
}

void CargoLoad::OnFrame(float) {
    // Repeated each frame, so speed the bodies gain in between does not last.
    if (frozen) HoldStill();
}

void CargoLoad::AddMass() {
    const auto bodies = BodiesOf(Owner());
    if (bodies.empty() || addedMass > 0) return;
    addedMass = kilograms;
    // The last body is the trailer's if there is one, since BodiesOf lists the vehicle first.
    bodies.back()->mass += addedMass;
}

void CargoLoad::RemoveMass() {
    const auto bodies = BodiesOf(Owner());
    if (bodies.empty() || addedMass <= 0) return;
    // Takes off addedMass and not kilograms, which PrepareItems may have overwritten; the body
    // keeps at least 1.
    bodies.back()->mass = std::max(1.0f, bodies.back()->mass - addedMass);
    addedMass = 0;
}
