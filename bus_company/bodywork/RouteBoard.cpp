/*
 * Chooses the words for a bus's route board and builds the board from two plates and a text. Show
 * runs per frame but looks at the schedule once a second; Write then creates the board when there
 * are words and removes it when there are none.
 */
#include "bus_company/bodywork/RouteBoard.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

namespace {

constexpr Colour Black{0.03f, 0.03f, 0.03f}, Yellow{1, 0.83f, 0.04f};

Ref<Material> Plate(const char* name, Colour colour) {
    Ref<Material> plate = Material::Shared("solid", name);
    if (plate) plate->Set("_BaseColor", colour);
    return plate;
}

}  // namespace

std::string RouteBoard::TextFor(const CorvaSim& sim, const BusState& bus) {
    if (bus.status == BusStatus::Charter) return Upper(TX::T("Tour charter"), Culture::Fixed);
    // A waiting schedule counts as soon as it names a route, even while the bus is still on its
    // old one.
    const bool changes = bus.pendSched && !bus.pendRoute.empty();
    const RouteDef* route = sim.D->Route(changes ? bus.pendRoute : bus.routeId);
    if (!route) return sim.S.companyName;
    const std::string from = route->from.empty() ? sim.HomeCity() : route->from;
    return Upper(from + " - " + route->to, Culture::Fixed);
}

void RouteBoard::Show(const BusState& bus) {
    // This comes before the wait below, so the board follows the near body at once.
    if (board) board->SetActive(!shownWith || shownWith->InUse());
    if (Clock::RealTime() < nextLook) return;
    nextLook = Clock::RealTime() + 1;
    Write(bus.hideBoard ? "" : TextFor(*CorvaSim::I, bus));
}

void RouteBoard::Write(const std::string& words) {
    if (words.empty()) {
        if (board) board->Destroy();
        // Without this the next words would go to a board that is gone, as Make runs only when
        // there is none.
        board = nullptr;
        return;
    }
    if (!board) Make();
    text->Set(words);
}

void RouteBoard::Make() {
    constexpr float Fine = 0.01f, Rim = 0.02f, Thick = 0.006f;
    constexpr int Largest = 110;
    board = Owner().Add("RouteBoardFront");
    board->SetLocalPosition(place.middle);
    board->SetLocalRotation(LookAlong(-place.outwards));
    const auto plate = [&](const char* name, float2 size, float back, Ref<Material> material) {
        MeshRenderer& each = board->Add(name).Add<MeshRenderer>(UnitBox(), material);
        each.SetShadows(false, true);
        // The board's z axis points into the bus. The frame lies 6 mm back, the yellow plate 3 mm
        // back and the text 6 mm in front, so they do not share a plane.
        each.Owner().SetLocalPosition({0, 0, back});
        each.Owner().SetLocalScale({size.x, size.y, Thick});
    };
    plate("Frame", place.size, Thick, Plate("Route board's frame", Black));
    // Smaller by 2 cm on each side, which leaves the black rim showing.
    plate("Yellow", place.size - 2 * Rim, Thick / 2, Plate("Route board", Yellow));

    Object& words = board->Add("Text");
    words.SetLocalPosition({0, 0, -Thick});
    words.SetLocalScale(float3(Fine));
    text = words.Add<WorldText>();
    text->SetFormat({.size = Largest,
        .bold = true,
        .align = Align::Centre,
        .bestFit = true,
        .smallest = 20,
        .largest = Largest});
    // The box is in the text's own units of a centimetre: a board 0.88 m wide leaves 0.8 m, which
    // is 80 units.
    text->SetBox((place.size - 4 * Rim) / Fine);
    text->SetColour(Black);
}
