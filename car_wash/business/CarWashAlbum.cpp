#include "car_wash/business/CarWashAlbum.h"

#include "car_wash/business/ACWToast.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Customer.h"
#include "engine/base/TX.h"

namespace {

constexpr int NewPicture = 2;  // of the feed's icons

std::string KeyOf(const std::string& car, int dirt) {
    return car + "|" + std::to_string(dirt);
}

}  // namespace

CarWashSaveData& CarWashAlbum::Data() const {
    return *Get<CarWashSaveManager>()->Data;
}

int CarWashAlbum::Found() const {
    return int(Data().album.size());
}

bool CarWashAlbum::Has(const std::string& car, int dirt) const {
    return std::ranges::count(Data().album, KeyOf(car, dirt)) > 0;
}

bool CarWashAlbum::IsWholeRow(const std::string& car) const {
    for (int dirt = 0; dirt < std::ssize(Customer::DirtNames); ++dirt) {
        if (!Has(car, dirt)) return false;
    }
    return true;
}

void CarWashAlbum::Enter(const std::string& car, int dirt, const std::vector<std::string>& cars) {
    constexpr int Bonus = 20'000;
    if (Has(car, dirt)) return;
    Data().album.push_back(KeyOf(car, dirt));
    const std::string news = TX::F(
        "New album entry: {0} - {1}", TX::T(car), TX::T(Customer::DirtNames[size_t(dirt)]));
    ACWToast::Show(news);
    auto& save = *Get<CarWashSaveManager>();
    save.Activity(NewPicture, news);

    const int bit = 1 << (std::ranges::find(cars, car) - cars.begin());
    if (!(Data().albumRewardMask & bit) && IsWholeRow(car)) {
        Data().albumRewardMask |= bit;
        Get<CarWashLedger>()->Earn(Bonus, CarWashLedger::Extra);
        ACWToast::Show(
            TX::F("Album {0} complete! Bonus Rp 20.000", TX::T(car)), ACWToast::Tone::Good);
    }
    save.Save();
}
