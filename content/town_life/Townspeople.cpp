#include "content/town_life/Townspeople.h"

#include "content/people/People.h"
#include "content/town_life/Cycling.h"
#include "driving/town/pedestrians/NPCAgent.h"
#include "engine/objects/World.h"

namespace {

Townsperson Named(std::string_view name, bool cycles) {
    return {&*std::ranges::find(Figures(), name, &Figure::name), cycles};
}

void BuildPedestrian(Object& root) {
    auto& agent = root.Add<NPCAgent>();
    agent.body = root.Add("Body");
    AddPerson(*agent.body, *Named(root.name, false).figure);
}

void BuildCyclist(Object& root) {
    auto& agent = root.Add<NPCAgent>();
    agent.body = root.Add("Body");
    Animator& rider = AddPerson(*agent.body, *Named(root.name, true).figure);
    rider.moves = CyclingMoves(Named(root.name, true).figure->build);
    AddBicycle(*agent.body);
}

}  // namespace

std::string Townsperson::Template() const {
    return (cycles ? "Cyclist/" : "Pedestrian/") + figure->name;
}

float Townsperson::Pace() const {
    return cycles ? CyclingSpeed : MovesFor(figure->build)->Find("Walk")->motion->speed;
}

const std::vector<Townsperson>& Townspeople() {
    static const std::vector<Townsperson> all = [] {
        std::vector<Townsperson> people;
        for (const Figure& figure : Figures())
            people.push_back({&figure, false});
        for (const char* name : {"Student", "Father 2", "Traveller 3", "Student 3", "Father"})
            people.push_back(Named(name, true));
        return people;
    }();
    return all;
}

void AddTownspeopleTemplates() {
    for (const Townsperson& person : Townspeople())
        AddTemplate(person.Template(), person.cycles ? BuildCyclist : BuildPedestrian);
}

std::vector<Asset> TownspeopleAssets() {
    return {MeshAsset("Bicycle", MakeBicycle)};
}
