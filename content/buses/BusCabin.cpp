/*
 * Fits out the inside of a bus: lining, floors, stairs, chairs or beds, ceiling and the driver's
 * place. The constructor of BusCabin fills a Shape for each group, so that ShapeBus can name them
 * or leave the seats out. Around the steering wheel, SteerPlace is the common reference: the
 * simple dashboard and the seats beside it are measured from it, and BusCockpit models a finer
 * dashboard with the wheel at its origin. ChairsOn and BedsOn serve both the furniture and the
 * places in SeatsIn, which keeps people and seats together.
 */
#include "content/buses/BusCabin.h"

#include "content/bodies/Cockpit.h"
#include "content/bodies/Instruments.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shade.h"
#include "engine/physics/Chassis.h"

namespace {

constexpr float DriverX = 0.62f;
constexpr float WellX = -0.45f;  // the steps at the door lie left of it

constexpr Look Lining{.colour = 0x9D8A70, .roughness = 0.8f, .glow = 0.45f};
constexpr Look Floor{.colour = 0x5B4A3A, .roughness = 0.7f, .glow = 0.42f};
constexpr Look DarkFloor{.colour = 0x2A2C30, .roughness = 0.8f, .glow = 0.2f};
constexpr Look Treads{.colour = 0x3A3D42, .roughness = 0.7f, .glow = 0.3f};
constexpr Look Plastic{.colour = 0x24272B, .roughness = 0.7f};

// The driver sits lower than the passengers.
float CockpitFloor(const BusShape& bus) {
    // At most 1.05: an entrance at 1.3 still gives 1.05, one at 0.9 gives 0.9.
    return std::min(1.05f, bus.entrance);
}

void AddChair(Shape& shape, float3 at, uint32_t cloth) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = {.colour = cloth, .roughness = 0.85f, .glow = 0.65f};
    shape.Box({0, 0.42f, 0}, {0.43f, 0.14f, 0.46f}, 0.05f);
    // This turn works inside the move above, so the backrest leans back by 12.6 degrees around the
    // rear of its own cushion. The headrest below leans with it.
    const auto leaning = shape.Move(Shifted({0, 0.45f, -0.22f}) * Turned(-12.6f, {1, 0, 0}));
    shape.Box({0, 0.36f, 0}, {0.43f, 0.72f, 0.12f}, 0.05f);
    shape.look = {.colour = 0xE9DCC2, .roughness = 0.9f, .glow = 0.42f};
    shape.Box({0, 0.63f, 0.02f}, {0.30f, 0.20f, 0.12f}, 0.04f);
}

// Four to a row, as places on the floor.
std::vector<float3> ChairsOn(const Deck& deck) {
    std::vector<float3> places;
    // The first row stands 0.45 behind the front of the deck, and the last one stays more than 0.3
    // before its back. A deck of 0.75 or less gets no chairs.
    for (float z = deck.front - 0.45f; z > deck.back + 0.3f; z -= SeatsApart) {
        for (float x : {-0.90f, -0.44f, 0.44f, 0.90f})
            places.push_back({x, deck.floor, z});
    }
    return places;
}

void AddChairs(Shape& shape, const Deck& deck) {
    constexpr uint32_t Cloth[] = {0x8C2F2A, 0x93352F};
    int seat = 0;
    for (float3 place : ChairsOn(deck))
        AddChair(shape, place, Cloth[seat++ / 4 % 2]);
}

constexpr float BedLength = 1.9f;

// Two beds above each other on both sides of the aisle.
std::vector<float3> BedsOn(const Deck& deck) {
    constexpr float Storey = 0.98f, Apart = BedLength + 0.05f;
    std::vector<float3> places;
    // z is the middle of a bed, so a bed has to fit with its full length. A deck from 5 to 0 gets
    // them at 4.05 and 2.10; the next, at 0.15, would stick out at the back.
    for (float z = deck.front - BedLength / 2; z > deck.back + BedLength / 2; z -= Apart) {
        for (int side : BothSides) {
            for (float floor : {deck.floor, deck.floor + Storey})
                places.push_back({side * 0.80f, floor, z});
        }
    }
    return places;
}

