#pragma once

#include "engine/canvas/Box.h"

class GameManager;
class TrainCanvas;

// What the driver of a train is paid at the last station, in place of the plain words that he has
// arrived.
void AddTrainPay(TrainCanvas& canvas, GameManager& game);
