#include "car_wash/screens/PackageChoice.h"

#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

using Car = CustomerVehicleController;
using State = WashSequenceController::MachineState;

constexpr const char* Icons[] = {"ic_quick", "ic_foam", "ic_wax"};
constexpr Colour Inks[] = {Hex(0xF08A24), Hex(0x1583D6), Hex(0x9A5BD6)};
constexpr int Packages = int(Customer::PackageNames.size());

bool InSpotPhase(const WashSequenceController& bay) {
    const bool washes = bay.State == State::Brushing || bay.State == State::Rinsing ||
                        bay.State == State::Drying;
    return bay.Current && (washes || bay.Inspecting || bay.Fault);
}

}  // namespace

// While the player is busy with spots, nobody asks him. Else the next one in line does, wherever
// he is: in a bay, before one, or at the head of the queue.
Car* PackageChoice::ChoiceTarget() const {
    const VehicleQueueManager& queue = *forecourt->queue;
    if (InSpotPhase(forecourt->Selected())) return nullptr;
    for (const WashSequenceController* bay : BaysInOrder(*forecourt)) {
        const bool arrives = bay->State == State::VehicleEntering ||
                             bay->State == State::VehiclePositioning;
        if (arrives && bay->Current && bay->Current->chosen < 0) return bay->Current.Get();
    }
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        if (Car* car = queue.SentTo(bay); car && car->chosen < 0) return car;
    }
    Car* head = queue.Head();
    const bool asks = head && head->chosen < 0 && head->state == Car::QueueState::Waiting;
    return asks ? head : nullptr;
}

void PackageChoice::OnStart() {
    Box& screen = *Component::Get<Box>();
    BuildBubble(screen);
    BuildRow(screen);
}

void PackageChoice::BuildBubble(Box& screen) {
    bubble = Plate(screen, {.name = "Request",
                               .anchor = {0, 0},
                               .pivot = float2(0.5f, 0),
                               .size = {118, 52},
                               .color = Foam,
                               .corner = 26});
    bubble->Get<Graphic>()->takesTouches = false;
    for (int i = 0; i < Packages; ++i)
        wishes[size_t(i)] = Icon(*bubble, Icons[i], {28, -26}, 34, Inks[i]);
    crown = *Icon(*bubble, "ic_crown", {96, 2}, 30, StarOn).Owner().Get<Box>();
    wish = &T(
        *bubble, "", {.pos = {48, -12}, .size = {62, 28}, .font = 20, .color = Ink, .bold = true});
}

void PackageChoice::BuildRow(Box& screen) {
    constexpr float Width = 168, Apart = 178, Height = 92;
    row = screen.Add({.name = "Packages",
        .anchor = {0.5f, 0},
        .pos = {0, 122},
        .size = {Packages * Apart + 6, Height + 48}});
    Box& chip = Plate(*row, {.pos = {4, 0}, .size = {Packages * Apart - 10, 34}, .corner = 17});
    car = &T(chip, "", {.pos = {16, -5}, .size = {220, 26}, .font = 18, .bold = true});
    Box& line = Plate(chip, {.pos = {250, -12}, .size = {200, 10}, .color = Idle, .corner = 5});
    Box& fill = line.Add({.name = "Fill", .color = Hex(0xB98A4E), .corner = 5});
    fill.Fill();
    dirtFill = fill.Get<Image>();
    dirtFill->kind = Image::Kind::Filled;
    dirt = &T(chip, "",
        {.pos = {456, -5}, .size = {60, 26}, .font = 18, .color = Quiet, .align = Align::TopRight});

    for (int i = 0; i < Packages; ++i) {
        Button& button = Btn(*row, "",
            {.name = std::string("Btn_") + Customer::PackageNames[size_t(i)],
                .pos = {4 + Width / 2 + float(i) * Apart, -44 - Height / 2},
                .size = {Width, Height},
                .color = Foam,
                .corner = 16},
            [this, i] { ChoosePackage(i); });
        Box& box = *button.Component::Get<Box>();
        Icon(box, Icons[i], {38, -Height / 2}, 50, Inks[i]);
        T(box, Customer::PackageNames[size_t(i)],
            {.pos = {72, -18}, .size = {92, 28}, .font = 23, .color = Ink, .bold = true});
        Text& price = T(box, "",
            {.pos = {72, -48}, .size = {92, 26}, .font = 19, .color = Hex(0x35678F), .bold = true});
        Box& wanted = Plate(box, {.anchor = {0.5f, 1},
                                     .pivot = float2(0.5f),
                                     .size = {104, 24},
                                     .color = Sponge,
                                     .corner = 12});
        T(wanted, "WANTED",
            {.pos = {4, -2}, .size = {96, 20}, .font = 16, .color = Ink, .align = Align::Centre});
        offers[size_t(i)] = {box, wanted, &price};
    }
}

