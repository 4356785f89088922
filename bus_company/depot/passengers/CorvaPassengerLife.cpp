/*
 * Runs the depot's crowd out of a pool of figures that are used again and again. OnEnable answers
 * the garage's events and questions, OnStart makes the pool, OnFrame moves the queues on, and
 * OnDisable takes all hooks back. A figure counts as free when its object is inactive, and Next is
 * where one is picked. The player's switch is kept in the preferences and asked anew each time.
 */
#include "bus_company/depot/passengers/CorvaPassengerLife.h"

#include "app/graphics/CorvaGraphics.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/passengers/OnStairs.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "people/CorvaPaxProps.h"
#include "people/FeetOnGround.h"

namespace {

using Garage = CorvaGarage3D;

constexpr const char* Key = "corva_pax3d";
constexpr int PoolSize = 24;
constexpr float FarthestBus = 150;  // metres from the camera

// At once in the scene.
int MostPeople() {
    switch (CorvaGraphics::Current) {
    case CorvaGraphics::Tier::High: return PoolSize;
    case CorvaGraphics::Tier::Mid: return 14;
    default: return 7;
    }
}

}  // namespace

bool CorvaPassengerLife::Shown() {
    return Preferences::GetInt(Key, 1) == 1;
}

void CorvaPassengerLife::Show(bool on) {
    Preferences::SetInt(Key, on);
    Preferences::Save();
    if (!on && I) I->ClearAll();
    ShowBystanders();
}

void CorvaPassengerLife::ShowBystanders() {
    for (Object* each : FindObjectsStarting(Bystander))
        each->SetActive(Shown());
}

void CorvaPassengerLife::OnEnable() {
    I = this;
    news = {
        Garage::OnPaxBoard.Listen([this](Object& bus, float3 door, int people, int busUid) {
            Board(bus, door, people, busUid);
        }),
        Garage::OnPaxBoardEnd.Listen([this](int busUid) { BoardEnd(busUid); }),
        Garage::OnPaxUnload.Listen([this](Object& bus, float3, int people, float seconds) {
            Unload(bus, people, seconds);
        }),
    };
    Garage::PaxStillBoarding = [this](int busUid) {
        const auto queue = queues.find(busUid);
        if (queue == queues.end() || queue->second.Members().empty()) return false;
        // Asking has an effect: whoever is next may climb in within a second. Asking repeatedly
        // does no harm, since HurryUp can only bring that moment forward.
        queue->second.HurryUp(1);
        return true;
    };
    Garage::PaxRunnerComing = [this](int busUid) {
        const auto queue = queues.find(busUid);
        return queue != queues.end() &&
               std::ranges::any_of(queue->second.Members(),
                   [](const Passenger* each) { return each->late && !each->climbs; });
    };
    Garage::PedOnZebra = [](int zebra) {
        return std::ranges::any_of(
            Pedestrian::All(), [zebra](const Pedestrian* each) { return each->IsOn(zebra); });
    };
}

void CorvaPassengerLife::OnDisable() {
    news.clear();
    // These functions hold a pointer to this object, so they must not outlive its time in use.
    Garage::PaxStillBoarding = Garage::PaxRunnerComing = nullptr;
    Garage::PedOnZebra = nullptr;
    ClearAll();
}

void CorvaPassengerLife::OnStart() {
    if (!Shown()) ShowBystanders();
    // The templates are taken in turn: with five of them, figures 0, 5 and 10 look alike. Without
    // templates the loop never runs, which also keeps the modulo from dividing by zero.
    for (int i = 0; i < PoolSize && !bodies.empty(); ++i) {
        Object* figure = Place(bodies[i % bodies.size()], {.parent = &Owner()});
        if (!figure) continue;
        figure->Add<Walker>().findsGround = true;
        figure->Add<FeetOnGround>();
        figure->Add<OnStairs>();
        figure->Add<Pedestrian>();
        auto& luggage = figure->Add<CorvaPaxProps>();
        luggage.seed = (i + 1) * 7919;
        luggage.female = figure->name.starts_with("F");
        pool.push_back(figure->Add<Passenger>());
        figure->SetActive(false);
    }
    // Shuffled once, because Next searches from the front and would otherwise hand out the figures
    // in the order of their templates.
    for (int last = int(pool.size()) - 1; last > 0; --last)
        std::swap(pool[last], pool[Random::Int(0, last)]);
}

void CorvaPassengerLife::OnFrame(float dt) {
    if (dt <= 0) return;
    for (auto& [uid, queue] : queues)
        queue.Frame();
}

bool CorvaPassengerLife::Shows(const Object& bus) const {
    const Camera* camera = Camera::Main();
    return Shown() &&
           (!camera || glm::distance(camera->Owner().Position(), bus.Position()) < FarthestBus);
}

Passenger* CorvaPassengerLife::Next() {
    // The limit depends on the graphics tier and may be lower than the pool, so free figures alone
    // are not enough.
    if (int(Passenger::All().size()) >= MostPeople()) {
        // Who is on the way home makes room as soon as nobody looks there.
        const auto gone = std::ranges::find_if(Passenger::All(), [](const Passenger* each) {
            return each->goesHome && !OnStairs::InView(each->Owner().Position());
        });
        if (gone == Passenger::All().end()) return nullptr;
        (*gone)->Leave();
    }
    const auto free = [](const Ref<Passenger>& each) { return !each->Owner().Active(); };
    const auto first = std::ranges::find_if(pool, free);
    if (first == pool.end()) return nullptr;
    // Not always the same ones.
    const size_t other = (first - pool.begin() + Random::Int(0, 4)) % pool.size();
    // If the other one is in use, the first free one serves. With 24 figures, first at 22 and a
    // draw of 3 the index is 25 % 24 = 1, which lies before the first free one and is therefore
    // taken.
    return free(pool[other]) ? pool[other].Get() : first->Get();
}

void CorvaPassengerLife::ClearAll() {
    // The queues go first, so that nobody is called to a bus any more.
    queues.clear();
    for (const Ref<Passenger>& each : pool) {
        if (each) each->Leave();
    }
}
