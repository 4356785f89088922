#pragma once

#include <string>

class CorvaSim;
struct EventState;

// What the event brings, in the player's language of today: its own text keeps that of its first
// day.
std::string WhatItBrings(const CorvaSim& sim, const EventState& event);