void AddBeds(Shape& shape, const Deck& deck) {
    constexpr float Wide = 0.74f;
    for (float3 place : BedsOn(deck)) {
        const auto moved = shape.Move(Shifted(place));
        shape.look = {.colour = 0xD9C7A4, .roughness = 0.6f, .glow = 0.5f};
        shape.Box({0, 0.24f, 0}, {Wide, 0.42f, BedLength}, 0.03f);
        shape.Box({0, 0.62f, -BedLength / 2}, {Wide, 0.76f, 0.04f}, 0.01f);
        shape.look = {.colour = 0x2F5F86, .roughness = 0.9f, .glow = 0.7f};
        shape.Box({0, 0.52f, 0}, {Wide - 0.04f, 0.14f, BedLength - 0.1f}, 0.06f);
        shape.look = {.colour = 0xF1EADB, .roughness = 0.9f, .glow = 0.6f};
        shape.Box({0, 0.63f, -0.72f}, {Wide - 0.14f, 0.12f, 0.28f}, 0.05f);
    }
}

// A floor from side to side; with `under` it is seen from below.
void AddFloor(Shape& shape, float left, float right, float front, float back, float height,
    bool under = false) {
    const float3 a{left, height, front}, b{right, height, front}, c{right, height, back},
        d{left, height, back};
    if (under)
        shape.Quad(d, c, b, a);
    else
        shape.Quad(a, b, c, d);
}

// The driver's floor, the steps behind the door, and those up to the seats.
void AddEntrance(Shape& shape, const BusShape& bus, float half) {
    const Deck& deck = bus.decks.front();
    const float low = CockpitFloor(bus), nose = bus.outline.nose(low) - 0.3f;
    shape.look = DarkFloor;
    // The right part runs up to the nose, while the left one starts at the back of the door. What
    // stays open between them is the well for the steps.
    AddFloor(shape, WellX, half, nose, deck.front, low);
    AddFloor(shape, -half, WellX, bus.doorBack, deck.front, low);

    shape.look = Treads;
    // StairsTop works out this front edge in the same way; keep the two alike, or people will
    // stand beside the steps.
    const float ahead = bus.outline.nose(DoorSill) - bus.outline.noseDepth;
    const float length = ahead - bus.doorBack, width = (half + WellX) / 2;
    const float under = DoorSill - 0.04f;
    // Two walls close the well, one behind it and one towards the driver. They start 4 cm below
    // the sill, as deep as the steps reach.
    shape.Quad({-half, under, bus.doorBack}, {WellX, under, bus.doorBack},
        {WellX, low, bus.doorBack}, {-half, low, bus.doorBack});
    shape.Quad({WellX, under, bus.doorBack}, {WellX, under, nose}, {WellX, low, nose},
        {WellX, low, bus.doorBack});
    for (int i = 0; i < 2; i++) {
        // Two steps make three equal rises, the last one up to the floor: from a sill at 0.45 to a
        // floor at 1.05 they lie at 0.65 and 0.85.
        const float top = std::lerp(DoorSill, low, (i + 1) / 3.0f), height = top - DoorSill + 0.04f;
        shape.Box({-half + width * (i + 0.5f) + 0.02f, top - height / 2, bus.doorBack + length / 2},
            {width, height, length}, 0.015f);
    }

    // A deck about level with the driver's floor needs no stairs.
    if (deck.floor < low + 0.1f) return;
    shape.look = Floor;
    shape.Quad({-half, low, deck.front}, {half, low, deck.front}, {half, deck.floor, deck.front},
        {-half, deck.floor, deck.front});
    // No rise is higher than 0.28. For 0.7 in all, three rises are needed and so two boxes, 0.23
    // and 0.47 high; the deck is the third. The lower box reaches 0.48 forward and the upper one
    // 0.24, which leaves a tread of 0.24 on each.
    const int steps = static_cast<int>(std::ceil((deck.floor - low) / 0.28f)) - 1;
    for (int i = 0; i < steps; i++) {
        const float height = (deck.floor - low) * (i + 1) / (steps + 1),
                    reach = (steps - i) * 0.24f;
        shape.Box(
            {-0.1f, low + height / 2, deck.front + reach / 2}, {0.56f, height, reach}, 0.015f);
    }
}

}  // namespace

