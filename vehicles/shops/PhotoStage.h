#pragma once

#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "engine/sequences/Routine.h"

// A stage far above the place, where things are photographed for whoever has to choose one of them.
class PhotoStage {
public:
    PhotoStage(Scene& scene, int2 size);  // of a photo, in pixels
    ~PhotoStage();
    PhotoStage(const PhotoStage&) = delete;

    Object& Floor() const { return *stage; }
    void Light(Object& thing) const;  // from now on the camera sees it, and no other one does

    // The camera looks that way at what fills this box, in the space of the floor. From so far away
    // a thing looks as true as on a drawing.
    void Aim(const Bounds& box, float pitch, float heading) const;

    // It becomes the texture of that name; there is none if the graphics card has gone.
    Routine Take(std::string name);

private:
    Ref<Object> stage;
    Ref<Camera> camera;
    Ref<Texture> film;
};
