#pragma once

#include <cstdint>
#include <string_view>

// What the engine knows of a component class: its name as text, its place in the order of calls,
// and which calls it overrides, so that idle classes cost nothing in a frame.
struct ComponentType {
    enum Call : uint32_t { Physics = 1, Frame = 2, Late = 4, DebugDraw = 8 };

    std::string_view name;  // without namespaces: "CorvaUI"
    int order = 0;
    uint32_t calls = 0;
    int index = 0;  // small numbers, in the order of first use
};
