#include "content/grounds/Lamps.h"

#include "content/buildings/Yard.h"
#include "engine/drawing/MeshRenderer.h"

void AddLight(Object& parent, const Glow& glow) {
    Object& object = parent.Add("Light");
    object.SetLocalPosition(glow.place);
    object.SetLocalRotation(LookAlong(glow.towards));
    auto& light = object.Add<Light>();
    light.colour = glow.colour;
    light.intensity = glow.lumens;
    light.innerAngle = glow.innerAngle;
    light.outerAngle = glow.outerAngle;
    light.reach = glow.reach;
}

void PlaceLamp(Object& parent, Object& lights, float3 place, float heading) {
    Object& post = parent.Add("LampPost");
    post.SetLocalPosition(place);
    post.SetLocalRotation(Euler(0, heading));
    post.Add<MeshRenderer>(Mesh::Named("LampPost"), Material::Shared("solid", "Solid"));
    AddLight(lights, {.place = post.ToWorld({0, LampHeight, LampReach}),
                         .lumens = 240'000,
                         .innerAngle = 57,
                         .outerAngle = 130,
                         .reach = 17});
}

void PlaceGlow(Object& parent, Object& lights, float3 place, float3 towards) {
    AddLight(lights, {.place = parent.ToWorld(place), .towards = parent.Rotation() * towards});
}
