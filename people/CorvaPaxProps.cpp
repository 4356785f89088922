#include "people/CorvaPaxProps.h"

#include "engine/base/Random.h"
#include "engine/drawing/DetailLevels.h"
#include "people/Suitcase.h"

namespace {

constexpr float LeastHeight = 0.012f;  // of the picture's: smaller ones are not drawn
constexpr float HandToGrip = 0.1f;

}  // namespace

Object& CorvaPaxProps::Make(const char* name, Set set, SeededRandom& random) {
    const CorvaPaxPropLib& library = *CorvaPaxPropLib::I;
    const std::vector<Ref<Mesh>>& looks = library.*set;
    Object& prop = Owner().Add(name);
    const Ref<Mesh> mesh = looks.empty() ? nullptr : looks[random.Int(0, int(looks.size()) - 1)];
    auto& renderer = prop.Add<MeshRenderer>(mesh, library.mat);
    renderer.SetShadows(false, true);
    prop.Add<DetailLevels>().levels = {{LeastHeight, {renderer}}};
    return prop;
}

// The order of the draws decides who carries what.
void CorvaPaxProps::OnStart() {
    if (!CorvaPaxPropLib::I) return;
    using Library = CorvaPaxPropLib;
    SeededRandom random(seed);
    const float kind = random.Float();
    const bool onlyBackpack = kind >= 0.32f && kind < 0.55f;
    const bool hasSling = !onlyBackpack && random.Float() < 0.3f;
    const bool hasHandbag = !hasSling && female && random.Float() < 0.5f;
    const bool hasSuitcase = kind < 0.32f;
    const bool wearsBackpack = onlyBackpack || (hasSuitcase && random.Float() < 0.4f);

    if (wearsBackpack) backpack = Make("Ransel", &Library::backpack, random);
    if (hasSling) sling = Make("TasSelempang", &Library::sling, random);
    if (hasHandbag) handbag = Make("TasJinjing", &Library::handbag, random);
    if (hasSuitcase) Owner().Add<Suitcase>().suitcase = Make("Koper", &Library::suitcase, random);
    if (kind >= 0.55f && kind < 0.68f) carried = Make("TasTravel", &Library::duffel, random);
    if (kind >= 0.68f && kind < 0.78f) carried = Make("Kardus", &Library::box, random);
}

void CorvaPaxProps::OnPose() {
    auto* animator = Get<Animator>();
    if (!carried || PutDown::Sits(*animator)) return;
    animator->ReachFor(Side::Right, Owner().ToWorld(float3(0.3f, 0.76f, 0.03f)));
    animator->TurnHand(Side::Right, {0, -1, 0}, Owner().Right());
    animator->Grip(Side::Right, 0.85f);
}

void CorvaPaxProps::OnLate(float dt) {
    const auto* animator = Get<Animator>();
    const mat4 chest = animator->Place(Bone::Chest);
    const quat turn = glm::quat_cast(glm::mat3(chest));
    const auto grip = [&](Side side) {
        return float3(animator->Place(On(side, Bone::LeftHand))[3]) - float3(0, HandToGrip, 0);
    };
    if (sling) sling->SetPose(float3(chest[3]), turn);
    if (backpack) backpackStands.Show(*backpack, *animator, dt, float3(chest[3]), turn);
    if (handbag) handbagStands.Show(*handbag, *animator, dt, grip(Side::Left), Owner().Rotation());
    if (carried) carriedStands.Show(*carried, *animator, dt, grip(Side::Right), Owner().Rotation());
}

// Whoever comes back may be somewhere else.
void CorvaPaxProps::OnDisable() {
    backpackStands = handbagStands = carriedStands = {};
}
