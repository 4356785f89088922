#include "content/trucks/TruckShape.h"

#include <algorithm>

namespace {

// A cab that stands over its engine: upright, with round corners and a leaning windscreen.
BodyOutline CabOver(float nose, float tail, float half, float sill, float belt, float eave) {
    const float lean = 0.26f * (eave - belt);
    return {.halfWidth = {{sill, half - 0.03f}, {belt - 0.4f, half}, {belt - 0.04f, half},
                {belt + 0.04f, half - 0.015f}, {eave, half - 0.07f}},
        .nose = {{sill, nose - 0.03f}, {sill + 0.25f, nose}, {belt - 0.1f, nose - 0.015f},
            {belt + 0.05f, nose - 0.05f}, {eave, nose - 0.05f - lean}},
        .tail = {{sill, tail}, {eave, tail + 0.03f}},
        .sill = sill,
        .eave = eave,
        .top = eave + 0.15f,
        .noseDepth = 0.34f,
        .noseFullness = 3.2f,
        .tailDepth = 0.10f,
        .tailFullness = 4,
        .roofFullness = 3,
        .roofNose = 0.30f,
        .roofTail = 0.08f};
}

// One wide windscreen, a window in each door, and one behind the seats.
std::vector<CabPane> Panes(float belt, float eave, float door, float rear = 0.3f) {
    const float high = eave - 0.06f;
    return {
        {.from = -0.86f, .to = 0.86f, .low = belt, .high = high, .corner = 0.09f, .opacity = 0.45f},
        {.from = 1.04f,
            .to = door,
            .low = {{1.04f, belt + 0.02f}, {1.3f, belt - 0.03f}},
            .high = high - 0.01f,
            .corner = 0.07f,
            .opacity = 0.55f},
        {.from = 3 - rear, .to = 3 + rear, .low = belt + 0.12f, .high = high - 0.05f}};
}

// Small engines pull best high up, large ones low down.
Curve Diesel(float most, float mostRpm) {
    return {{{0.23f * mostRpm, 0.55f * most}, {0.41f * mostRpm, 0.87f * most},
        {0.52f * mostRpm, most}, {0.68f * mostRpm, most}, {0.86f * mostRpm, 0.86f * most},
        {mostRpm, 0.70f * most}, {1.09f * mostRpm, 0}}};
}

const Semitrailer Trailer{.bed = {BedKind::DropSides, 6.25f, -6.25f, 1.25f, 1.32f, 0.62f},
    .axles = {0, {-2.1f, -3.35f, -4.6f}, 0.5f, 1.86f},
    .pin = {0, 1.15f, 5.1f},
    .fifthWheel = {0, 1.15f, -1.25f}};

std::vector<TruckShape> MakeShapes() {
    std::vector<TruckShape> all;

    // A van's face, and a small bed behind it.
    all.push_back({.id = "pickup",
        .livery = "truck_melati",
        .slogan = "SEDIKIT-SEDIKIT JADI BUKIT",
        .name = "SI KECIL",
        .number = "AB 8214 KN",
        .face = Face::Van,
        .cab = {.halfWidth = {{0.32f, 0.77f}, {0.7f, 0.81f}, {0.98f, 0.81f}, {1.04f, 0.795f},
                    {1.66f, 0.68f}},
            .nose = {{0.32f, 2.03f}, {0.5f, 2.10f}, {0.84f, 2.06f}, {0.95f, 1.97f}, {1.06f, 1.74f},
                {1.66f, 1.17f}},
            .tail = {{0.32f, 0.22f}, {1.66f, 0.27f}},
            .sill = 0.32f,
            .eave = 1.66f,
            .top = 1.80f,
            .noseDepth = 0.36f,
            .noseFullness = 3,
            .tailDepth = 0.08f,
            .tailFullness = 4,
            .roofFullness = 3,
            .roofNose = 0.22f,
            .roofTail = 0.05f},
        .panes = {{.from = -0.87f,
                      .to = 0.87f,
                      .low = 1.09f,
                      .high = 1.60f,
                      .corner = 0.07f,
                      .opacity = 0.45f},
            {.from = 1.05f,
                .to = 1.92f,
                .low = {{1.05f, 1.05f}, {1.4f, 1.02f}},
                .high = 1.58f,
                .opacity = 0.55f},
            {.from = 2.5f, .to = 3.5f, .low = 1.08f, .high = 1.56f}},
        .doorFront = 1.48f,
        .doorBack = 0.42f,
        .cabFloor = 0.55f,
        .eyes = {0.36f, 1.39f, 0.83f},
        .axles = {1.33f, {-1.17f}, 0.30f, 1.36f, false},
        .bed = {BedKind::Pickup, 0.16f, -2.12f, 0.80f, 0.74f, 0.38f},
        .mayCarry = 0.9f,
        .figures = {.name = "Pickup",
            .mass = 1'280,
            .size = {1.62f, 1.4f, 4.2f},
            .centreOfMass = {0, 0.62f, 0.25f},
            .leanHeight = 0.35f,
            .travel = 0.22f,
            .damping = 0.34f,
            .leafSpringsFor = 1'900,
            .lock = 34,
            .torque = Diesel(185, 4'200),
            .idle = 800,
            .mostRpm = 4'200,
            .gears = 5,
            .firstGear = 16.5f,
            .topGear = 3.6f,
            .mostPull = 5'600,
            .topSpeed = 33,
            .engineBrake = 45}});

    const auto light = [](float nose, float half) {
        return CabOver(nose, nose - 1.68f, half, 0.46f, 1.34f, 2.10f);
    };
    const VehicleFigures lightFigures{.name = "Light truck",
        .mass = 2'950,
        .size = {1.95f, 2, 5.9f},
        .centreOfMass = {0, 0.95f, 0.45f},
        .leanHeight = 0.5f,
        .travel = 0.24f,
        .damping = 0.32f,
        .leafSpringsFor = 3'900,
        .lock = 36,
        .torque = Diesel(330, 3'200),
        .idle = 650,
        .mostRpm = 3'200,
        .gears = 5,
        .firstGear = 28,
        .topGear = 4.4f,
        .mostPull = 10'500,
        .topSpeed = 29,
        .engineBrake = 110};

    all.push_back({.id = "box",
        .livery = "truck_samudra",
        .slogan = "",
        .name = "LINTAS SAMUDRA",
        .number = "L 9036 TD",
        .face = Face::Light,
        .cab = light(2.95f, 0.93f),
        .panes = Panes(1.34f, 2.10f, 1.88f),
        .doorFront = 2.57f,
        .doorBack = 1.48f,
        .cabFloor = 0.92f,
        .eyes = {0.42f, 1.75f, 1.86f},
        .axles = {2.28f, {-1.08f}, 0.39f, 1.50f},
        .bed = {BedKind::Box, 1.16f, -2.95f, 0.99f, 0.93f, 1.98f},
        .mayCarry = 2.2f,
        .figures = lightFigures});

    VehicleFigures stake = lightFigures;
    stake.name = "Stake truck";
    stake.mass = 3'250;
    stake.leafSpringsFor = 4'600;
    stake.torque = Diesel(375, 3'000);
    stake.mostRpm = 3'000;
    stake.firstGear = 31;
    stake.topSpeed = 27;
    all.push_back({.id = "stake",
        .livery = "truck_pantura",
        .slogan = "DOA IBU DI SETIAP TIKUNGAN",
        .name = "RESTU BUNDA",
        .number = "G 1947 RS",
        .face = Face::Light,
        .cab = light(3.12f, 0.96f),
        .panes = Panes(1.34f, 2.10f, 1.88f),
        .doorFront = 2.74f,
        .doorBack = 1.65f,
        .cabFloor = 0.92f,
        .eyes = {0.42f, 1.75f, 2.03f},
        .axles = {2.45f, {-1.20f}, 0.40f, 1.56f},
        .bed = {BedKind::Stakes, 1.32f, -3.05f, 1.04f, 1.02f, 1.22f},
        .mayCarry = 4.5f,
        .figures = stake});

    const auto medium = [](float nose) {
        return CabOver(nose, nose - 1.85f, 1.17f, 0.50f, 1.66f, 2.58f);
    };
    const VehicleFigures mediumFigures{.name = "Medium truck",
        .mass = 5'400,
        .size = {2.4f, 2.2f, 9},
        .centreOfMass = {0, 1.0f, 0.75f},
        .leanHeight = 0.6f,
        .travel = 0.26f,
        .damping = 0.3f,
        .leafSpringsFor = 7'500,
        .lock = 40,
        .torque = Diesel(700, 2'700),
        .idle = 600,
        .mostRpm = 2'700,
        .gears = 6,
        .firstGear = 33,
        .topGear = 3.9f,
        .mostPull = 19'000,
        .topSpeed = 27,
        .engineBrake = 420};
    all.push_back({.id = "flatbed",
        .livery = "truck_melati",
        .slogan = "PELAN ASAL SAMPAI",
        .name = "SUMBER MELATI",
        .number = "B 9581 UK",
        .face = Face::Medium,
        .cab = medium(4.45f),
        .panes = Panes(1.66f, 2.58f, 1.88f),
        .doorFront = 4.07f,
        .doorBack = 2.76f,
        .cabFloor = 1.22f,
        .eyes = {0.58f, 2.16f, 3.22f},
        .axles = {3.45f, {-1.95f}, 0.48f, 1.84f},
        .bed = {BedKind::DropSides, 2.38f, -4.45f, 1.20f, 1.14f, 0.44f},
        .mayCarry = 8,
        .figures = mediumFigures});

    const auto heavy = [](float nose) {
        return CabOver(nose, nose - 2.0f, 1.22f, 0.48f, 1.84f, 2.86f);
    };
    all.push_back({.id = "walls",
        .livery = "truck_pantura",
        .slogan = "RINDU INI BERAT, MUATAN LEBIH BERAT",
        .name = "RAJA PANTURA",
        .number = "K 8763 EV",
        .face = Face::Heavy,
        .cab = heavy(5.15f),
        .panes = Panes(1.84f, 2.86f, 1.86f),
        .doorFront = 4.77f,
        .doorBack = 3.38f,
        .cabFloor = 1.36f,
        .eyes = {0.62f, 2.38f, 3.86f},
        .axles = {3.85f, {-1.75f, -3.05f}, 0.5f, 1.86f},
        .bed = {BedKind::Walls, 2.95f, -5.15f, 1.24f, 1.26f, 1.50f},
        .mayCarry = 15,
        .figures = {.name = "Heavy truck",
            .mass = 8'700,
            .size = {2.48f, 2.6f, 10.4f},
            .centreOfMass = {0, 1.15f, 0.25f},
            .leanHeight = 0.7f,
            .travel = 0.26f,
            .damping = 0.3f,
            .leafSpringsFor = 11'500,
            .lock = 41,
            .torque = Diesel(1'000, 2'500),
            .idle = 550,
            .mostRpm = 2'500,
            .gears = 9,
            .firstGear = 42,
            .topGear = 4.1f,
            .mostPull = 31'000,
            .topSpeed = 25,
            .engineBrake = 800}});

    VehicleFigures tipper = mediumFigures;
    tipper.name = "Tipper";
    tipper.mass = 6'300;
    tipper.size = {2.4f, 2.3f, 7};
    tipper.centreOfMass = {0, 1.1f, 0.6f};
    tipper.travel = 0.2f;
    tipper.leafSpringsFor = 9'000;
    tipper.lock = 39;
    tipper.firstGear = 44;
    tipper.topGear = 5.4f;
    tipper.topSpeed = 23;
    all.push_back({.id = "tipper",
        .livery = "truck_baja",
        .slogan = "KERJA KERAS BAGAI BATU",
        .name = "BATU KALI",
        .number = "H 1320 GW",
        .face = Face::Medium,
        .cab = medium(3.45f),
        .panes = Panes(1.66f, 2.58f, 1.88f),
        .doorFront = 3.07f,
        .doorBack = 1.76f,
        .cabFloor = 1.22f,
        .eyes = {0.58f, 2.16f, 2.22f},
        .axles = {2.45f, {-1.45f}, 0.5f, 1.84f},
        .bed = {BedKind::Tipper, 1.35f, -3.2f, 1.18f, 1.30f, 0.92f},
        .mayCarry = 10,
        .figures = tipper});

    BodyOutline sleeper = heavy(2.95f);  // a bed lies under its high roof
    sleeper.top += 0.42f;
    sleeper.roofNose = 0.55f;
    sleeper.roofFullness = 2.6f;
    all.push_back({.id = "tractor",
        .livery = "truck_senja",
        .slogan = "JAUH DI MATA, DEKAT DI JALAN",
        .name = "SENJA TRANS",
        .number = "B 9904 PEH",
        .face = Face::Heavy,
        .cab = sleeper,
        .panes = Panes(1.84f, 2.86f, 1.72f),
        .doorFront = 2.57f,
        .doorBack = 1.30f,
        .cabFloor = 1.36f,
        .eyes = {0.62f, 2.38f, 1.66f},
        .axles = {1.75f, {-1.65f}, 0.5f, 1.86f},
        .bed = {},
        .trailer = &Trailer,
        .mayCarry = 25,
        .figures = {.name = "Tractor",
            .mass = 7'200,
            .size = {2.48f, 2.6f, 5.7f},
            .centreOfMass = {0, 1.0f, 0.65f},
            .lock = 38,
            .torque = Diesel(1'750, 2'200),
            .gears = 12,
            .firstGear = 36,
            .topGear = 3.2f,
            .mostPull = 42'000,
            .topSpeed = 25,
            .engineBrake = 2'200}});

    constexpr std::pair<std::string_view, TruckVoice> Voices[] = {
        {"pickup", {&EngineVoice::Van, 1, false, "Corva/Audio/ShortHorn"}},
        {"box", {&EngineVoice::Light, 1.08f, true, "Corva/Audio/Horn3"}},
        {"stake", {&EngineVoice::Light, 0.94f, true, "Corva/Audio/Horn3"}},
        {"flatbed", {&EngineVoice::Heavy, 1.15f, true, "Corva/Audio/Horn2"}},
        {"walls", {&EngineVoice::Heavy, 1}},
        {"tipper", {&EngineVoice::Heavy, 1.07f, true, "Corva/Audio/Horn2"}},
        {"tractor", {&EngineVoice::Heavy, 0.86f}},
    };
    for (TruckShape& truck : all) {
        truck.voice = std::ranges::find(
            Voices, truck.id, &std::pair<std::string_view, TruckVoice>::first)
                          ->second;
        VehicleFigures& figures = truck.figures;
        figures.wheelRadius = truck.axles.radius;
        figures.wheelsApart = truck.axles.apart;
        figures.axles = {{.place = truck.axles.front, .steered = true}};
        for (float place : truck.axles.rear)
            figures.axles.push_back({.place = place, .driven = place == truck.axles.rear.front()});
    }
    return all;
}

}  // namespace

float TruckShape::Front() const {
    return cab.nose(cab.sill + 0.25f);
}

float TruckShape::Back() const {
    return trailer ? axles.rear.back() - axles.radius - 0.2f : bed.back;
}

TruckShape::CarrierParts TruckShape::Carrier() const {
    return trailer ? CarrierParts{trailer->bed, trailer->axles} : CarrierParts{bed, axles};
}

CargoRoom TruckShape::Room() const {
    const Bed &own = Carrier().bed, &smallest = TruckShapes().front().bed;
    const auto floor = [](const Bed& bed) { return bed.Length() * bed.halfWidth; };
    return {floor(own) / floor(smallest), own.walls / smallest.walls, 1'000 * mayCarry};
}

float3 TruckShape::OnRoof(float x, float behind) const {
    const float aside = std::abs(x) / cab.halfWidth(cab.eave), full = cab.roofFullness;
    const float round = std::pow(1 - std::pow(aside, full), 1 / full);
    return {x, std::lerp(cab.eave, cab.top, round), cab.nose(cab.eave) - cab.roofNose - behind};
}

const std::vector<TruckShape>& TruckShapes() {
    static const std::vector<TruckShape> shapes = MakeShapes();
    return shapes;
}

const TruckShape* TruckShapeOf(std::string_view id) {
    const auto found = std::ranges::find(TruckShapes(), id, &TruckShape::id);
    return found == TruckShapes().end() ? nullptr : &*found;
}

const VehicleFigures& TrailerFigures() {
    static const VehicleFigures figures{.name = "Semitrailer",
        .mass = 6'800,
        .size = {2.5f, 1.6f, 12.5f},
        .centreOfMass = {0, 1.15f, -0.4f},
        .axles = {{Trailer.axles.rear[0]}, {Trailer.axles.rear[1]}, {Trailer.axles.rear[2]}},
        .wheelsApart = Trailer.axles.apart,
        .leanHeight = 0.7f};
    return figures;
}
