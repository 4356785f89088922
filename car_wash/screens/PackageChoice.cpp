#include "car_wash/screens/PackageChoice.h"

#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Percent.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

using Car = CustomerVehicleController;
using State = WashSequenceController::MachineState;

constexpr const char* Icons[] = {"ic_quick", "ic_foam", "ic_wax"};
constexpr Colour Inks[] = {Hex(0xF08A24), Hex(0x1583D6), Hex(0x9A5BD6)};
constexpr Colour Glow{0.18f, 0.67f, 1};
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
    // An operator gives most of them what they want by himself.
    const bool advised = business->Get<BusinessUpgradeManager>()->Level("operator") >= 1;
    const auto asks = [advised](const Car* car) {
        return car && car->chosen < 0 && (car->vip || !advised);
    };
    for (const WashSequenceController* bay : BaysInOrder(*forecourt)) {
        const bool arrives = bay->State == State::VehicleEntering ||
                             bay->State == State::VehiclePositioning;
        if (arrives && asks(bay->Current.Get())) return bay->Current.Get();
    }
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        if (Car* car = queue.SentTo(bay); asks(car)) return car;
    }
    Car* head = queue.Head();
    if (!queue.useLot) {  // he is asked on his way in, once the one before him has gone
        constexpr float Seen = 12;
        return asks(head) && !forecourt->Selected().Current && head->PathS() > Seen ? head
                                                                                    : nullptr;
    }
    return asks(head) && head->state == Car::QueueState::Waiting ? head : nullptr;
}

