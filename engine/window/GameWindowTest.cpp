/*
 * Pushes made-up events into SDL's queue, lets a real window read them and checks what Input
 * answers after one step of the world.
 */
#include "engine/window/GameWindow.h"

#include "engine/base/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/objects/World.h"

#include <SDL2/SDL.h>

namespace {

class GameWindowTest : public TestWorld {
protected:
    ~GameWindowTest() override { World::Clear(); }
};

TEST_F(GameWindowTest, WhatThePlayerDoesReachesTheGame) {
    GameWindow window("Test", {800, 600});
    if (!window.Handle()) GTEST_SKIP() << "there is no display";
    EXPECT_EQ(Device::Now().screen, int2(800, 600));
    window.ReadEvents();  // those of its opening

    SDL_Event event{.button = {.type = SDL_MOUSEBUTTONDOWN,
                        .button = SDL_BUTTON_RIGHT,
                        .state = SDL_PRESSED,
                        .x = 10,
                        .y = 0}};
    SDL_PushEvent(&event);
    // SDL has copied the first event into its queue, so the variable can be used again.
    event = {
        .key = {.type = SDL_KEYDOWN, .state = SDL_PRESSED, .keysym = {.scancode = SDL_SCANCODE_W}}};
    SDL_PushEvent(&event);
    // A letter of several bytes shows that typed text arrives whole.
    event = {.text = {.type = SDL_TEXTINPUT, .text = "ữ"}};
    SDL_PushEvent(&event);
    window.ReadEvents();
    World::Step();
    EXPECT_TRUE(Input::ButtonDown(1));
    // The click at y 0 is in the top row, and 600 - 1 - 0 gives 599.
    EXPECT_EQ(Input::Mouse(), float2(10, 599)) << "counted from the lower left";
    EXPECT_TRUE(Input::Down(Key::W));
    EXPECT_EQ(Input::Typed(), "ữ");
}

}  // namespace
