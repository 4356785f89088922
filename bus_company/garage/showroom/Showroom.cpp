#include "bus_company/garage/showroom/Showroom.h"

#include "app/sound/SoundManager.h"
#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/garage/showroom/BuildABus.h"
#include "bus_company/garage/showroom/ChassisSale.h"
#include "bus_company/garage/showroom/GarageScreen.h"
#include "bus_company/garage/showroom/ModelSale.h"

#include <algorithm>

void Sale::OnCreate() {
    garage = FindOne<CorvaGarasi>();
    sim = CorvaSim::I;
}

void Sale::Redraw() {
    Get<Showroom>()->Redraw();
}

Object* Sale::ShowModel(const std::string& model) {
    Object* bus = garage->Stand("Corva/Buses/" + model);
    if (!bus) return nullptr;
    BusState dressed;
    dressed.model = model;
    const auto own = std::ranges::find(sim->S.buses, model, &BusState::model);
    if (own != sim->S.buses.end()) {
        dressed.livery = own->livery;
        dressed.customGlassOff = own->customGlassOff;
    }
    CorvaLivery::Apply(*bus, sim->S, dressed);
    return bus;
}

void Sale::Look(const TurntableCamera::View& view) {
    if (auto* camera = FindOne<TurntableCamera>()) camera->Look(view);
}

void Showroom::OnStart() {
    garage = FindOne<CorvaGarasi>();
    if (!CorvaSim::I) return;
    content = GarageScreen::Room(*Get<Box>(), "HomePanel");
    changes = garage->OnBusChanged.Listen([this] { Open(); });
    Open();
}

void Showroom::Open() {
    using Face = CorvaGarasi::Face;
    if (garage->face == Face::Bus) return Clear(*content);
    if (garage->face == Face::Models) open = Owner().GetOrAdd<ModelSale>();
    if (garage->face == Face::Chassis) open = Owner().GetOrAdd<ChassisSale>();
    if (garage->face == Face::Build) open = Owner().GetOrAdd<BuildABus>();
    open->Enter();
    Redraw();
}

void Showroom::Redraw() {
    GarageScreen::Anew(*content, [this] {
        // Whoever looks at models comes from the used ones.
        const bool models = garage->face == CorvaGarasi::Face::Models;
        GarageScreen::WayOut(*content, models ? CorvaGarasi::ShowUsed : nullptr);
        open->Fill(*content);
        Bar();
    });
}

void Showroom::Bar() {
    constexpr float Width = 340, Height = 64;
    const Sale::Offer offer = open->Now();
    Box& set = Area(*content, "ButtonSet", {{0, 0}, {1, 0}, {0, 0}, {0, Height}});
    Button& button = Btn(set, "",
        {.name = "BuyButton",
            .anchor = {0.5f, 0},
            .pos = {0, Height / 2},
            .size = {Width, Height},
            .color = Gold},
        [this] {
            SoundManager::playClick();
            open->Press();
        });
    button.onEnter = !offer.pays;
    button.once = offer.pays;
    Box& face = *button.Component::Get<Box>();
    Wide(face, offer.button, {12, 12, 4, 32},
        {.font = 22,
            .color = Navy.WithAlpha(1),
            .align = Align::Centre,
            .bold = true,
            .bestFitFrom = 12});
    Wide(face, offer.price, {12, 12, 36, 24},
        {.font = 17, .color = Navy.WithAlpha(1), .align = Align::Centre, .bestFitFrom = 10});
    for (const auto& [name, direction, shown] :
        {std::tuple("PrevButton", -1, offer.before), std::tuple("NextButton", 1, offer.after)}) {
        if (!shown) continue;
        Btn(set, direction < 0 ? "<" : ">",
            {.name = name,
                .anchor = {0.5f, 0},
                .pos = {float(direction) * (Width / 2 + 48), Height / 2},
                .size = {64, Height},
                .font = 26,
                .color = CardHi},
            [this, direction] {
                SoundManager::playClick();
                open->Step(direction);
                Redraw();
            });
    }
}
