#pragma once

#include "engine/drawing/Mesh.h"

class Object;

// A shape that only this object shows. It goes with the object, or when another one takes its
// place.
Ref<Mesh> MakeOwnMesh(Object& object, MeshData data);
