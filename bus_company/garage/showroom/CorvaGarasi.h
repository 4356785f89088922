#pragma once

#include "bus_company/look/Backstage.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Light.h"
#include "engine/scenes/Scenes.h"

#include <optional>

// The garage: a hall over the running company, with one of its buses on the turntable. Whatever is
// changed there is seen in the depot as soon as the garage closes.
class CorvaGarasi : public Component {
public:
    // What one comes for: a bus of the company, or what the dealer shows.
    enum class Face { Bus, Models, Chassis, Build };
    static void Open(int busUid) { Open(Face::Bus, "", busUid); }
    static void Open(Face face, const std::string& id = "", int busUid = -1);
    static bool AtDealer();  // or on the way there
    static void ToDealer();  // who is there already leaves again
    static void Close();     // also before it has opened
    static inline bool IsOpen = false;
    static inline Event<bool> Changed;  // it opens or closes

    // An advert that the player has asked for: `reward` or `failed` follows. Whoever shows adverts
    // puts himself in.
    using Answer = std::function<void(const std::string& claimOrReason)>;
    static inline std::function<void(const char* placement, Answer reward, Answer failed)> Advert;

    // Where one goes on from the dealer. Whoever has the company's screens puts himself in.
    static inline std::function<void(const std::string& model)> OrderModel;
    static inline std::function<void(int chassisUid)> OrderBody;
    static inline std::function<void()> ShowOrders;
    static inline std::function<void()> ShowUsed;  // the buses that others sell

    // Drives that bus on the test track; none where there is no track.
    static inline std::function<void(int busUid)> TestDrive;

    // What the scene sets.
    Ref<Object> turntable;
    std::function<void(Object& bus)> onBus = [](Object&) {};

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    const BusState* Bus() const { return sim->Bus(busUid); }
    void Step(int direction);               // to another bus of the fleet
    void ShowBus(int uid);                  // also from the dealer
    void Preview(const BusState& dressed);  // the books know nothing of it
    Object* Shown() const { return bus.Get(); }
    Event<> OnBusChanged;

    Face face = Face::Bus;
    std::string firstId;                      // of the model or chassis to begin with
    Object* Stand(const std::string& thing);  // on the turntable, in place of what is there

private:
    struct Visit {
        Face face;
        std::string id;
        int busUid;
    };
    static inline Visit wanted{};
    static inline std::optional<SceneLoad> load;
    static bool Loading() { return load && !load->Ready(); }

    void HideDepot();
    void Dress();
    void PlaceBus();

    CorvaSim* sim = nullptr;
    int busUid = -1;
    Ref<Object> bus;
    Backstage backstage;  // of the depot
    Ref<Object> depot;
};
