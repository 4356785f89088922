#pragma once

#include "people/PutDown.h"

// What luggage looks like. One for the whole scene, which fills it.
class CorvaPaxPropLib : public Component {
public:
    Ref<Material> mat;
    std::vector<Ref<Mesh>> suitcase, backpack, sling, handbag, duffel, box;

    static inline Ref<CorvaPaxPropLib> I;
    void OnCreate() override { I = this; }
};

// The luggage of one figure, drawn once from its seed. It hangs where people carry it, and stands
// at their feet while they sit.
class CorvaPaxProps : public Component {
public:
    int seed = 0;
    bool female = false;  // some carry a handbag

    bool HandFull() const { return bool(carried); }  // the right one

    void OnStart() override;
    void OnPose() override;
    void OnLate(float dt) override;
    void OnDisable() override;

private:
    using Set = std::vector<Ref<Mesh>> CorvaPaxPropLib::*;
    Object& Make(const char* name, Set set, class SeededRandom& random);

    Ref<Object> backpack, sling, handbag, carried;  // none of what it does not have
    PutDown backpackStands, handbagStands, carriedStands;
};
