/*
 * Moves the buyer through the steps of a new bus and keeps the model on the turntable in line with
 * them. The showroom's arrows arrive in Step and its main button in Press; both change the plan
 * and then the model. GoTo is where the step itself changes, so the model and the camera view are
 * settled there too. Now describes the main button and the arrows for the current step.
 */
#include "bus_company/garage/showroom/BuildABus.h"

#include "app/sound/SoundManager.h"
#include "bus_company/look/Words.h"
#include "engine/base/TX.h"

#include <algorithm>

void BuildABus::Enter() {
    // The plan starts afresh on each entry, but the chassis last looked at is carried over.
    const int lastSeen = plan ? plan->chassisNumber : 0;
    plan.emplace(*sim);
    plan->chassisNumber = lastSeen;
    plan->FindRoom();
    GoTo(Chassis);
}

void BuildABus::GoTo(int next) {
    constexpr TurntableCamera::View Views[] = {
        {14, 17, 150, -0.8f}, {36, 16, -140, 0}, {7, 18, 148, -2}, {7, 18, {}, -2}};
    // Read before step changes: moving between Body and Payment keeps the model, while coming up
    // from Seats has to put the body in the chassis's place.
    const bool hadBody = step >= Body;
    step = next;
    if (step >= Body) {
        if (!hadBody) ShowBody();
    } else {
        // After a body, shown still refers to that body, so the chassis has to be stood up again
        // before seats are placed on it.
        if (hadBody || !shown) ShowChassis();
        if (step == Seats) ShowSeats();
        if (step == Chassis) preview.Clear();
    }
    Look(Views[step]);
}

void BuildABus::ShowChassis() {
    preview.Clear();
    shown = garage->Stand("Corva/Sasis/" + plan->Chassis().id);
}

void BuildABus::ShowSeats() {
    plan->DropFacilities();
    if (shown) preview.OnChassis(*shown, *plan);
}

void BuildABus::ShowBody() {
    preview.Clear();
    shown = ShowModel(plan->Body());
    if (shown) preview.InBody(*shown, *plan);
}

void BuildABus::TakeBody(const std::string& model) {
    if (plan->ChooseBody(model)) {
        sim->Toast(
            TX::F("Seat layout changed to {0} to fit this body", TX::T(plan->Layout()->name)));
    }
    ShowBody();
}

// TX
Sale::Offer BuildABus::Now() {
    if (step == Chassis) {
        const int last = int(CorvaKaroseri::Chassis().size()) - 1;
        return {TX::T("SELECT CHASSIS"),
            TX::F("Chassis Rp {0}", CorvaSim::RpShort(plan->Chassis().price)),
            plan->chassisNumber > 0, plan->chassisNumber < last};
    }
    // Indexed by step. The first entry is unused because the chassis step has returned above.
    constexpr const char* Labels[] = {"", "NEXT: BODY", "NEXT: PAYMENT", "PAY"};
    Offer offer{TX::T(Labels[step]), ShortRp(plan->Total())};
    if (step == Body) {
        const std::vector<std::string> bodies = plan->Bodies();
        offer.before = plan->Body() != bodies.front();
        offer.after = plan->Body() != bodies.back();
    }
    offer.pays = step == Payment;
    return offer;
}

void BuildABus::Step(int direction) {
    if (step == Chassis) {
        const int last = int(CorvaKaroseri::Chassis().size()) - 1;
        plan->chassisNumber = std::clamp(plan->chassisNumber + direction, 0, last);
        ShowChassis();
    } else if (step == Body) {
        const std::vector<std::string> bodies = plan->Bodies();
        const auto now = std::ranges::find(bodies, plan->Body()) - bodies.begin();
        TakeBody(bodies[std::clamp(int(now) + direction, 0, int(bodies.size()) - 1)]);
    }
}

void BuildABus::Press() {
    if (step == Payment) return Pay();
    // The layout and a body that no longer suits belong to the former chassis, so they are reset
    // before the seats are offered.
    if (step == Chassis) plan->Restart();
    if (step == Seats && !plan->ChooseUsualBody())
        return sim->Toast(TX::T("No body fits this chassis and layout"));
    GoTo(step + 1);
    Redraw();
}

void BuildABus::Pay() {
    if (!plan->Pay()) {
        SoundManager::playLowMoney();
        return Redraw();
    }
    SoundManager::playEarnMoney();
    CorvaGarasi::Close();
    if (CorvaGarasi::ShowOrders) CorvaGarasi::ShowOrders();
}
