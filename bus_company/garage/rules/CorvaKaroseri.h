#pragma once

#include "bus_company/sim/records/Coachbuilder.h"

#include <array>
#include <string>
#include <vector>

// The coachbuilder's trade: what fits together, what it costs, how good it is and how long it
// takes.
//
// Models and chassis are given by their ids. An unknown one fits nowhere and costs what is usual.
// A layout may be none; so may an interior, and then no coachbuilder has been chosen either.
class CorvaKaroseri {
public:
    using Interior = std::optional<InteriorSpec>;

    static constexpr Rupiah ToiletPrice = 20'000'000;
    static constexpr Rupiah SmokingPrice = 15'000'000;
    static constexpr bool NewSeriesOnly = true;  // older bodies are driven, but not built any more
    // TX
    static constexpr std::array<const char*, 6> ClassNames{
        "Economy", "Patas", "Business", "Executive", "Sleeper", "Double Decker"};

    struct Stage {
        const char* name;
        float share;  // of the working time
    };
    static const std::array<Stage, 7> Stages;

    // ---- KaroseriTables.cpp ----
    static const std::vector<ChassisDef>& Chassis();
    static const std::vector<LayoutDef>& Layouts();
    static const std::vector<CoachbuilderDef>& Builders();
    static const std::vector<OptionDef>& Materials();
    static const std::vector<OptionDef>& Motifs();
    static const std::vector<OptionDef>& Colors();
    static const std::vector<OptionDef>& Extras();  // in the order of InteriorSpec's switches

    // ---- Rows of the tables, or none ----
    static const ChassisDef* ChassisOf(const std::string& id);
    static const LayoutDef* LayoutOf(const std::string& id);
    static const CoachbuilderDef* BuilderOf(const std::string& id);
    static const CoachbuilderDef* MakerOf(const std::string& model);  // the first who builds it
    static const OptionDef& OptOf(
        const std::vector<OptionDef>& options, const std::string& id);  // else the first one

    // ---- Bodies ----
    static int BodyNumber(const std::string& model);  // from 1; 0 is unknown
    static bool IsDD(const std::string& model);
    static bool IsLong(const std::string& model);
    static float FuelMul(const std::string& model);  // on the chassis's km per litre
    static Rupiah BodyPriceOf(const std::string& model);
    static Rupiah AcPriceOf(const std::string& model);

    // ---- What fits ----
    static bool Fits(const std::string& model, const std::string& chassis);
    static bool InProduction(const std::string& model);
    static bool Orderable(const std::string& model, const std::string& chassis);
    static bool BuilderMakes(const CoachbuilderDef* builder, const std::string& model);
    static bool LayoutFits(const std::string& model, const LayoutDef* layout);
    static bool LayoutOnChassis(const LayoutDef* layout, const std::string& chassis);

    // ---- Seats and comfort ----
    static std::vector<int> SeatOptions(const std::string& model, const LayoutDef* layout);
    static int FinalSeats(int seats, bool toilet, bool smoking);  // what the facilities leave
    static float Comfort(const LayoutDef* layout, int seatIndex, int seatOptions,
        const ChassisDef* chassis, bool toilet, bool smoking);
    static float InteriorComfort(
        const Interior& interior, const LayoutDef* layout, const std::string& model);

    // ---- Price and time ----
    static Rupiah InteriorPrice(const Interior& interior, int seats);
    static Rupiah OrderPrice(const std::string& model, const LayoutDef* layout, int seats,
        bool toilet, bool smoking, const Interior& interior = {});
    static int RealWorkDays(
        const std::string& model, const LayoutDef* layout, const Interior& interior);
    static int BuildDays(  // off the shelf
        const std::string& model, const std::string& chassis, const LayoutDef* layout);
    static int BuildDays(const std::string& model, const std::string& chassis,
        const LayoutDef* layout, const Interior& interior);
    static const char* StageOf(const KaroseriOrder& order, int day);
};
