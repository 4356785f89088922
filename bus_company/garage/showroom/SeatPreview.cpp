/*
 * Builds seats as meshes inside a bus that is still being planned, either on the bare chassis or
 * in its body. Both ways clear the former preview, find the room there is, and let Add place the
 * seats in it. The object, its meshes and the cloth belong to the SeatPreview, and Clear destroys
 * them.
 */
#include "bus_company/garage/showroom/SeatPreview.h"

#include "bus_company/bodywork/CorvaSeatKit.h"
#include "engine/base/Round.h"

#include <algorithm>

namespace {

Ref<Material> Cloth(const BuildPlan& plan) {
    return CorvaSeatKit::AtlasMaterial(
        plan.interior, CorvaKaroseri::OptOf(CorvaKaroseri::Colors(), plan.interior.color).color);
}

// Behind tinted glass they would hardly be seen without the cabin's lamps.
void Light(const Ref<Material>& cloth) {
    constexpr float Lamps = 2;
    // The cloth's own picture serves as the glow, so its pattern still shows.
    cloth->Set("_EmissionMap", cloth->GetTexture("_BaseMap"));
    cloth->Set("_EmissionColor", Colour{Lamps, Lamps, Lamps});
}

void Free(Ref<Material>& cloth) {
    if (!cloth) return;
    CorvaSeatKit::FreeAtlas(cloth);
    cloth->Destroy();
    cloth = nullptr;
}

// The packaged body has seats of its own. Takes them out; false if it cannot be had without them.
bool TakeSeatsOut(Object& bus, const std::string& model) {
    const Ref<Mesh> empty = Mesh::Named("Corva/Interior/" + model + "_Part_TanpaKursi");
    Object* cabin = bus.Below("Part");
    // Both are looked up before anything changes, so false means an untouched bus.
    if (!empty || !cabin) return false;
    cabin->Get<MeshRenderer>()->SetMesh(empty);
    return true;
}

}  // namespace

void SeatPreview::OnChassis(Object& chassis, const BuildPlan& plan) {
    Clear();
    const MeshRenderer* frame = chassis.Below<MeshRenderer>();
    if (!frame || !plan.Layout()) return;

    constexpr float AboveTheFrame = 1.12f, AboveTheTyres = 0.3f, CockpitLength = 2.05f,
                    TailLength = 0.25f;
    const Bounds& box = frame->GetMesh()->Box();
    const auto wheels = CorvaSeatKit::Wheels.find(plan.Chassis().id);
    float floor = box.low.y + AboveTheFrame;
    if (wheels != CorvaSeatKit::Wheels.end()) {
        // The floor must clear the tyres too: with box.low.y = 0 and tireTop = 1, it is the
        // greater of 1.12 and 1.3.
        floor = std::max(floor, wheels->second.tireTop + AboveTheTyres);
        CorvaSeatKit::CurrentArches = wheels->second.arches;
    }
    place = chassis.Add("Dealer_Kursi");
    cloth = Cloth(plan);
    Add(plan, {floor, box.high.z - CockpitLength, box.low.z + TailLength}, plan.PassengerSeats(),
        true, true);
    // The arches are shared state and belong to this chassis; left set, they would still be there
    // when the next seats are built.
    CorvaSeatKit::CurrentArches.reset();
}

void SeatPreview::InBody(Object& bus, const BuildPlan& plan) {
    Clear();
    const auto decks = CorvaSeatKit::BodyDecks.find(plan.Body());
    // TakeSeatsOut comes last, as it alone changes the bus: without decks or a layout the body
    // keeps its own seats.
    if (decks == CorvaSeatKit::BodyDecks.end() || !plan.Layout() || !TakeSeatsOut(bus, plan.Body()))
        return;

    place = bus.Add("Dealer_KursiBodi");
    cloth = Cloth(plan);
    Light(cloth);
    const int all = plan.PassengerSeats();
    int left = all;
    for (const CorvaSeatKit::BodyDeck& deck : decks->second) {
        const bool first = &deck == &decks->second.front(), last = &deck == &decks->second.back();
        // The last deck takes what is left, so rounding loses no seat: 50 seats with shares of
        // 0.25 and 0.75 give 12 (12.5 goes to the even number) and 38.
        const int seats = last ? left : HalfEven<int>(deck.share * float(all));
        Add(plan, {deck.floorY, deck.zFront, deck.zRear}, seats, first, false);
        left -= seats;
    }
}

void SeatPreview::Add(
    const BuildPlan& plan, const Room& room, int seats, bool cabins, bool withFloor) {
    int placed = 0;
    meshes.push_back(CorvaSeatKit::BuildLayout(plan.Layout(), seats, cabins && plan.toilet,
        cabins && plan.smoking, room.floor, room.front, room.back, placed, withFloor));
    place->Add("Dek_" + std::to_string(meshes.size()))
        .Add<MeshRenderer>(meshes.back(), cloth)
        .SetShadows(withFloor, true);
}

void SeatPreview::Recolour(const BuildPlan& plan) {
    if (!place) return;
    Ref<Material> before = cloth;
    cloth = Cloth(plan);
    for (MeshRenderer* seats : place->AllBelow<MeshRenderer>())
        seats->SetMaterial(0, cloth);
    // Freed only after the seats wear the new cloth.
    Free(before);
}

void SeatPreview::Clear() {
    // The object that uses the meshes and the cloth goes before them. Everything is emptied on the
    // way, so a second call finds nothing to destroy.
    if (place) place->Destroy();
    place = nullptr;
    for (const Ref<Mesh>& mesh : meshes)
        if (mesh) mesh->Destroy();
    meshes.clear();
    Free(cloth);
}
