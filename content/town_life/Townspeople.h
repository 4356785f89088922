#pragma once

#include "content/people/Figure.h"
#include "engine/scenes/Scenes.h"

// Who lives in the town: templates for an NPCPool, in its order.
struct Townsperson {
    const Figure* figure;
    bool cycles;

    std::string Template() const;  // "Pedestrian/Student 2" or "Cyclist/Student 2"
    float Pace() const;            // metres a second
};
const std::vector<Townsperson>& Townspeople();

void AddTownspeopleTemplates();
std::vector<Asset> TownspeopleAssets();
