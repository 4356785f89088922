#pragma once

#include "content/people/Figure.h"
#include "content/people/Motions.h"
#include "engine/scenes/Scenes.h"

// The looks of the game's people. Each has several colours of clothes.
std::span<const Figure> Figures();

// What a scene with people names in its table.
std::vector<Asset> PeopleAssets();

// The same as templates: "Corva/Characters/BusDriverSeat" and "Corva/Characters/Conductor", and
// passengers. Their names begin with "F" for women.
void AddPeopleTemplates();
std::vector<std::string> PassengerTemplates();

// Puts one of them on that object, ready to move.
Animator& AddPerson(Object& object, const Figure& figure);
