#pragma once

#include "content/bodies/BodySkin.h"
#include "content/shapes/Palette.h"

// What tells one kind of car on the roads from another. All are the same skin with other
// curves; trucks have something behind their cab.
struct TownCar {
    const char* name;
    const char* folder;  // of its templates
    BodyOutline outline;
    float waist;  // below it, the skin gives way to the wheels
    float frontAxle, rearAxle, wheelRadius = 0.31f, track = 0.73f;  // to the middle of a wheel

    float screenLow, screenHigh;      // of the windscreen
    float sideFrom, sideTo, sideLow;  // the windows: places along z, and where they begin
    std::vector<float> posts;         // between them; doors have their gaps there
    float lamps, lampHeight = 0.13f;  // the middle of the head lamps
    float tailLamps, tailLampHeight = 0.2f;

    struct Paint {
        uint32_t colour;
        uint32_t stripe = 0;  // none
    };
    std::vector<Paint> paints;

    float mass = 1300;
    float pull = 2.4f;    // m/s², at full throttle
    float topSpeed = 50;  // km/h
    void (*load)(Shape& shape, uint32_t paint) = nullptr;
    float boardingSeconds = 0;  // at bus stops
    float tail = 0;             // where it ends, if that is not the end of the skin
    float pin = 0;              // where its semitrailer turns, if it has one
};

enum class CarKind { Family, Hatchback, Saloon, Angkot };
const TownCar& CarOf(CarKind kind);
const std::vector<TownCar>& PassengerCars();  // one of each
// With two axles; what it carries makes the difference.
TownCar SmallTruck(const char* name, decltype(TownCar::paints) paints, float topSpeed,
    decltype(TownCar::load) load);

enum class Detail {
    Near,    // its wheels are apart, as they turn
    Parked,  // with simple ones
    Far,
};
MeshData TownCarBody(const TownCar& car, TownCar::Paint paint, Detail detail);
MeshData TownCarWheel(const TownCar& car, int side);
// Lamps that shine, each before the dark one of the body.
MeshData HeadAndTailLamps(const TownCar& car);
MeshData BrakeLamps(const TownCar& car);
MeshData SignalLamps(const TownCar& car, int side);
