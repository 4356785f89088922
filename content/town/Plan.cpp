#include "content/town/Plan.h"

#include "content/town/Ground.h"
#include "driving/town/streets/Flat.h"

using enum StreetKind;

// To change the town, change this page. A street is a line through a few points and meets others by
// itself; a place looks at the street beside it; houses, trees and fields fill what is left.
const TownPlan& PlanOfTown() {
    if (Regions::Now == Region::Mountains) return PlanOfMountains();
    static const TownPlan plan{
        .streets =
            {
                // From the hills in the west to those in the east, and round the town.
                {"Jalan Merdeka", Avenue,
                    {{-1190, 48}, {-1000, 30}, {-700, 20}, {-420, 30}, {-200, 12}, {0, 0}, {360, 8},
                        {770, -10}, {1000, -5}, {1200, 5}}},
                {"Jalan Stasiun", Street,
                    {{-1190, 48}, {-1175, -120}, {-1080, -250}, {-820, -290}, {-500, -300},
                        {-200, -310}, {10, -305}, {380, -330}, {765, -320}, {1000, -330},
                        {1160, -220}, {1200, 5}}},
                {"Jalan Veteran", Street,
                    {{-820, 560}, {-560, 600}, {-230, 626}, {20, 640}, {400, 610}, {770, 620},
                        {1000, 590}, {1150, 440}, {1200, 220}, {1200, 5}}},
                {"Jalan Pahlawan", Street,
                    {{20, 640}, {-5, 330}, {0, 0}, {10, -300}, {30, -480}, {45, -740}, {60, -930}}},
                {"Jalan Industri", Street,
                    {{770, 620}, {790, 300}, {770, -10}, {765, -320}, {750, -520}, {730, -760}}},
                {"Jalan Terminal", Street, {{-820, 560}, {-840, 300}, {-830, 22}, {-820, -290}}},
                {"Jalan Melati", Street, {{400, 610}, {370, 265}, {360, 8}, {380, -330}}},

                // Round the square and the market.
                {"Jalan Alun-Alun", Street, {{-200, 12}, {-205, 120}, {-200, 235}}},
                {"Jalan Pasar", Street,
                    {{-200, 235}, {-5, 245}, {365, 265}, {785, 290}, {985, 300}, {1195, 285}}},
                {"Jalan Kartini", Street, {{-200, 235}, {-285, 310}, {-270, 450}, {-230, 626}}},

                // The estate in the north-east.
                {"Jalan Anggrek", Lane, {{385, 430}, {580, 440}, {782, 450}}},
                {"Jalan Tulip", Lane, {{485, 612}, {480, 435}, {470, 270}}},
                {"Jalan Mawar", Lane, {{580, 612}, {582, 440}, {578, 278}}},
                {"Jalan Seroja", Lane, {{680, 615}, {684, 445}, {680, 283}}},
                {"Jalan Flamboyan", Lane, {{15, 450}, {190, 440}, {385, 430}}},
                {"Jalan Cendana", Lane, {{200, 628}, {190, 440}, {185, 255}}},

                // Between avenue and market.
                {"Jalan Kenari", Lane, {{-2, 125}, {180, 130}, {365, 132}}},
                {"Jalan Cemara", Lane, {{180, 5}, {180, 130}, {182, 254}}},
                {"Jalan Wijaya", Lane, {{367, 100}, {570, 125}, {778, 140}}},
                {"Jalan Kemuning", Lane, {{568, 3}, {570, 125}, {576, 276}}},
                {"Gang Rajawali", Lane, {{-272, 430}, {-130, 440}, {-2, 400}}},
                {"Gang Merak", Lane, {{-125, 240}, {-130, 440}, {-120, 632}}},

                // The old kampung between avenue and railway.
                {"Gang Kenanga", Lane, {{190, 4}, {185, -150}, {195, -318}}},
                {"Gang Dahlia", Lane,
                    {{5, -150}, {185, -150}, {368, -160}, {570, -165}, {768, -160}}},
                {"Gang Teratai", Lane, {{570, 0}, {570, -165}, {575, -325}}},
                {"Gang Merpati", Lane, {{-310, 20}, {-318, -150}, {-325, -306}}},
                {"Gang Kutilang", Lane, {{-318, -150}, {-150, -160}, {5, -150}}},

                // Beyond the river.
                {"Jalan Tepi Kali", Lane, {{-486, 27}, {-500, 300}, {-475, 608}}},
                {"Gang Bambu", Lane, {{-840, 300}, {-660, 310}, {-500, 300}}},
                {"Jalan Kebun", Lane, {{-650, 20}, {-655, -150}, {-640, -297}}},
                {"Gang Nangka", Lane, {{-825, -140}, {-655, -150}, {-545, -140}, {-530, -299}}},
                {"Gang Rambutan", Lane, {{-835, 430}, {-660, 440}, {-490, 440}}},
                {"Gang Duku", Lane, {{-660, 310}, {-660, 440}, {-655, 588}}},

                // Works and warehouses in the east.
                {"Jalan Tekstil", Street, {{1000, -5}, {990, -170}, {1000, -330}}},
                {"Jalan Gudang", Street, {{1000, -5}, {985, 300}, {1000, 590}}},
                {"Gang Pepaya", Lane, {{768, -160}, {880, -165}, {992, -170}}},
                {"Jalan Sentosa", Lane, {{880, -8}, {885, 150}, {880, 295}}},

                // Out among the fields.
                {"Jalan Desa", Country,
                    {{-1190, 48}, {-1185, 300}, {-1120, 600}, {-960, 800}, {-770, 760},
                        {-820, 560}}},
                {"Gang Desa", Lane, {{-1120, 600}, {-980, 585}, {-820, 560}}},
                {"Jalan Sawah", Country,
                    {{45, -740}, {-220, -700}, {-440, -730}, {-460, -880}, {-250, -960},
                        {60, -930}}},
                {"Jalan Lumbung", Country,
                    {{45, -740}, {380, -790}, {730, -760}, {1000, -720}, {1130, -810}, {980, -950},
                        {500, -970}, {60, -930}}},
            },
        .signals = {{0, 0}, {360, 8}, {770, -10}, {-200, 12}, {-830, 22}, {-5, 245}, {10, -305},
            {365, 265}, {785, 290}, {765, -320}, {-820, 560}, {570, 2}},
        .places =
            {
                {"warehouse", {800, -230}},
                {"market", {90, 285}},
                {"building supplier", {480, -290}},
                {"minimarket", {-560, 50}},
                {"furniture", {398, 190}},
                {"restaurant", {480, 22}},
                {"workshop", {-812, -70}},
                {"school", {-320, 400}},
                {"hospital", {270, 660}},
                {"textile works", {1030, -170}},
                {"rice depot", {300, -750}},
                {"bakery", {640, 268}},
                {"post office", {-240, 125}},
                {"terminal", {-960, 70}},
                {"electronics", {100, 22}},
                {"grocery", {470, -130}},
                {"pharmacy", {15, 350}},
                {"office", {940, 15}},
                {"village hall", {-1080, 720}},
                {"housing estate", {640, 460}},
                {"village", {-330, -680}},
                {"mosque", {-100, 275}},
                {"filling station", {-1080, 0}},
            },
        .river = {18, {{-60, 1500}, {-180, 1150}, {-300, 860}, {-390, 600}, {-425, 300}, {-415, 30},
                          {-480, -300}, {-600, -700}, {-640, -1100}, {-600, -1500}}},
        .railway = {{-1500, -380}, {-900, -400}, {-400, -440}, {30, -480}, {500, -505}, {750, -520},
            {1100, -545}, {1500, -590}},
        .square = {{-193, 18}, {-11, 229}},
        .fields = {{{-1170, 90}, {-870, 540}}, {{-1330, -1080}, {-660, -440}},
            {{-430, -1080}, {1330, -560}}, {{-760, 630}, {-330, 1080}}, {{-200, 680}, {1330, 1080}},
            {{-1330, 600}, {-760, 1080}}, {{1215, -540}, {1330, 640}}, {{810, 330}, {970, 570}}},
    };
    return plan;
}

