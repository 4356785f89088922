#pragma once

#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/sim/CorvaSim.h"

// A bus that is being put together: what the player has chosen so far, what goes with it, and what
// it will cost.
class BuildPlan {
public:
    explicit BuildPlan(CorvaSim& sim) : sim(sim) {}

    int chassisNumber = 0;  // in the dealer's list
    bool toilet = false, smoking = false;
    InteriorSpec interior;

    void Restart();  // with another chassis, or the same one again
    const ChassisDef& Chassis() const;

    std::vector<const LayoutDef*> Layouts() const;  // that some body on this chassis can take
    const LayoutDef* Layout() const;                // the first one until another is chosen
    void ChooseLayout(const std::string& id);
    std::vector<int> SeatOptions() const;
    int SeatOption() const;  // its place among them
    void ChooseSeats(int option) { seatOption = option; }
    int Seats() const;
    int PassengerSeats() const;
    void DropFacilities();  // those that nobody builds into a bus of this class

    std::vector<std::string> Bodies() const;  // by their numbers
    const std::string& Body() const { return body; }
    std::string LikelyBody() const;  // while none is chosen, the one that prices go by
    // True if the seats had to change to fit in.
    bool ChooseBody(const std::string& model);
    bool ChooseUsualBody();  // unless the one chosen before still fits; false if there is none
    const CoachbuilderDef* Builder() const { return CorvaKaroseri::BuilderOf(interior.builder); }

    Rupiah BodyPrice() const;
    Rupiah Total() const { return Chassis().price + BodyPrice(); }
    int BuildDays() const;
    float Comfort() const;

    std::string Pool() const;  // that gets the bus
    void FindRoom();           // another pool, if that one is full
    void NextPool();

    // Buys the chassis and orders the body. What stands in the way is told; then nothing is bought,
    // or at most the chassis.
    bool Pay();

private:
    bool Refuse(const std::string& reason) const;

    CorvaSim& sim;
    std::string layout, body;
    int seatOption = 0;
};
