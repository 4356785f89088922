#include "bus_company/bodywork/CorvaLivery.h"

#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/bodywork/BusPaint.h"
#include "bus_company/bodywork/CorvaUnderglowNight.h"
#include "bus_company/bodywork/Nicknames.h"
#include "bus_company/bodywork/TruckLED.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Files.h"
#include "vehicles/parts/OwnPicture.h"

#include <algorithm>
#include <set>

int CorvaLivery::Effective(const CorvaSave& save, const BusState& bus) {
    const int livery = bus.livery == FollowFleet ? save.fleetLivery : bus.livery;
    return livery == Default && DefaultLivery < Count() ? DefaultLivery : livery;
}

bool CorvaLivery::GlassCustom(const CorvaSave& save, const BusState& bus) {
    const bool off = bus.livery == FollowFleet ? save.fleetCustomGlassOff : bus.customGlassOff;
    return IsCustom(Effective(save, bus)) && !off;
}

void CorvaLivery::Apply(Object& bus, const CorvaSave& save, const BusState& record) {
    ShowCompany(save);
    int livery = Effective(save, record);
    // A picture that has gone from the disk leaves the bus as a new company paints it.
    if (IsCustom(livery) && !HasFile(livery)) livery = DefaultLivery;
    if (IsCustom(livery)) ReadAgainIfChanged(livery);
    auto& paint = bus.GetOrAdd<BusPaint>();
    const bool known = IsCustom(livery) || (livery >= 0 && livery < Count());
    const bool onGlass = IsCustom(livery) && GlassCustom(save, record);
    if (known)
        paint.Wear(livery, onGlass);
    else
        paint.TakeOff();

    CorvaUnderglowNight::SetMode(bus, record.underglowMode);
    TruckLED::Apply(bus, save, record);
    WriteCompany(bus, save, livery);
    auto* lettering = bus.Get<BusLettering>();
    if (!lettering) return;
    lettering->WriteNumber(record.plate);
    const Scheme& scheme = SchemeOf(livery);
    const std::string& font = save.nameFont.empty() ? scheme.font : save.nameFont;
    lettering->WriteNickname(onGlass ? "" : NicknameOf(record),
        NicknameColour(record, scheme.onFlank), record.nickFont.empty() ? font : record.nickFont);
}

const CorvaLivery::Scheme& CorvaLivery::SchemeOf(int livery) {
    static const Scheme own;
    return livery >= 0 && livery < Count() ? Schemes[livery] : own;
}

// Whoever paints his bus himself has room for the company's name in his own picture.
void CorvaLivery::WriteCompany(Object& bus, const CorvaSave& save, int livery) {
    const Scheme& scheme = SchemeOf(livery);
    const bool fontOfLivery = save.nameFont.empty();
    if (auto* lettering = bus.Get<BusLettering>())
        lettering->Write(IsCustom(livery) ? "" : save.companyName,
            {.onFlank = scheme.onFlank,
                .onNose = scheme.onNose,
                .onGlass = NicknameColour(BusState(), scheme.onFlank),
                .font = fontOfLivery ? scheme.font : save.nameFont,
                .slanted = fontOfLivery && scheme.slanted});
}

// The pictures of another company bear the same numbers. Strangers in the street have none.
void CorvaLivery::ShowCompany(const CorvaSave& save) {
    const int now = CorvaSim::I ? CorvaSim::I->S.modTag : save.modTag;
    if (now < 1 || std::exchange(company, now) == now) return;
    Forget(IsCustom);
}

void CorvaLivery::ReadAgainIfChanged(int livery) {
    LiveryPicture& picture = Picture(livery);
    const int64_t written = Files::LastWrite(WornFile(livery));
    if (std::exchange(picture.written, written) != written && picture.Whole()) picture.Shrink();
}

std::map<int, LiveryPicture>& CorvaLivery::Pictures() {
    static std::map<int, LiveryPicture>& pictures = *new std::map<int, LiveryPicture>;
    return pictures;
}

LiveryPicture& CorvaLivery::Picture(int livery) {
    constexpr uint32_t Primer = 0xFFD8E2E8;  // until a file has been read
    LiveryPicture& picture = Pictures()[livery];
    if (picture.Begun()) return picture;
    if (IsCustom(livery))
        picture.Begin("Livery " + std::to_string(livery), PictureData::Filled(1, 1, Primer));
    else
        picture.Begin(Schemes[livery].name + " on buses",
            Draw(Schemes[livery].name, LiveryPicture::SmallSide));
    return picture;
}

std::function<PictureData()> CorvaLivery::MakerOf(int livery) {
    constexpr int WholeSide = 2048;
    if (IsCustom(livery)) return [file = WornFile(livery)] { return OwnPicture::Read(file); };
    return [draw = Draw, name = Schemes[livery].name] { return draw(name, WholeSide); };
}

void CorvaLivery::Finish(int livery, LiveryPicture::Drawn drawn) {
    if (drawn.whole.Empty()) {  // a broken file
        drawn.small = Draw(Schemes[DefaultLivery].name, LiveryPicture::SmallSide);
        drawn.whole = drawn.small;
    }
    if (!AmongNearest(Picture(livery))) drawn.whole = {};
    Picture(livery).Take(std::move(drawn));
    ShrinkIdle();
}

// From some way off a small picture is as good, and a whole one takes 21 MB.
constexpr size_t MostWhole = 4, MostIdle = 2;

bool CorvaLivery::AmongNearest(const LiveryPicture& picture) {
    return std::ranges::count_if(Pictures(), [&picture](const auto& each) {
        return each.second.Whole() && each.second.Away() < picture.Away();
    }) < int(MostWhole);
}

// Somebody who walks along a row of buses comes back to the same ones soon.
void CorvaLivery::ShrinkIdle() {
    std::vector<LiveryPicture*> whole;
    for (auto& [number, picture] : Pictures()) {
        if (picture.Whole()) whole.push_back(&picture);
    }
    std::ranges::sort(whole, {},
        [](const LiveryPicture* each) { return std::pair(each->Away(), -each->LastNear()); });
    size_t idle = 0;
    for (size_t i = 0; i < whole.size(); ++i) {
        const bool forgotten = whole[i]->Away() == INFINITY && ++idle > MostIdle;
        if (i >= MostWhole || forgotten) whole[i]->Shrink();
    }
}

void CorvaLivery::Trim(const CorvaSave& save) {
    std::set<int> worn{DefaultLivery, Effective(save, BusState())};
    for (const BusState& bus : save.buses)
        worn.insert(Effective(save, bus));
    Forget([&worn](int livery) { return !worn.contains(livery); });
}

void CorvaLivery::Forget(const std::function<bool(int livery)>& unneeded) {
    for (auto each = Pictures().begin(); each != Pictures().end();) {
        if (!unneeded(each->first)) {
            ++each;
            continue;
        }
        each->second.Destroy();
        each = Pictures().erase(each);
    }
}
