#include "bus_company/depot/BusAttendants.h"

#include "engine/base/TX.h"
#include "engine/canvas/WorldText.h"
#include "engine/drawing/Camera.h"

namespace {

constexpr const char* Conductor = "Corva/Characters/Conductor";
constexpr const char* Mechanics[] = {
    "Corva/Characters/Mechanic", "Corva/Characters/Mechanic 2", "Corva/Characters/Mechanic 3"};

// Made when first needed; without such a figure nobody comes.
void Show(Ref<Object>& figure, const char* name, Object& bus, float3 place, float3 facing) {
    const bool first = !figure;
    if (first) figure = Place(name, {.parent = bus.Parent()});
    if (!figure || (figure->Active() && !first)) return;
    figure->SetPose(bus.ToWorld(place), LookAlong(bus.Rotation() * facing));
    figure->SetActive(true);
}

void Hide(const Ref<Object>& figure) {
    if (figure) figure->SetActive(false);
}

}  // namespace

void BusAttendants::Show(const Mover& bus) {
    ShowConductor(bus);
    ShowMechanic(bus);
}

void BusAttendants::ShowConductor(const Mover& bus) {
    if (!bus.doorOpen || bus.bus->conductorUid < 0) return Hide(conductor);
    const float3 beforeDoor{-2.1f, 0, bus.length / 2 + 0.55f};
    ::Show(conductor, Conductor, Owner(), beforeDoor, {-1, 0, 0.45f});
}

void BusAttendants::ShowMechanic(const Mover& bus) {
    if (!bus.InRepair() || bus.Driving()) {
        Hide(mechanic);
        return Hide(sign);
    }
    const char* name = Mechanics[bus.bus->uid % std::size(Mechanics)];
    ::Show(mechanic, name, Owner(), {0.6f, 0, 6.9f}, {0, 0, -1});
    if (!sign) sign = AddSign();
    sign->SetActive(true);
    sign->SetPosition(Owner().Position() + float3(0, 5.2f, 0));
}

Object& BusAttendants::AddSign() {
    constexpr float2 Size{2.4f, 0.62f};
    Object& object = Owner().Parent()->Add("Service");
    const Ref<Material> board = Material::Shared("letters", "ServiceBoard");
    board->Set("_BaseColor", Colour{0.6f, 0.33f, 0.06f, 0.92f});
    auto& quad = object.Add("Board").Add<MeshRenderer>(UnitQuad(), board);
    quad.SetShadows(false, false);
    quad.Owner().SetLocalScale({Size.x, Size.y, 1});
    quad.Owner().SetLocalPosition({0, 0, 0.02f});
    auto& words = object.Add("Words").Add<WorldText>();
    words.SetBox(Size);
    TextFormat format = words.Format();
    format.size = 4;
    format.bold = true;
    words.SetFormat(format);
    words.Set(TX::T("SERVICE"));
    return object;
}

// The sign turns to whoever looks at it.
void BusAttendants::OnLate(float) {
    const Camera* camera = sign && sign->Active() ? Camera::Main() : nullptr;
    if (camera) sign->SetRotation(LookAlong(sign->Position() - camera->Owner().Position()));
}

void BusAttendants::OnDisable() {
    for (const Ref<Object>& each : {conductor, mechanic, sign})
        Hide(each);
}

void BusAttendants::OnDestroy() {
    for (const Ref<Object>& each : {conductor, mechanic, sign}) {
        if (each) each->Destroy();
    }
}
