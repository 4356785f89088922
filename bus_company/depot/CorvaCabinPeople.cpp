/*
 * Seats figures in the cabin of one bus, the nearest that the camera has before it. OnLate asks
 * Nearest for a cabin twice a second, or at once when the crew shown has to leave, and calls Show
 * when the answer differs from `shown`. Show first has Hide take the figures back under this
 * component, then seats crew and passengers in the new bus, so that they ride along with it. The
 * methods between them read the bus from `shown`, so Show sets it before anyone sits down, and
 * Hide clears it last.
 */
#include "bus_company/depot/CorvaCabinPeople.h"

#include "bus_company/bodywork/CabinSeat.h"
#include "bus_company/bodywork/CorvaCabinSet.h"
#include "bus_company/bodywork/CorvaSeatDriver.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Round.h"
#include "engine/drawing/Camera.h"
#include "people/SitVariety.h"

#include <algorithm>

namespace {

constexpr float Farthest = 32, Closest = 0.5f;  // metres from the camera
constexpr double SecondsBetweenLooks = 0.5;
constexpr int MostPassengers = 10;
constexpr int DayMinutes = 1440;

int Aboard(const BusState& bus) {
    switch (bus.status) {
    case BusStatus::Charter: return bus.paxOut;
    case BusStatus::Boarding: return bus.paxOut / 2;  // the others still stand at the door
    case BusStatus::OnTrip: return bus.tripLeg ? bus.paxBack : bus.paxOut;
    default: return bus.paxBack;  // the books have closed the trip, but nobody has got off yet
    }
}

// Carries the share of taken seats over to the places of the model. With 40 seats and 28 places, 8
// aboard give 5.6, so 6 figures; 20 aboard give 14, which is cut to 10. More people than seats
// count as a full bus.
int FiguresFor(const BusState& bus, int places) {
    constexpr int UsualSeats = 40;
    const int aboard = Aboard(bus), known = CorvaSim::I->Spec(bus).seats;
    // A spec with one seat or none counts as unknown, which also keeps the division below from
    // zero.
    const int seats = known > 1 ? known : UsualSeats;
    // Without places the clamp below would get an upper bound under its lower one, which is
    // undefined.
    if (aboard <= 0 || places == 0) return 0;
    const double taken = HalfEven(std::min(double(aboard) / seats, 1.0) * places);
    return std::clamp(int(taken), 1, std::min(MostPassengers, places));
}

// Where people sit in a body of which nobody has told it: four to a row, behind the driver.
std::vector<float3> UsualSeats(float3 driver, float length) {
    constexpr float FirstRow = 1.55f, RowsApart = 0.9f, AtRear = 1.7f, AtFront = 1.2f;  // metres
    constexpr float HipsUp = 0.68f;
    std::vector<float3> seats;
    // A body of 12 m has room up to 7.55 m behind the driver: seven rows, from 1.55 to 6.95 m, so
    // 28 seats. One shorter than 6 m gets no row, and FiguresFor then answers 0.
    for (float back = FirstRow; back <= length - AtRear - FirstRow - AtFront; back += RowsApart) {
        for (float x : {-0.88f, -0.42f, 0.42f, 0.88f})
            seats.push_back({x, driver.y + HipsUp, driver.z - back});
    }
    return seats;
}

}  // namespace

void CorvaCabinPeople::OnEnable() {
    nights = CarWashLighting::NightChanged.Listen(CabinSeat::Light);
    // The event tells of changes, so the light of this moment is handed over once by hand.
    CabinSeat::Light(CarWashLighting::Night);
}

void CorvaCabinPeople::OnLate(float) {
    // Nobody stays in the way of those who come in.
    const bool doorMoves = shown.crew && !CorvaGarage3D::CrewAboard(shown.uid);
    // A moving door does not wait for the next look. Nearest then reports the bus without its
    // crew, so Show runs and `shown.crew` ends the hurry.
    if (!doorMoves && Clock::RealTime() < nextLook) return;
    nextLook = Clock::RealTime() + SecondsBetweenLooks;
    const Cabin next = CorvaSim::I ? Nearest() : Cabin();
    // Uid, bus and crew are compared, not the number of passengers: a new number is seen when the
    // cabin is next filled.
    if (next != shown) Show(next);
}

CorvaCabinPeople::Cabin CorvaCabinPeople::Nearest() {
    constexpr float WithinView = 0.35f;  // cosine
    const Camera* camera = Camera::Main();
    Cabin best;
    if (!camera) return best;
    // Starting at the farthest distance lets one comparison below keep both the limit and the
    // nearest bus so far.
    float nearest = Farthest;
    for (const BusState& bus : CorvaSim::I->S.buses) {
        Object* model = CorvaGarage3D::BusTransform(bus.uid);
        if (!model || !(bus.Moving() || CorvaGarage3D::BringsPassengers(bus.uid))) continue;
        const float3 way = model->Position() - camera->Owner().Position();
        const float distance = glm::length(way);
        // The lower limit also keeps the division in the next line from a distance of zero.
        if (distance > nearest || distance < Closest) continue;
        if (glm::dot(way / distance, camera->Owner().Forward()) < WithinView) continue;
        nearest = distance;
        best = {bus.uid, model, CorvaGarage3D::CrewAboard(bus.uid)};
    }
    return best;
}

