/*
 * Answers what can be built, and at what comfort, price and time, by looking ids up in tables and
 * adding up what the rows say. A model becomes a body number first, and the checks for decks,
 * length, makers and production work on that number. The interior is added up in one place, SumOf,
 * from which comfort, price and working days each take their part. Nothing is kept between calls,
 * so they may come in any order.
 */
#include "bus_company/garage/rules/CorvaKaroseri.h"

#include "bus_company/sim/records/WithId.h"
#include "engine/base/Round.h"

#include <algorithm>

namespace {

// A body's number is its place in this table. Its chassis has as many axles, and must be a premium
// one below a super high deck.
struct Body {
    const char* model;
    Rupiah price;
    Rupiah airConditioning;
    int workDays;
    int axles;
    bool superHighDeck = false;
};
// The order of the rows is part of the rules: the constants below and the coachbuilders' lists of
// bodies name them by number. A row put in the middle would shift them, so a new one belongs at
// the end. Row 0 has no axles, which keeps an unknown model off the chassis in the table, while
// its prices and days still serve as the usual ones.
constexpr Body Bodies[] = {
    {"", 600'000'000, 100'000'000, 45, 0},  // any other
    {"micro", 550'000'000, 100'000'000, 30, 2},
    {"zt1", 680'000'000, 100'000'000, 50, 2, true},
    {"qy1", 660'000'000, 100'000'000, 50, 2, true},
    {"vantorak", 700'000'000, 100'000'000, 50, 2, true},
    {"medium", 560'000'000, 100'000'000, 40, 2},
    {"economy", 760'000'000, 120'000'000, 45, 3},
    {"exec", 600'000'000, 100'000'000, 45, 2},
    {"dd", 540'000'000, 120'000'000, 60, 3},
    {"sleeper", 440'000'000, 100'000'000, 45, 2},
    {"zt5dd", 900'000'000, 180'000'000, 60, 3},
};
constexpr int LongSingleDecker = 6;
constexpr int FirstOfNewSeries = 8;
constexpr int HighDecker = 8;  // its id says "dd", but it has one deck
constexpr int DoubleDecker = 10;

constexpr int SleeperClass = 4;
constexpr float MoreSeatsInLongBody = 1.12f;
constexpr int FewestSeats = 8;
constexpr int SeatsForFacility = 2;
constexpr Rupiah PriceStep = 100'000;

const Body& BodyOf(const std::string& model) {
    return Bodies[CorvaKaroseri::BodyNumber(model)];
}

bool IsSleeper(const LayoutDef* layout) {
    return layout && layout->cls == SleeperClass;
}

// All that is chosen for the interior, added up.
OptionDef SumOf(const CorvaKaroseri::Interior& interior) {
    OptionDef sum;
    if (!interior) return sum;
    auto add = [&sum](const OptionDef& option) {
        sum.pricePerSeat += option.pricePerSeat;
        sum.pricePerBus += option.pricePerBus;
        sum.comfort += option.comfort;
        sum.days += option.days;
    };
    add(CorvaKaroseri::OptOf(CorvaKaroseri::Materials(), interior->material));
    add(CorvaKaroseri::OptOf(CorvaKaroseri::Motifs(), interior->motif));
    // The extras are taken by position, so their table must keep this order and hold at least
    // these three.
    const std::vector<OptionDef>& extras = CorvaKaroseri::Extras();
    if (interior->usb) add(extras[0]);
    if (interior->avod) add(extras[1]);
    if (interior->curtain) add(extras[2]);
    return sum;
}

const CoachbuilderDef* BuilderFor(const CorvaKaroseri::Interior& interior) {
    return interior ? CorvaKaroseri::BuilderOf(interior->builder) : nullptr;
}

int ExtraDays(const std::string& chassis) {
    const ChassisDef* row = CorvaKaroseri::ChassisOf(chassis);
    return row ? row->extraDays : 0;
}

}  // namespace

const ChassisDef* CorvaKaroseri::ChassisOf(const std::string& id) {
    return WithId(Chassis(), id);
}

const LayoutDef* CorvaKaroseri::LayoutOf(const std::string& id) {
    return WithId(Layouts(), id);
}

const CoachbuilderDef* CorvaKaroseri::BuilderOf(const std::string& id) {
    return WithId(Builders(), id);
}

