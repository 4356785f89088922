#pragma once

#include "engine/objects/Scene.h"
#include "engine/scenes/Scenes.h"

// What the boards beside the roads show: the same picture on all, which may come from the web.
Asset BillboardAsset();
void ShowBillboards(Scene& scene);