void PackageChoice::OnStart() {
    BuildBubble(*overCars);
    BuildColumn(*Component::Get<Box>());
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

// Along the right edge, so that it never lies over the car that it asks about.
void PackageChoice::BuildColumn(Box& screen) {
    constexpr float2 Size{216, 68};
    constexpr float Apart = 82, ChipHeight = 58;
    column = screen.Add({.name = "Packages",
        .anchor = {1, 1},
        .pos = {-16, -248},
        .size = {Size.x, ChipHeight + Packages * Apart}});
    Box& chip = Plate(*column, {.size = {Size.x, ChipHeight}, .corner = 16});
    car = &T(chip, "", {.pos = {14, -6}, .size = {140, 26}, .font = 18, .bold = true});
    dirt = &T(chip, "",
        {.pos = {Size.x - 74, -6},
            .size = {60, 26},
            .font = 18,
            .color = Quiet,
            .align = Align::TopRight});
    Box& line = Plate(
        chip, {.pos = {14, -38}, .size = {Size.x - 28, 10}, .color = Idle, .corner = 5});
    Box& fill = line.Add({.name = "Fill", .color = Hex(0xB98A4E), .corner = 5});
    fill.Fill();
    dirtFill = fill.Get<Image>();
    dirtFill->kind = Image::Kind::Filled;

    for (int i = 0; i < Packages; ++i) {
        constexpr float Around = 5;
        Box& glow = Plate(
            *column, {.name = "Glow",
                         .pivot = float2(0.5f),
                         .pos = {Size.x / 2, -ChipHeight - (float(i) + 0.5f) * Apart - 4},
                         .size = Size + 2 * Around,
                         .color = Glow,
                         .corner = 16 + Around});
        glow.Get<Graphic>()->takesTouches = false;
        Button& button = Btn(*column, "",
            {.name = std::string("Btn_") + Customer::PackageNames[size_t(i)],
                .pos = {Size.x / 2, -ChipHeight - (float(i) + 0.5f) * Apart - 4},
                .size = Size,
                .color = Foam,
                .corner = 16},
            [this, i] { ChoosePackage(i); });
        Box& box = *button.Component::Get<Box>();
        Icon(box, Icons[i], {38, -Size.y / 2}, 46, Inks[i]);
        T(box, Customer::PackageNames[size_t(i)],
            {.pos = {74, -8}, .size = {132, 28}, .font = 23, .color = Ink, .bold = true});
        Text& price = T(box, "",
            {.pos = {74, -36},
                .size = {132, 26},
                .font = 19,
                .color = Hex(0x35678F),
                .bold = true});
        Box& wanted = Plate(box, {.anchor = {1, 1},
                                     .pivot = float2(0.5f),
                                     .pos = {-58, 0},
                                     .size = {104, 24},
                                     .color = Sponge,
                                     .corner = 12});
        T(wanted, "WANTED",
            {.pos = {4, -2}, .size = {96, 20}, .font = 16, .color = Ink, .align = Align::Centre});
        offers[size_t(i)] = {box, wanted, glow, &price};
    }
}

void PackageChoice::OnFrame(float dt) {
    constexpr float AnswerSeconds = 0.5f;
    sinceAnswer += dt;
    Car* asks = ChoiceTarget();
    sinceAsked = asks == asked ? sinceAsked + dt : 0;
    asked = asks;
    const bool answering = sinceAnswer < AnswerSeconds;
    column->Owner().SetActive(asks || answering);
    bubble->Owner().SetActive(asks);
    for (int i = 0; i < Packages; ++i) {
        const Colour answer = matched ? Good : Warn;
        offers[size_t(i)].button->Get<Graphic>()->SetColor(
            answering && i == answered ? answer : Foam);
    }
    if (!asks) return;
    ShowBubble(*asks);
    ShowColumn(*asks);
}

void PackageChoice::ShowBubble(const Car& car) {
    constexpr float Above = 0.6f, Top = 150, Bottom = 130, WithCrown = 72;
    const float top = car.dirt->bMin.y + car.dirt->bSize.y + Above;
    const float height = Component::Get<Box>()->Height();
    const float size = PlaceOver(*bubble, car.Owner().Position() + float3(0, top, 0));
    const float y = bubble->Pos().y;
    bubble->Owner().SetActive(size > 0 && y > Bottom && y < height - Top);
    bubble->SetPos({bubble->Pos().x, std::min(y, height - BelowNews - WithCrown)});
    for (int i = 0; i < Packages; ++i)
        wishes[size_t(i)]->drawn = i == car.request;
    crown->Owner().SetActive(car.vip);
    wish->Set(car.vip ? "VIP" : TX::T(Customer::PackageNames[size_t(car.request)]));
    bubble->SetScale((size + 1) / 2 * (1 + 0.05f * std::sin(5 * float(Clock::Time()))));
}

void PackageChoice::ShowColumn(const Car& asks) {
    const auto& economy = *business->Get<BusinessEconomyManager>();
    const float foam = business->Get<BusinessUpgradeManager>()->FoamPriceMultiplier();
    const float dirty = 1 - asks.dirt->Cleanliness();
    car->Set((asks.vip ? "VIP  " : "") + TX::T(asks.displayName));
    dirtFill->SetFill(dirty);
    dirt->Set(PercentText(HalfEven(dirty * 100)));
    for (int i = 0; i < Packages; ++i) {
        const Offer& offer = offers[size_t(i)];
        offer.price->Set(Rp(economy.EstimatePrice(asks, i, foam)));
        offer.wanted->Owner().SetActive(i == asks.request);
        offer.glow->Owner().SetActive(i == asks.request);
        const float beat = std::sin(5 * float(Clock::Time()));
        offer.glow->Get<Graphic>()->SetColor(Glow.WithAlpha(0.55f + 0.25f * beat));
    }
    hints->Point(FirstHints::Package, *offers[size_t(asks.request)].button);
}

void PackageChoice::ChoosePackage(int package) {
    // Whoever has just come up was not seen yet: the press was meant for the one before.
    constexpr float Seen = 0.4f;
    Car* asks = ChoiceTarget();
    if (!asks || asks != asked || sinceAsked < Seen) return;
    asks->chosen = package;
    answered = package;
    sinceAnswer = 0;
    matched = asks->Matched();
    matched ? WashSounds::Good() : WashSounds::Click();
    pop->Pop(matched ? TX::T("Match!") : TX::T("Not a match"), matched ? Good : Warn,
        *offers[size_t(package)].button);
    hints->Done(FirstHints::Package);
}
