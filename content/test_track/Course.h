#pragma once

#include "engine/drawing/MeshData.h"

// A lap of 2.3 km, about two and a half minutes: a straight long enough for 90 km/h, a climb to a
// hairpin, the way down through bends, a narrow village street, and a fast way back.
class Course {
public:
    // The depot goes on below while somebody drives here. So far away neither sees the other.
    static constexpr float3 Offset{6000, 0, 6000};

    static const std::vector<float3>& Line();  // its middle, a point for every metre
    static float3 Ahead(size_t at);
    static float3 Right(size_t at);
    static float HalfWidth(size_t at);
    static float3 Lane(size_t at);  // the middle of the left lane
    static size_t Nearest(float3 place);
    static float LandHeight(float2 place);
    static constexpr float2 Middle{-10, 0};  // of the land
    static constexpr float Reach = 640;      // where it ends

    static constexpr size_t Hairpin = 948, VillageFrom = 1392, VillageTo = 1540;  // along the line

    // Beside the long straight, where one learns to reverse.
    struct Field {
        float2 from, to;
        float Away(float2 place) const;  // metres; 0 on it
    };
    static constexpr Field Bays{{-252, -350}, {-234, -266}}, Rice{{-210, -330}, {-60, 90}};

    static MeshData MakeRoad();
    static constexpr int LandRows = 4;  // and so many columns: no camera sees all of it
    static MeshData MakeLand(int part);
    static MeshData MakeRice();
    static MeshData MakeLake();
};
