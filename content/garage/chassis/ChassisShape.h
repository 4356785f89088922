#pragma once

#include "content/shapes/Palette.h"

#include <string_view>
#include <vector>

enum class Engine { FrontSix, RearSix, RearV8 };
enum class Frame {
    Ladder,      // two long rails from end to end
    SpaceFrame,  // square tubes carry the driver and the luggage; rails only under the engine
};
enum class Springs { Leaves, Air };
enum class Brakes { Drums, DiscsInFront, Discs };
enum class Retarder { None, Electric, Hydraulic };

// All that belongs to one chassis and to no other. z in metres, as on the buses.
struct ChassisShape {
    std::string_view id;
    float front, back;
    float frontAxle;
    float drivenAxle;
    float tagAxle = 0;  // none at 0
    bool tagSteers = false;

    Frame frame = Frame::Ladder;
    Engine engine = Engine::RearSix;
    Springs springs = Springs::Air;
    Brakes brakes = Brakes::Drums;
    Retarder retarder = Retarder::None;
    bool automated = false;  // no gear lever
    int tankLitres = 300;

    uint32_t paint;  // of the frame
    uint32_t enginePaint;
    uint32_t cover;  // of the valves: the first thing one sees of an engine
};

const std::vector<ChassisShape>& ChassisShapes();
const ChassisShape* ChassisShapeOf(std::string_view id);  // none if unknown
