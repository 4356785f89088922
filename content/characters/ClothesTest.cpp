#include "content/characters/Clothes.h"

#include "content/characters/Characters.h"
#include "driving/menu/outfits/Wardrobe.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Posed.h"
#include "engine/drawing/Quality.h"
#include "engine/objects/TestScene.h"

namespace {

using Characters = TestScene;

struct Surface {
    std::vector<float3> corners;  // three for each triangle

    void Add(const MeshData& mesh, const std::vector<float3>& places) {
        for (uint32_t index : mesh.indices)
            corners.push_back(places[index]);
    }
    // Seen from inside: an arm beside a shirt is not covered by it.
    bool Covers(float3 place, float3 out) const {
        constexpr float Reach = 0.08f, Largest = 0.2f, Edge = 0.01f;
        for (size_t i = 0; i < corners.size(); i += 3) {
            const float3 away = corners[i] - place;
            if (glm::dot(away, away) > Largest * Largest) continue;
            const float3 a = corners[i + 1] - corners[i], b = corners[i + 2] - corners[i],
                         p = glm::cross(out, b);
            if (glm::dot(glm::cross(a, b), out) <= 0) continue;
            const float size = glm::dot(a, p);
            if (std::abs(size) < 1e-12f) continue;
            const float3 q = glm::cross(-away, a);
            const float u = glm::dot(-away, p) / size, v = glm::dot(out, q) / size,
                        far = glm::dot(b, q) / size;
            if (u > -Edge && v > -Edge && u + v < 1 + Edge && far > 0 && far < Reach) return true;
        }
        return false;
    }
};

bool OnArm(const Animator& figure, const MeshData& mesh, size_t vertex) {
    const Bone bone = figure.moves->skeleton->Joints()[mesh.bones[vertex] & 0xFF].bone;
    return (bone >= Bone::LeftArm && bone <= Bone::LeftThumbTip) ||
           (bone >= Bone::RightArm && bone <= Bone::RightThumbTip);
}

bool IsCloth(const Clothes::Part& part) {
    const std::string_view name = part.name;
    return name != "Skin" && name != "Hair" && part.shown->Visible();
}

// Skin, and where each place of it looks.
struct Posed {
    std::vector<float3> places, out;
    Surface cloth;

    Posed(const Animator& figure, const Clothes& clothes, MeshData skin) {
        places = PosedVertices(figure, skin);
        for (size_t i = 0; i < places.size(); ++i)
            skin.positions[i] += skin.normals[i] * 0.004f;
        out = PosedVertices(figure, skin);
        for (size_t i = 0; i < out.size(); ++i)
            out[i] = Unit(out[i] - places[i]);
        for (const Clothes::Part& part : clothes.parts) {
            if (!IsCloth(part)) continue;
            const MeshData& mesh = part.shown->GetMesh()->Data();
            cloth.Add(mesh, PosedVertices(figure, mesh));
        }
    }
};

TEST_F(Characters, ShowNoSkinThroughTheirClothesWhateverTheyDance) {
    AddCharacterTemplates();
    for (const Character& who : Cast())
        DancesAsset(who).make()();
    size_t number = 0;
    for (const Character& who : Cast()) {
        Object& body = *Place("Character/" + who.name);
        auto& figure = *body.Get<Animator>();
        auto& clothes = *body.Get<Clothes>();
        // First in his own clothes, then in others, and at last as coarse as Low shows him.
        for (size_t outfit = 0; outfit < 4; ++outfit) {
            Quality::SetLevel(outfit < 3 ? 2 : 0);
            for (WardrobeSlot slot : WardrobeSlots) {
                const auto items = Wardrobe::Items(slot);
                Wardrobe::Apply(
                    &body, outfit ? items[(++number * 5) % items.size()] : nullptr, slot);
            }
            clothes.Fit();
            const MeshData& skin = clothes.parts.front().shown->GetMesh()->Data();
            Surface sewn[2];  // a wide hem beside a wrist does not cover it
            for (size_t part = 1; part < clothes.parts.size(); ++part) {
                if (!IsCloth(clothes.parts[part])) continue;
                const MeshData& mesh = clothes.parts[part].shown->GetMesh()->Data();
                for (size_t i = 0; i < mesh.indices.size(); ++i)
                    sewn[OnArm(figure, mesh, mesh.indices[i - i % 3])].corners.push_back(
                        mesh.positions[mesh.indices[i]]);
            }
            std::vector<size_t> covered;
            for (size_t i = 0; i < skin.positions.size(); ++i) {
                const Bone bone = figure.moves->skeleton->Joints()[skin.bones[i] & 0xFF].bone;
                const bool free = (bone >= Bone::LeftHand && bone <= Bone::LeftThumbTip) ||
                                  (bone >= Bone::RightHand && bone <= Bone::RightThumbTip) ||
                                  bone == Bone::LeftFoot || bone == Bone::LeftToes ||
                                  bone == Bone::RightFoot || bone == Bone::RightToes;
                // At a hem somebody may look in: what counts lies deeper.
                const auto under = [&](float slant) {
                    return sewn[OnArm(figure, skin, i)].Covers(
                        skin.positions[i], Unit(skin.normals[i] + float3(0, slant, 0)));
                };
                if (!free && under(0) && under(0.8f) && under(-0.8f)) covered.push_back(i);
            }
            EXPECT_GT(covered.size(), 50u);

            for (int dance = 1; dance <= 21; ++dance) {
                for (const float share : {0.15f, 0.45f, 0.7f}) {
                    figure.Play("Dance " + std::to_string(dance), share);
                    figure.Evaluate();
                    const Posed now(figure, clothes, skin);
                    size_t bare = 0;
                    float3 where{0};
                    for (size_t i : covered)
                        if (!now.cloth.Covers(now.places[i], now.out[i]))
                            bare++, where = skin.positions[i];
                    EXPECT_EQ(bare, 0u)
                        << who.name << " in " << clothes.parts[1].shown->GetMesh()->Name() << ", "
                        << clothes.parts[2].shown->GetMesh()->Name() << ", "
                        << clothes.parts[3].shown->GetMesh()->Name() << ": dance " << dance
                        << " at " << share << " of " << covered.size() << " AT " << where.x << " "
                        << where.y << " " << where.z;
                }
            }
        }
        body.DestroyNow();
        Quality::SetLevel(2);
    }
}

}  // namespace
