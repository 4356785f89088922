#pragma once

#include "engine/base/TestWorld.h"
#include "engine/objects/World.h"

// A test with objects in it. They are gone before the members of the test are.
class TestScene : public TestWorld {
protected:
    void TearDown() override { World::Clear(); }
};