void PackageChoice::OnFrame(float dt) {
    constexpr float AnswerSeconds = 0.5f;
    sinceAnswer += dt;
    const Car* asks = ChoiceTarget();
    const bool answering = sinceAnswer < AnswerSeconds;
    row->Owner().SetActive(asks || answering);
    bubble->Owner().SetActive(asks);
    for (int i = 0; i < Packages; ++i) {
        const Colour answer = matched ? Good : Warn;
        offers[size_t(i)].button->Get<Graphic>()->SetColor(
            answering && i == answered ? answer : Foam);
    }
    if (!asks) return;
    ShowBubble(*asks);
    ShowRow(*asks);
}

void PackageChoice::ShowBubble(const Car& car) {
    constexpr float Above = 0.6f, Top = 150, Bottom = 130;
    const float top = car.dirt->bMin.y + car.dirt->bSize.y + Above;
    const float height = Component::Get<Box>()->Height();
    const float size = PlaceOver(*bubble, car.Owner().Position() + float3(0, top, 0));
    const float y = bubble->Pos().y;
    bubble->Owner().SetActive(size > 0 && y > Bottom && y < height - Top);
    for (int i = 0; i < Packages; ++i)
        wishes[size_t(i)]->drawn = i == car.request;
    crown->Owner().SetActive(car.vip);
    wish->Set(car.vip ? "VIP" : TX::T(Customer::PackageNames[size_t(car.request)]));
    bubble->SetScale((size + 1) / 2 * (1 + 0.05f * std::sin(5 * float(Clock::Time()))));
}

void PackageChoice::ShowRow(const Car& asks) {
    const auto& economy = *business->Get<BusinessEconomyManager>();
    const float foam = business->Get<BusinessUpgradeManager>()->FoamPriceMultiplier();
    const float dirty = 1 - asks.dirt->Cleanliness();
    car->Set((asks.vip ? "VIP  " : "") + TX::T(asks.displayName));
    dirtFill->SetFill(dirty);
    dirt->Set(std::to_string(HalfEven(dirty * 100)) + "%");
    for (int i = 0; i < Packages; ++i) {
        const Offer& offer = offers[size_t(i)];
        offer.price->Set(Rp(economy.EstimatePrice(asks, i, foam)));
        offer.wanted->Owner().SetActive(i == asks.request);
    }
    hints->Point(FirstHints::Package, *offers[size_t(asks.request)].button);
}

void PackageChoice::ChoosePackage(int package) {
    Car* asks = ChoiceTarget();
    if (!asks) return;
    asks->chosen = package;
    answered = package;
    sinceAnswer = 0;
    matched = asks->Matched();
    matched ? WashSounds::Good() : WashSounds::Click();
    pop->Pop(matched ? TX::T("Match!") : TX::T("Not a match"), matched ? Good : Warn,
        *offers[size_t(package)].button);
    hints->Done(FirstHints::Package);
}