// Nobody is to sit on nothing.
void CorvaCabinPeople::ShowSeats(bool on) {
    const Object* seats = shown.bus ? shown.bus->Below("Kursi") : nullptr;
    auto* renderer = seats ? seats->Get<MeshRenderer>() : nullptr;
    if (!renderer) return;
    // Noted before the seats are switched on, so that Hide can put back what the model had.
    // Calling this twice with true would note its own change.
    if (on) hadSeats = renderer->Visible();
    renderer->SetVisible(on || hadSeats);
}

// A bus that is sold takes what is in it along, so nobody stays there.
void CorvaCabinPeople::Hide() {
    const auto fetch = [this](const Ref<Object>& figure) {
        // A figure that was not made yet, or that went with its bus, is passed over; Seat makes it
        // when it is needed.
        if (!figure) return;
        figure->SetActive(false);
        figure->SetParent(&Owner(), Pose::KeepLocal);
    };
    Object* folding = shown.bus ? shown.bus->Below("Kursi_Kru") : nullptr;
    if (folding) folding->SetActive(false);
    ShowSeats(false);
    fetch(secondDriver);
    fetch(conductor);
    std::ranges::for_each(passengers, fetch);
    shown = {};
}

void CorvaCabinPeople::Show(const Cabin& next) {
    Hide();
    const BusState* bus = CorvaSim::I ? CorvaSim::I->Bus(next.uid) : nullptr;
    const Object* steer = next.bus ? next.bus->Below("Steer") : nullptr;
    // Set even if the bus has no wheel to measure from, or each look would find a difference and
    // start again.
    shown = next;
    if (!bus || !steer) return;
    ShowSeats(true);
    if (next.crew) SeatCrew(*bus, *steer);
    SeatPassengers(*bus, *steer);
}

// On the folding seats beside the driver.
void CorvaCabinPeople::SeatCrew(const BusState& bus, const Object& steer) {
    constexpr float SecondDriverX = -0.62f, ConductorX = -0.08f, Behind = 0.05f;
    const float3 driver = CorvaSeatDriver::Seat(*shown.bus, steer);
    if (Object* folding = shown.bus->Below("Kursi_Kru"))
        folding->SetActive(bus.driver2Uid >= 0 || bus.conductorUid >= 0);
    // A negative uid stands for a place in the crew that nobody fills.
    const auto seat = [&](int staff, Ref<Object>& figure, const char* name, const char* body,
                          float x) {
        if (staff < 0) return;
        Seat(figure, name, body, *shown.bus, {x, driver.y, driver.z - Behind}, uint32_t(staff));
    };
    seat(bus.driver2Uid, secondDriver, "Sopir2_Kabin", "Corva/Characters/BusDriverSeat",
        SecondDriverX);
    seat(bus.conductorUid, conductor, "Kondektur_Kabin", "Corva/Characters/Conductor", ConductorX);
}

void CorvaCabinPeople::SeatPassengers(const BusState& bus, const Object& steer) {
    // The remainder taken below needs at least one template.
    if (bodies.empty()) return;
    constexpr float SameWheel = 0.1f;
    const CorvaCabinSet* set = CorvaCabinSet::Of(steer, SameWheel);
    const bool told = set && !set->seats.empty();
    // Places from a set count from the parent of the wheel, the usual ones from the bus itself.
    Object& body = told ? *steer.Parent() : *shown.bus;
    std::vector<float3> seats = told ? set->seats
                                     : UsualSeats(CorvaSeatDriver::Seat(*shown.bus, steer),
                                           CorvaGarage3D::LengthOf(bus.uid));
    // The same people sit in the same places all day long.
    const int day = int(CorvaSim::I->S.minute) / DayMinutes;
    SeededRandom random(uint64_t(day + bus.uid * 7919));
    // Shuffles the whole list before the first `count` places are taken, so more passengers on the
    // same day join those who sit already and move nobody.
    for (int n = int(seats.size()); n > 1; n--)
        std::swap(seats[size_t(n) - 1], seats[size_t(random.Int(0, n - 1))]);

    const auto count = size_t(FiguresFor(bus, int(seats.size())));
    // The list grows but does not shrink: figures beyond `count` stay hidden since Hide and wait
    // for a fuller bus.
    if (passengers.size() < count) passengers.resize(count);
    for (size_t k = 0; k < count; k++) {
        const std::string name = "PenumpangKabin_" + std::to_string(k);
        Seat(passengers[k], name.c_str(), bodies[(5 * k + 3) % bodies.size()], body, seats[k],
            uint32_t(k + size_t(bus.uid)), told && set->beds);
    }
}

void CorvaCabinPeople::Seat(Ref<Object>& figure, const char* name, const std::string& body,
    Object& on, float3 hips, uint32_t person, bool lies) {
    // The template matters when the figure is made. Later calls reuse that figure, whatever `body`
    // they name, and if none can be made the place stays empty until the next Show.
    if (!figure) figure = Place(body, {.parent = &Owner()});
    if (!figure) return;
    figure->name = name;
    CabinSeat::Take(*figure, on, hips);
    figure->SetActive(true);
    if (auto* animator = figure->Get<Animator>())
        animator->Play(lies ? "Sleep" : "Sit", Random::Float());
    if (auto* variety = figure->Get<SitVariety>()) variety->Choose(person, true);
}
