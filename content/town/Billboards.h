#pragma once

#include "engine/objects/Scene.h"
#include "engine/scenes/Scenes.h"

// What the boards beside the roads show: the other modes in turn, or a picture from the web.
Asset BillboardAsset();
void ShowBillboards(Scene& scene);
