#pragma once

#include "bus_company/bodywork/CorvaLivery.h"
#include "engine/objects/Object.h"

// Miniatures of the buses that a company can own, painted as its own are. Each is made when its
// place is first shown.
class CorvaDiecastShelf : public Component {
public:
    struct Slot {
        Ref<Object> at;  // it stands on it, with its front along z
        std::string model;
        int livery = CorvaLivery::FollowFleet;
        float length = 0.36f;  // metres
    };
    std::vector<Slot> slots;

    void OnFrame(float) override;
    void Dress(const CorvaSave& company) const;  // anew, those that stand there

private:
    void Fill(const Slot& slot) const;
    static void Paint(Object& bus, const CorvaSave& company, const Slot& slot);

    std::optional<CorvaSave> save;  // while miniatures are made
    size_t filled = 0;
};