const CoachbuilderDef* CorvaKaroseri::MakerOf(const std::string& model) {
    // Where several make the same body, the order of the table decides.
    for (const CoachbuilderDef& builder : Builders()) {
        if (BuilderMakes(&builder, model)) return &builder;
    }
    return nullptr;
}

const OptionDef& CorvaKaroseri::OptOf(
    const std::vector<OptionDef>& options, const std::string& id) {
    const OptionDef* option = WithId(options, id);
    // The list must not be empty. The first row is what an unknown id is charged for, so it should
    // be the plain, free choice.
    return option ? *option : options.front();
}

int CorvaKaroseri::BodyNumber(const std::string& model) {
    // The search compares the text, not the pointers, because model is a std::string. An empty
    // model finds row 0 and so counts as unknown.
    const Body* found = std::ranges::find(Bodies, model, &Body::model);
    return found == std::end(Bodies) ? 0 : int(found - Bodies);
}

bool CorvaKaroseri::IsDD(const std::string& model) {
    return BodyNumber(model) == DoubleDecker;
}

bool CorvaKaroseri::IsLong(const std::string& model) {
    return BodyNumber(model) == LongSingleDecker || IsDD(model);
}

float CorvaKaroseri::FuelMul(const std::string& model) {
    // The double-decker has to be asked for first, since IsLong is true for it as well and would
    // give 0.9.
    if (IsDD(model)) return 0.82f;
    return IsLong(model) ? 0.9f : 1;
}

Rupiah CorvaKaroseri::BodyPriceOf(const std::string& model) {
    return BodyOf(model).price;
}

Rupiah CorvaKaroseri::AcPriceOf(const std::string& model) {
    return BodyOf(model).airConditioning;
}

bool CorvaKaroseri::Fits(const std::string& model, const std::string& chassis) {
    const ChassisDef* below = ChassisOf(chassis);
    const Body& body = BodyOf(model);
    // The axles must be equal, not just enough. For example zt1 has two axles and a super high
    // deck, so of the two-axle chassis only the premium one will do.
    return below && below->axles == body.axles && (below->premium || !body.superHighDeck);
}

bool CorvaKaroseri::InProduction(const std::string& model) {
    // An unknown model has number 0 and stays below either bound.
    return BodyNumber(model) >= (NewSeriesOnly ? FirstOfNewSeries : 1);
}

bool CorvaKaroseri::Orderable(const std::string& model, const std::string& chassis) {
    return InProduction(model) && Fits(model, chassis);
}

bool CorvaKaroseri::BuilderMakes(const CoachbuilderDef* builder, const std::string& model) {
    if (!builder) return false;
    const std::vector<int>& made = NewSeriesOnly ? builder->bodies : builder->bodiesV1;
    // No list holds a 0, so nobody makes an unknown model.
    return std::ranges::count(made, BodyNumber(model)) > 0;
}

bool CorvaKaroseri::LayoutFits(const std::string& model, const LayoutDef* layout) {
    return layout && layout->dd == IsDD(model);
}

bool CorvaKaroseri::LayoutOnChassis(const LayoutDef* layout, const std::string& chassis) {
    if (!layout) return false;
    // The finer layouts are barred from leaf springs. An unknown chassis bars nothing here; Fits
    // is what turns it down.
    const bool fine = IsSleeper(layout) || layout->id == "vip22" || layout->id == "supereks21";
    const ChassisDef* below = ChassisOf(chassis);
    return !fine || !below || below->suspension != "Leaf spring";
}

std::vector<int> CorvaKaroseri::SeatOptions(const std::string& model, const LayoutDef* layout) {
    if (!layout) return {};
    std::vector<int> options = layout->seats;
    // The double-decker's layout lists its real seats already, so it isn't stretched. In a long
    // single-decker 59 seats become 66.08, rounded to 66.
    if (IsLong(model) && !layout->dd) {
        for (int& seats : options)
            seats = HalfEven<int>(float(seats) * MoreSeatsInLongBody);
    }
    return options;
}

int CorvaKaroseri::FinalSeats(int seats, bool toilet, bool smoking) {
    // Each facility counts as 1 when present. With both, 22 seats leave 18, but 10 leave 8 and not
    // 6.
    return std::max(FewestSeats, seats - SeatsForFacility * (toilet + smoking));
}

