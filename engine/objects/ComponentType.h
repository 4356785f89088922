#pragma once

#include <cstdint>
#include <string_view>
#include <type_traits>

class Component;

// What the engine knows of a component class: its name as text, its place in the order of calls,
// and which calls it overrides, so that idle classes cost nothing in a frame.
struct ComponentType {
    enum Call : uint32_t { Physics = 1, Frame = 2, Late = 4, DebugDraw = 8 };

    std::string_view name;  // without namespaces: "CorvaUI"
    int order = 0;
    uint32_t calls = 0;
    int index = 0;  // small numbers, in the order of first use
};

namespace detail {
int NextTypeIndex();

template <class T> constexpr std::string_view ClassName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... ClassName() [T = Name]"
    text.remove_prefix(text.find("T = ") + 4);
    text.remove_suffix(1);
    const size_t colons = text.rfind("::");
    return colons == text.npos ? text : text.substr(colons + 2);
}

template <class T> constexpr int OrderOf() {
    if constexpr (requires { T::Order; })
        return T::Order;
    else
        return 0;
}
}  // namespace detail

template <class T> const ComponentType& TypeOf() {
    using FrameCall = void (Component::*)(float);
    using PlainCall = void (Component::*)();
    static const ComponentType type{
        .name = detail::ClassName<T>(),
        .order = detail::OrderOf<T>(),
        .calls = (std::is_same_v<decltype(&T::OnPhysics), FrameCall> ? 0u
                                                                     : ComponentType::Physics) |
                 (std::is_same_v<decltype(&T::OnFrame), FrameCall> ? 0u : ComponentType::Frame) |
                 (std::is_same_v<decltype(&T::OnLate), FrameCall> ? 0u : ComponentType::Late) |
                 (std::is_same_v<decltype(&T::OnDebugDraw), PlainCall> ? 0u
                                                                       : ComponentType::DebugDraw),
        .index = detail::NextTypeIndex(),
    };
    return type;
}
