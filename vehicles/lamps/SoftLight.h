#pragma once

#include "engine/drawing/MeshRenderer.h"

// A soft round light without a body, to hang before a lamp or to lay on the ground. It is not
// visible at first. All of that name share a material.
MeshRenderer& AddSoftLight(Object& parent, const char* name, int drawOrder);