MeshData BusCockpit() {
    constexpr float Half = 1.0f, Back = 0.68f;
    const Cockpit cockpit{.top = -0.18f,
        .pad = 0.44f,
        .face = CockpitDials.z,
        .half = Half,
        .screen = [](float u) { return float3(Half * (2 * u - 1) - DriverX, 0, Back); },
        .wall = [](float, float) { return Half; }};
    const Cockpit::Looks looks{
        {0xA38D73, 0.85f, 0, 0.035f}, {0xD8C4A0, 0.85f, 0, 0.035f}, {0xA8683A, 0.4f, 0, 0.03f}};
    Shape shape("Bus cockpit");
    {
        // The dashboard is laid out from the middle of the bus, but the origin is the steering
        // wheel. The move ends with this block, since the dials and the column below are measured
        // from the wheel.
        const auto middle = shape.Move(Shifted({-DriverX, 0, 0}));
        cockpit.Draw(shape, looks);
        for (const float x : {-0.86f, 0.28f, 0.88f})
            AddVent(shape, cockpit.At(x, 0.045f), {0.13f, 0.065f});
        AddRadio(shape, cockpit.At(0.08f, 0.05f));
    }
    AddInstruments(shape, CockpitDials, VehicleFigures().mostRpm, looks.pad, 0.25f);
    shape.look = Plastic;
    shape.Pipe({{0, -0.01f, 0.01f}, {0, -0.28f, 0.26f}}, 0.035f, 8);
    Shade shade;
    shade.Add(shape.mesh);
    shade.BakeOnce("bus_cockpit", {&shape.mesh, 1}, {.reach = 1.2f, .rays = 24, .least = 0.25f});
    return std::move(shape.mesh);
}

MeshData BusFrames(const BusShape& bus) {
    const BusPanels panels(bus);
    Shape shape(std::string(bus.id) + " Frames");
    panels.AddPosts(shape);
    panels.AddFrames(shape);
    return std::move(shape.mesh);
}

float3 StairsTop(const BusShape& bus) {
    const float front = bus.outline.nose(DoorSill) - bus.outline.noseDepth;
    // Halfway along the steps, and 0.15 past the edge of the well, so on the driver's floor rather
    // than above the steps.
    return {WellX + 0.15f, CockpitFloor(bus), (bus.doorBack + front) / 2};
}

float3 SteerPlace(const BusShape& bus) {
    return {DriverX, CockpitFloor(bus) + 0.84f, bus.outline.nose(1.5f) - 1.03f};
}

CorvaCabinSet SeatsIn(const BusShape& bus) {
    // From the floor to a place on the furniture: the cushion of a chair ends at 0.49 and a
    // mattress at 0.59, so both lie a little above. They have to follow when AddChair or AddBeds
    // change.
    constexpr float3 OnChair{0, 0.565f, -0.02f}, OnBed{0, 0.70f, -0.02f};
    CorvaCabinSet set{.model = std::string(bus.id), .steerLocal = SteerPlace(bus)};
    for (const Deck& deck : bus.decks) {
        set.beds = deck.seats == Seats::Berths;
        for (float3 place : set.beds ? BedsOn(deck) : ChairsOn(deck))
            set.seats.push_back(place + (set.beds ? OnBed : OnChair));
    }
    return set;
}