float CorvaKaroseri::Comfort(const LayoutDef* layout, int seatIndex, int seatOptions,
    const ChassisDef* chassis, bool toilet, bool smoking) {
    // Fewer seats leave more room for each.
    float comfort = 0;
    if (seatOptions > 1) {
        // The options run from most seats to fewest, so a higher index means more room. Three
        // options give -0.04, 0 and 0.04. A single one gives no change, and the check above also
        // avoids dividing by zero.
        comfort = std::clamp(float(seatIndex) / float(seatOptions - 1), 0.0f, 1.0f) * 0.08f - 0.04f;
    }
    comfort += layout ? layout->comfort : 0.5f;
    if (chassis) comfort += chassis->comfortMod;
    if (toilet) comfort += 0.03f;
    if (smoking) comfort += 0.02f;
    return std::clamp(comfort, 0.2f, 0.98f);
}

float CorvaKaroseri::InteriorComfort(
    const Interior& interior, const LayoutDef* layout, const std::string& model) {
    float comfort = SumOf(interior).comfort;
    if (const CoachbuilderDef* builder = BuilderFor(interior)) {
        comfort += builder->comfortAdd;
        // The sleeper is known by its layout, not by the model of that name. The specialist's
        // bonus comes on top of the usual one.
        const bool special = IsSleeper(layout) || IsDD(model) || BodyNumber(model) == HighDecker;
        if (builder->sleeperDdSpecialist && special) comfort += builder->specialistAdd;
    }
    return comfort;
}

Rupiah CorvaKaroseri::InteriorPrice(const Interior& interior, int seats) {
    const OptionDef sum = SumOf(interior);
    return sum.pricePerSeat * seats + sum.pricePerBus;
}

Rupiah CorvaKaroseri::OrderPrice(const std::string& model, const LayoutDef* layout, int seats,
    bool toilet, bool smoking, const Interior& interior) {
    // A good name costs more for body and seats; the rest costs the same everywhere.
    const CoachbuilderDef* builder = BuilderFor(interior);
    const double priceMul = builder ? builder->priceMul : 1;
    const Rupiah base = BodyPriceOf(model) + (layout ? layout->seatPrice * seats : 0);
    // Only this part is rounded, to steps of 100,000, with halves going to the even step. Sleeper
    // with 59 economy seats is 546,200,000; times 1.25 that makes 6827.5 steps, so 6828, or
    // 682,800,000.
    const Rupiah body = HalfEven(priceMul * double(base) / PriceStep) * PriceStep;
    return body + AcPriceOf(model) + (toilet ? ToiletPrice : 0) + (smoking ? SmokingPrice : 0) +
           InteriorPrice(interior, seats);
}

int CorvaKaroseri::RealWorkDays(
    const std::string& model, const LayoutDef* layout, const Interior& interior) {
    return BodyOf(model).workDays + (IsSleeper(layout) ? 5 : 0) + SumOf(interior).days;
}

int CorvaKaroseri::BuildDays(
    const std::string& model, const std::string& chassis, const LayoutDef* layout) {
    // Neither the body's working days nor a queue counts here. A double-decker on a chassis with 2
    // extra days takes 7 + 2 + 1 = 10.
    return (IsDD(model) ? 7 : 4) + ExtraDays(chassis) + (layout && layout->cls > 2 ? 1 : 0);
}

int CorvaKaroseri::BuildDays(const std::string& model, const std::string& chassis,
    const LayoutDef* layout, const Interior& interior) {
    const CoachbuilderDef* builder = BuilderFor(interior);
    // Made to order, the queue comes before the work: zt5dd with 60 days, a queue of 6 and 1 extra
    // day for the chassis takes 67.
    return RealWorkDays(model, layout, interior) + (builder ? builder->queueDays : 0) +
           ExtraDays(chassis);
}

// TX
const char* CorvaKaroseri::StageOf(const KaroseriOrder& order, int day) {
    const int start = order.orderDay + order.queueDays;
    if (day < start) return "In the coachbuilder queue";

    // The max keeps an order that is ready on its starting day from dividing by zero.
    const float done = float(day - start) / float(std::max(1, order.readyDay - start));
    float end = 0;
    for (const Stage& stage : Stages) {
        end += stage.share;
        // A stage ends where its share is used up, so day 3 of 50, at 0.06, is already in the
        // second one. From the ready day on no sum is greater, and the last stage stays.
        if (end > done) return stage.name;
    }
    return Stages.back().name;
}
