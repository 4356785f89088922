#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Light.h"

// The garage: a hall over the running company, with one of its buses on the turntable. Whatever is
// changed there is seen in the depot as soon as the garage closes.
class CorvaGarasi : public Component {
public:
    static void Open(int busUid);
    static void Close();
    static inline bool IsOpen = false;
    static inline Event<bool> Changed;  // it opens or closes

    // An advert that the player has asked for: `reward` or `failed` follows. Whoever shows adverts
    // puts himself in.
    using Answer = std::function<void(const std::string& claimOrReason)>;
    static inline std::function<void(const char* placement, Answer reward, Answer failed)> Advert;

    // What the scene sets.
    Ref<Object> turntable;
    std::function<void(Object& bus)> onBus = [](Object&) {};

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    const BusState* Bus() const { return sim->Bus(busUid); }
    void Step(int direction);               // to another bus of the fleet
    void Preview(const BusState& dressed);  // the books know nothing of it
    Object* Shown() const { return bus.Get(); }
    Event<> OnBusChanged;

private:
    static inline int wanted = -1;
    static inline bool loading = false;

    void HideDepot();
    void Dress();
    void PlaceBus();

    CorvaSim* sim = nullptr;
    int busUid = -1;
    Ref<Object> bus;
    std::vector<Ref<Component>> hidden;  // in the depot
    Ref<Object> depot;
};
