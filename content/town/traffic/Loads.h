#pragma once

#include "content/shapes/Shape.h"

// What stands behind the cab of a pickup or truck, with the frame that carries it.
void AddPickupBed(Shape& shape, uint32_t paint);
void AddStakeBed(Shape& shape, uint32_t paint);  // painted boards, sacks under a cover
void AddCargoBox(Shape& shape, uint32_t paint);
MeshData CargoBoxLivery();                   // as thin sheets over it
void AddFifthWheel(Shape& shape, uint32_t);  // only the frame, on which a semitrailer rests
