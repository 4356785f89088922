#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

// A test with one canvas of 1280 x 720 units, each a pixel.
class CanvasTest : public TestScene {
protected:
    ~CanvasTest() override {
        Device::Now() = {};
        Input::Clear();
    }

    Canvas& canvas = Canvas::Make("Screen");
    Box& screen = *canvas.Get<Box>();
};