BusCabin::BusCabin(const BusPanels& panels) {
    const BusShape& bus = panels.Bus();
    const float half = bus.outline.halfWidth(2.2f) - LiningInset;

    shell.look = Lining;
    panels.AddLining(shell);
    AddEntrance(shell, bus, half);
    for (const Deck& deck : bus.decks) {
        shell.look = Floor;
        AddFloor(shell, -half, half, deck.front, deck.back, deck.floor);
        shell.look = Lining;
        // Whoever sits below an upper deck sees its underside, 6 cm under the floor. The first
        // deck has nobody beneath it. Comparing addresses works because the loop goes by
        // reference.
        if (&deck != &bus.decks.front())
            AddFloor(shell, -half, half, deck.front, deck.back, deck.floor - 0.06f, true);
        if (deck.seats == Seats::Chairs)
            AddChairs(seats, deck);
        else
            AddBeds(seats, deck);
    }
    AddCeiling(bus);
    AddCockpit(SteerPlace(bus));
}

// With racks and a light strip on either side of the aisle.
void BusCabin::AddCeiling(const BusShape& bus) {
    const float high = bus.outline.eave - 0.02f, half = bus.outline.halfWidth(high) - LiningInset;
    const float front = bus.outline.nose(high) - bus.outline.noseDepth;
    const Deck& deck = bus.decks.back();
    // Whichever ends farther forward: with a deck back at -5.8 and a tail at -5.9 up here, the
    // ceiling stops at -5.55, well inside the sloping tail.
    const float back = std::max(deck.back, bus.outline.tail(high) + 0.35f);
    const float length = deck.front - back - 0.2f, middle = (deck.front + back) / 2;
    ceiling.look = {.colour = 0xE0C8A0, .roughness = 0.8f, .glow = 0.62f};
    AddFloor(ceiling, -half, half, front, back, high, true);
    for (int side : BothSides) {
        ceiling.look = {.colour = 0xD0B890, .roughness = 0.7f, .glow = 0.55f};
        ceiling.Box({side * (half - 0.2f), high - 0.16f, middle}, {0.36f, 0.16f, length}, 0.05f);
        lights.look = {.colour = 0xFFE2B0, .roughness = 0.5f, .glow = 0.85f};
        // The strip touches the rack on its aisle side: the rack ends at half - 0.38, just where
        // the strip begins.
        lights.Box({side * (half - 0.4f), high - 0.22f, middle}, {0.04f, 0.03f, length}, 0.01f);
    }
}

void BusCabin::AddCockpit(float3 steer) {
    dashboard.look = shell.look = Plastic;
    dashboard.Box({0, steer.y - 0.35f, steer.z + 0.41f}, {2.0f, 0.18f, 0.5f}, 0.07f);
    dashboard.Box({DriverX, steer.y - 0.22f, steer.z + 0.35f}, {0.62f, 0.28f, 0.34f}, 0.09f);
    dashboard.Pipe({steer, steer + float3(0, -0.28f, 0.26f)}, 0.035f, 6);
    // The wheel is 0.84 above the driver's floor, so this middle of the cushion lies 0.395 above
    // it. The seats of the crew are set from the same height.
    const float seat = steer.y - 0.445f;
    shell.Box({DriverX, seat, steer.z - 0.52f}, {0.5f, 0.14f, 0.5f}, 0.05f);
    shell.Box({DriverX, steer.y, steer.z - 0.77f}, {0.5f, 0.8f, 0.12f}, 0.05f);
    shell.Box({DriverX, steer.y + 0.48f, steer.z - 0.79f}, {0.28f, 0.2f, 0.12f}, 0.05f);
    crewSeats.look = Plastic;
    for (float x : {-0.62f, -0.08f}) {
        crewSeats.Box({x, seat + 0.03f, steer.z - 0.56f}, {0.42f, 0.08f, 0.4f}, 0.03f);
        crewSeats.Box({x, seat + 0.33f, steer.z - 0.80f}, {0.42f, 0.5f, 0.06f}, 0.03f);
    }
}