bool HasSimpleLamps(const StreetNet::Junction& junction) {
    return !junction.signals && junction.arms.size() == 4 &&
           std::ranges::all_of(junction.arms, [](const StreetNet::Arm& arm) {
               return Streets().Pieces()[arm.piece].kind == StreetKind::Street;
           });
}

const StreetNet& Streets() {
    return Regions::Once([] { return StreetNet(PlanOfTown(), GroundHeight); });
}

const std::vector<LevelCrossing>& LevelCrossings() {
    return Regions::Once([] {
        std::vector<LevelCrossing> found;
        if (PlanOfTown().railway.empty()) return found;
        const std::vector<float2> rails = SmoothWay(PlanOfTown().railway, 4);
        for (const StreetNet::Piece& piece : Streets().Pieces()) {
            for (size_t i = 0; i + 1 < piece.line.size(); ++i) {
                const float2 from = Flat(piece.line[i]), street = Flat(piece.line[i + 1]) - from;
                for (size_t k = 0; k + 1 < rails.size(); ++k) {
                    const float2 track = rails[k + 1] - rails[k];
                    const float turn = Across(street, track);
                    const float u = Across(rails[k] - from, track) / turn,
                                v = Across(rails[k] - from, street) / turn;
                    if (!(u >= 0 && u < 1 && v >= 0 && v < 1)) continue;
                    found.push_back(
                        {Blend(piece.line[i], piece.line[i + 1], u), ProfileOf(piece.kind).Edge()});
                }
            }
        }
        return found;
    });
}
