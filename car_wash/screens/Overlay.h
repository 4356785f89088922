#pragma once

#include "car_wash/forecourt/ForecourtManager.h"
#include "car_wash/screens/WashKit.h"
#include "engine/particles/Particles.h"

// What lies over the place while cars are washed: bubbles and markers over the cars themselves.

// So far down from the upper edge of the screen news may lie, and no marker.
inline constexpr float BelowNews = 200;

// Puts a marker over a point of the world, smaller where that is far away: its scale is the answer,
// or 0 if the viewer does not look there.
float PlaceOver(Box& marker, float3 point);

// The bays that work, the one that the player follows first.
std::vector<WashSequenceController*> BaysInOrder(const ForecourtManager& forecourt);

// A word that rises from what was pressed, and fades.
class PopText : public Component {
public:
    static PopText& Add(Box& screen);
    void Pop(const std::string& words, Colour colour, const Box& at);

    void OnFrame(float dt) override;

private:
    Text* label = nullptr;
    Ref<Box> box;
    Ref<Group> group;
    float shown = -1;
};

// An arrow that points at what the player has never done, until he has done it once.
class FirstHints : public Component {
public:
    static constexpr const char *Package = "ACW_H_pkg", *Spot = "ACW_H_spot",
                                *Fault = "ACW_H_fault";

    static FirstHints& Add(Box& screen);
    void Point(const char* hint, const Box& at);
    void Done(const char* hint);

    void OnLate(float) override;

private:
    std::string shown;
    Ref<Box> target, arrow;
};
