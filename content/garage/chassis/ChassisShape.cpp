#include "content/garage/chassis/ChassisShape.h"

#include <algorithm>

// The tyres (0.5 m) stay inside the openings that the seat kit's floor leaves for them: 2.19 to
// 3.53 in front; behind, -3.85 to -2.52 with one axle and -5.20 to -2.52 with two.
const std::vector<ChassisShape>& ChassisShapes() {
    static const std::vector<ChassisShape> shapes{
        {
            .id = "Sasis_01_Medium_PerDaun",
            .front = 5.55f,
            .back = -5.55f,
            .frontAxle = 2.98f,
            .drivenAxle = -3.02f,
            .engine = Engine::FrontSix,
            .springs = Springs::Leaves,
            .tankLitres = 200,
            .paint = 0x565D64,
            .enginePaint = 0x3C7466,
            .cover = 0xC9CCD0,
        },
        {
            .id = "Sasis_02_Medium_Udara",
            .front = 5.55f,
            .back = -5.85f,
            .frontAxle = 2.98f,
            .drivenAxle = -3.02f,
            .tankLitres = 300,
            .paint = 0x39536E,
            .enginePaint = 0x8D9296,
            .cover = 0xE0A83A,
        },
        {
            .id = "Sasis_03_Premium_Udara",
            .front = 5.60f,
            .back = -5.85f,
            .frontAxle = 2.98f,
            .drivenAxle = -3.02f,
            .frame = Frame::SpaceFrame,
            .brakes = Brakes::DiscsInFront,
            .retarder = Retarder::Electric,
            .tankLitres = 300,
            .paint = 0xA4ABAE,
            .enginePaint = 0x6E7478,
            .cover = 0x1C2024,
        },
        {
            .id = "Sasis_04_Tronton_A",
            .front = 5.65f,
            .back = -6.45f,
            .frontAxle = 3.03f,
            .drivenAxle = -3.32f,
            .tagAxle = -4.67f,
            .tagSteers = true,
            .frame = Frame::SpaceFrame,
            .brakes = Brakes::Discs,
            .retarder = Retarder::Hydraulic,
            .automated = true,
            .tankLitres = 400,
            .paint = 0x2F6872,
            .enginePaint = 0x4E7F5C,
            .cover = 0x23272B,
        },
        {
            .id = "Sasis_05_Tronton_B",
            .front = 5.65f,
            .back = -6.45f,
            .frontAxle = 3.03f,
            .drivenAxle = -3.32f,
            .tagAxle = -4.67f,
            .frame = Frame::SpaceFrame,
            .engine = Engine::RearV8,
            .brakes = Brakes::Discs,
            .retarder = Retarder::Hydraulic,
            .automated = true,
            .tankLitres = 480,
            .paint = 0x8E2328,
            .enginePaint = 0x9A9EA2,
            .cover = 0xE0A83A,
        },
        {
            .id = "Sasis_06_Tronton_Maxi",
            .front = 5.75f,
            .back = -6.95f,
            .frontAxle = 3.03f,
            .drivenAxle = -3.32f,
            .tagAxle = -4.67f,
            .brakes = Brakes::Discs,
            .retarder = Retarder::Hydraulic,
            .automated = true,
            .tankLitres = 400,
            .paint = 0x8A7B4E,
            .enginePaint = 0xA7ABAE,
            .cover = 0x2F5F86,
        },
    };
    return shapes;
}

const ChassisShape* ChassisShapeOf(std::string_view id) {
    const auto found = std::ranges::find(ChassisShapes(), id, &ChassisShape::id);
    return found == ChassisShapes().end() ? nullptr : &*found;
}
