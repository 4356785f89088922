#include "content/characters/Characters.h"

#include "content/characters/Clothes.h"
#include "content/characters/Dances.h"
#include "content/characters/Fabrics.h"
#include "content/people/Gait.h"
#include "content/people/Motions.h"
#include "driving/menu/outfits/CharacterMenu.h"
#include "driving/menu/outfits/Wardrobe.h"
#include "engine/animation/Animator.h"

namespace {

constexpr float Flight = 0.63f;  // seconds that a jump of one metre takes

using Motions = std::vector<std::shared_ptr<const Motion>>;

// What he does beside what all people do.
Motions MakeOwnMotions(const Build& build) {
    Motions motions = MakeDances(build);
    std::ranges::move(MakeJumps(build, Flight), std::back_inserter(motions));
    motions.push_back(MakeClimb(build));
    const std::shared_ptr<const Skeleton> skeleton = MakeSkeleton(build);
    motions.push_back(
        MakeGait(*skeleton, build, {.name = "Walk", .seconds = 1.02f, .speed = 1.30f}));
    motions.push_back(MakeGait(*skeleton, build,
        {.name = "Run",
            .seconds = 0.62f,
            .speed = 3.9f,
            .onGround = 0.24f,
            .ahead = -0.06f,
            .lands = 8,
            .leaves = -60,
            .flatFrom = 0.2f,
            .flatTo = 0.35f,
            .lift = 0.30f,
            .pullBack = 0.6f,
            .narrow = 0.045f,
            .bow = 12,
            .bob = 0.045f,
            .highest = 0.42f,
            .sway = 0.012f,
            .hipsTurn = 9,
            .hipsDrop = 4,
            .chestTurn = 13,
            .straight = 0.99f,
            .armsAhead = 42,
            .armsBack = 54,
            .elbow = 82,
            .elbowAhead = 22,
            .inwards = 20}));
    return motions;
}

std::map<std::string, Motions> ownMotions;  // by character, as far as somebody has asked for them
const Subscription clears = World::OnClear().Listen([] { ownMotions.clear(); });

// "Locomotion" is how he stands. "Speed" takes him from there: 0.5 is a walk, 1 a run.
std::shared_ptr<const Moves> MakeMoves(const Character& who) {
    const std::shared_ptr<const Moves> usual = MovesFor(who.build);
    auto moves = std::make_shared<Moves>();
    moves->skeleton = usual->skeleton;
    moves->states = {
        {"Locomotion", usual->Find("Idle")->motion}, {"Drive", usual->Find("Drive")->motion}};
    const auto faster = [](float than) {
        return [than](const Animator& animator) { return animator.Get("Speed") > than; };
    };
    const auto slower = [](float than) {
        return [than](const Animator& animator) { return animator.Get("Speed") < than; };
    };
    const auto drives = [](const Animator& animator) { return animator.Get("Drive") > 0.5f; };
    const auto ended = [](const Animator& animator) { return animator.Ended(); };
    moves->ways = {{"", "Drive", drives, 0},
        {"Drive", "Locomotion", [=](const Animator& animator) { return !drives(animator); }, 0.2f},
        {"Locomotion", "Walk", faster(0.06f), 0.2f}, {"Walk", "Locomotion", slower(0.05f), 0.25f},
        {"Walk", "Run", faster(0.62f), 0.2f, true}, {"Run", "Walk", slower(0.56f), 0.2f, true}};

    // Only asked for, not made: DancesAsset takes an entry for motions that exist.
    const auto own = ownMotions.find(who.name);
    if (own == ownMotions.end()) return moves;
    for (const auto& motion : own->second) {
        moves->states.push_back({motion->name, motion});
        if (!motion->name.starts_with("Dance")) continue;
        moves->ways.push_back({motion->name, "Walk", faster(0.06f), 0.25f});
        moves->ways.push_back({motion->name, "Locomotion", ended, 0.25f});
    }
    return moves;
}

const Character& Named(const std::string& name) {
    return *std::ranges::find(Cast(), name, &Character::name);
}

// Its name tells the wardrobe what it is for.
Ref<Material> ClothOf(const char* slot, const Character& who, const Character::Dye& dye) {
    const std::string name = std::string(slot) + " " + who.name;
    if (const Ref<Material> known = Material::Named(name)) return known;
    const Ref<Material> cloth = Material::Make("cloth", {.name = name});
    cloth->Set("_BaseMap", Texture::Named(FabricName(dye.fabric)));
    cloth->Set("_BaseColor", Hex(dye.tint));
    return cloth;
}

Ref<Material> HairOf(const Character& who) {
    const std::string name = who.name + "_hair";
    if (const Ref<Material> known = Material::Named(name)) return known;
    const Ref<Material> hair = Material::Make("cloth", {.name = name});
    hair->Set("_BaseMap", Texture::Named(FabricName(Fabric::Strands)));
    hair->Set("_BaseColor", Hex(who.hair));
    return hair;
}

void Dress(Object& body) {
    const Character& who = Named(body.name);
    auto& animator = body.Add<Animator>();
    animator.moves = MakeMoves(who);
    auto& clothes = body.Add<Clothes>(who);
    const Ref<Material> materials[] = {Material::Shared("solid", "Solid"),
        ClothOf("Hoodie", who, who.top), ClothOf("Pants", who, who.pants),
        ClothOf("Sneakers", who, who.shoes), HairOf(who), ClothOf("Hat", who, who.hat)};
    for (size_t i = 0; i < std::size(materials); ++i) {
        const char* name = Clothes::PartNames[i];
        auto& part = body.Add(name).Add<MeshRenderer>(Ref<Mesh>(), materials[i]);
        clothes.parts.push_back({name, part});
        animator.bodies.push_back(part);
    }
    clothes.Fit();
    body.Add<DisableAnimator>();

    auto& blob = body.Add("BlobShadow")
                     .Add<MeshRenderer>(UnitQuad(), Material::Shared("blob", "BlobShadow"));
    blob.SetShadows(false, false);
    blob.Owner().SetLocalPosition({0, 0.012f, 0.02f});
    blob.Owner().SetLocalRotation(Euler(90, 0));
    blob.Owner().SetLocalScale({0.85f, 0.85f, 1});
}

// What he wears, and what he brought along.
std::vector<Asset> AssetsOf(const Character& who) {
    const auto worn = [&](WardrobeSlot slot) {
        const WardrobeItem* item = Wardrobe::GetEquipped(slot, who.name);
        return item && !item->isDefault ? item->id : std::string();
    };
    std::vector<Asset> assets = Clothes::Assets(who, {});
    const Worn now{worn(WardrobeSlot::Top), worn(WardrobeSlot::Pants), worn(WardrobeSlot::Shoes),
        worn(WardrobeSlot::Hat)};
    if (now != Worn()) std::ranges::move(Clothes::Assets(who, now), std::back_inserter(assets));
    assets.push_back(MovesAsset("Moves of " + who.name, who.build));
    return assets;
}

}  // namespace

void AddCharacterTemplates() {
    FillWardrobe();
    for (const Character& who : Cast())
        AddTemplate("Character/" + who.name, Dress);
}

std::vector<Asset> CharacterAssets(std::span<const Character> who) {
    AddCharacterTemplates();
    std::vector<Asset> assets = FabricAssets();
    for (const Character& each : who)
        std::ranges::move(AssetsOf(each), std::back_inserter(assets));
    return assets;
}

Asset DancesAsset(const Character& who) {
    const std::string name = "Dances of " + who.name;
    if (ownMotions.contains(who.name)) return {name, [] { return [] {}; }};
    return {name, [&who] {
                return
                    [&who, motions = MakeOwnMotions(who.build)] { ownMotions[who.name] = motions; };
            }};
}
