#pragma once

#include "engine/objects/Object.h"

#include <utility>

class Box;
class Canvas;
class Clip;
class Control;
class FitContent;
class Graphic;
class Group;
class Layout;
class LayoutElement;
class Outline;
class ScrollView;
class Shadow;

// The working canvas components of one object, found in one look.
struct CanvasParts {
    explicit CanvasParts(const Object& object);

    Box* box = nullptr;
    Canvas* canvas = nullptr;
    Graphic* graphic = nullptr;
    Outline* outline = nullptr;
    Shadow* shadow = nullptr;
    Control* control = nullptr;
    Group* group = nullptr;
    Clip* clip = nullptr;
    Layout* layout = nullptr;
    LayoutElement* element = nullptr;
    FitContent* fit = nullptr;
    ScrollView* scroll = nullptr;
    bool hidden = false;  // by a canvas that is switched off
};

// A component that the screens show or go by. They are drawn anew when it comes or goes.
class CanvasPart : public Component {
public:
    void OnEnable() override { ++changes; }
    void OnDisable() override { ++changes; }

    virtual void Join(CanvasParts&) {}  // enters itself

    // Counts up with every change that is not known to concern a single canvas.
    static inline uint32_t changes = 0;
};

// A field that reads and is written like a plain one. The screens notice the change.
template <class T> class Setting {
public:
    Setting(T value) : value(std::move(value)) {}
    Setting& operator=(T newValue) {
        if (value == newValue) return *this;
        value = std::move(newValue);
        ++CanvasPart::changes;
        return *this;
    }
    Setting& operator=(const Setting& other) { return *this = other.value; }

    operator const T&() const { return value; }
    const T* operator->() const { return &value; }

private:
    T value;
};
