#pragma once

#include "bus_company/sim/records/InteriorSpec.h"
#include "bus_company/sim/records/Rupiah.h"
#include "engine/base/Colour.h"

#include <optional>
#include <string>
#include <vector>

// A bought chassis, waiting in stock for its body.
struct ChassisUnit {
    int uid = 0;
    std::string id;
    Rupiah price = 0;  // what was paid, not what it costs today
    int day = 0;
};
JSON_RECORD(ChassisUnit, uid, id, price, day)

// A body being built.
struct KaroseriOrder {
    int uid = 0;
    int chassisUid = 0;
    std::string chassis;
    std::string model;
    std::string layout;
    std::string pool;  // where the finished bus goes
    int seats = 0;     // as chosen, before toilet and smoking room take theirs
    bool toilet = false;
    bool smoking = false;
    Rupiah total = 0;  // chassis and body
    int orderDay = 0;
    int readyDay = 0;
    bool waitNotified = false;  // the player knows that the bus waits for a place
    std::optional<InteriorSpec> interior;
    int queueDays = 0;
    int realWorkDays = 0;
};
JSON_RECORD(KaroseriOrder, uid, chassisUid, chassis, model, layout, pool, seats, toilet, smoking,
    total, orderDay, readyDay, waitNotified, interior, queueDays, realWorkDays)

// The four below are rows of the coachbuilder's tables and are never saved.

struct CoachbuilderDef {
    std::string id, name, city, note;
    float priceMul = 0;
    float comfortAdd = 0;
    float specialistAdd = 0;
    int queueDays = 0;
    std::vector<int> bodies;  // body numbers built now
    bool sleeperDdSpecialist = false;
    std::vector<int> bodiesV1;  // those of the older series
};

// An upholstery, a seat pattern, a seat colour or an extra.
struct OptionDef {
    std::string id, name;
    Rupiah pricePerSeat = 0;
    Rupiah pricePerBus = 0;
    float comfort = 0;
    int days = 0;
    Colour color{0, 0, 0, 0};
};

struct ChassisDef {
    std::string id, name, suspension, engine, note;
    int axles = 0;
    int hp = 0;
    int torque = 0;  // Nm
    Rupiah price = 0;
    float kmPerL = 0;
    float comfortMod = 0;
    float serviceMul = 0;
    bool premium = false;
    int extraDays = 0;
    std::string rpmPower, rpmTorque, gearbox, emission, tyres, brakes, retarder, frontSusp,
        rearSusp;
    std::string bestFor, pros, cons;
    int wheelbase = 0;  // mm
    int gvw = 0;        // kg
    int tank = 0;       // litres
};

struct LayoutDef {
    std::string id, name;
    int cls = 0;             // the class that the bus gets
    std::vector<int> seats;  // the counts to choose from
    float comfort = 0;
    Rupiah seatPrice = 0;
    bool dd = false;  // double deck
};
