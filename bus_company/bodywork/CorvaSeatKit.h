#pragma once

#include "bus_company/sim/records/Coachbuilder.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/pictures/Picture.h"

#include <map>
#include <optional>

// Seats, cabins and floors of a bus, made to order: one mesh with one picture on it.
//
//   CorvaSeatKit::CurrentArches = wheels.arches;
//   int placed;
//   Ref<Mesh> seats = CorvaSeatKit::BuildLayout(layout, 36, toilet, smoking, 1.5f, 3.5f, -5.4f,
//   placed); Ref<Material> cloth = CorvaSeatKit::AtlasMaterial(interior, colour);
class CorvaSeatKit {
public:
    enum class Kind { Std, Legrest, Berth };
    struct Plan {
        int left, right;  // of the aisle
        int tiers;        // one above the other
        Kind kind;
        float seatW, maxPitch;
    };
    static Plan PlanFor(const LayoutDef* layout);

    struct WheelInfo {
        std::vector<float> arches;  // from and to, for each
        float tireTop;
    };
    static const std::map<std::string, WheelInfo, std::less<>> Wheels;  // by chassis

    struct BodyDeck {
        float floorY, zFront, zRear;
        float share;  // of the seats
    };
    static const std::map<std::string, std::vector<BodyDeck>, std::less<>> BodyDecks;  // by model

    // Around which the next floor is built; none for a body.
    static inline std::optional<std::vector<float>> CurrentArches;

    static Ref<Mesh> BuildLayout(const LayoutDef* layout, int seats, bool toilet, bool smoking,
        float floorY, float zFront, float zRear, int& placed, bool withFloor = true);

    // The picture goes with FreeAtlas, before the material does.
    static Ref<Material> AtlasMaterial(const std::optional<InteriorSpec>& interior, Colour colour);
    static void FreeAtlas(Ref<Material> material);

    // ---- CorvaSeatAtlas.cpp ----
    static PictureData Atlas(const std::string& material, const std::string& motif, Colour colour);

    // Where each surface lies in the picture: x, y, width and height.
    static constexpr float4 CFabric{0, 0.5f, 0.5f, 0.5f}, CFloor{0, 0, 0.5f, 0.5f},
        CAisle{0.5f, 0, 0.25f, 0.5f}, CStep{0.75f, 0, 0.25f, 0.5f},
        CFrame{0.5f, 0.875f, 0.125f, 0.125f}, CRubber{0.625f, 0.875f, 0.125f, 0.125f},
        CAlu{0.75f, 0.875f, 0.125f, 0.125f}, CWall{0.875f, 0.875f, 0.125f, 0.125f},
        CLed{0.5f, 0.75f, 0.125f, 0.125f};
};
