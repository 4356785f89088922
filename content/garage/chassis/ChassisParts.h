#pragma once

#include "content/garage/chassis/ChassisShape.h"
#include "content/garage/chassis/Metalwork.h"

// Each part is drawn where it belongs on the chassis, if nothing else is said.

constexpr float RailX = 0.43f;     // the middle of each rail
constexpr float HubHeight = 0.5f;  // of all axles
constexpr float CrankHeight = 0.66f;

// ---- Frames.cpp ----
void AddFrame(Shape& shape, const ChassisShape& chassis);
float RailTop(const ChassisShape& chassis, float z);

// ---- Engines.cpp: around the middle of the crankshaft, fan towards z, flywheel at -FlywheelAt
// ----
constexpr float SixFlywheelAt = 0.66f, V8FlywheelAt = 0.56f;
void AddSix(Shape& shape, uint32_t paint, uint32_t cover);
void AddV8(Shape& shape, uint32_t paint, uint32_t cover);

// ---- Driveline.cpp: engine, gearbox, retarder and shaft, up to the driven axle ----
void AddDriveline(Shape& shape, const ChassisShape& chassis);

// ---- RunningGear.cpp: axles, springs, brakes ----
void AddRunningGear(Shape& shape, const ChassisShape& chassis);

// ---- Fittings.cpp: tanks, batteries, cooling, exhaust, lines and cables ----
void AddFittings(Shape& shape, const ChassisShape& chassis);

// ---- Cockpit.cpp: a seat and what the driver needs on the way to the coachbuilder ----
void AddCockpit(Shape& shape, const ChassisShape& chassis);
float3 SteerPlace(const ChassisShape& chassis);
