#pragma once

#include "engine/animation/Animator.h"
#include "engine/scenes/Scenes.h"

// A telephone that is out only while it is looked at.
class Telephone : public Component {
public:
    Ref<MeshRenderer> shown;

    void OnPose() override;
};

// All kinds of luggage, for whoever has CorvaPaxProps.
std::vector<Asset> LuggageAssets();
void AddLuggage(Object& object);

MeshData MakeTelephone(const Skeleton& skeleton);  // in the right hand
