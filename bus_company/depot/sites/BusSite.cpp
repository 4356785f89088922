/*
 * Opens and closes places away from home, and tells where a branch's buses stand and which kind of
 * neighbourhood a town has. A site is built at its first Open and only switched on and off after
 * that.
 */
#include "bus_company/depot/sites/BusSite.h"

#include <algorithm>

void BusSite::Open(const std::string& title) {
    Owner().SetActive(true);
    // Marked as built even if no build is set, so build has to be there before the first Open. The
    // titles come afterwards, since build may add them.
    if (!std::exchange(built, true) && build) build(*this);
    for (const Ref<WorldText>& each : titles) {
        if (each) each->Set(title);
    }
    if (lights) lights->SetActive(true);
}

void BusSite::Close() {
    Owner().SetActive(false);
    if (lights) lights->SetActive(false);
}

float3 CorvaBranchSite::SlotPlace(int slot) {
    constexpr float Apart = 4.4f, First = -38, RowAZ = 4, RowBZ = 28;
    // Slot 25 is place 5 of the second row: x = -38 + 5 * 4.4 = -16, z = 28. Slot 40 falls on slot
    // 0 again.
    const int place = slot % 20;
    return {First + place * Apart, 0.02f, RowA(slot) ? RowAZ : RowBZ};
}

int CorvaBranchSite::ThemeFor(std::string_view city) {
    constexpr int Roadside = 2;
    // The position of a list is the theme's index in ThemeNames, so both must keep the same order.
    // Names have to match exactly, hence two spellings of some towns. Towns in no list count as
    // roadside.
    static const std::array<std::vector<std::string_view>, ThemeNames.size()> Cities{{
        {"Batam", "Bekasi", "Cikarang", "Gresik", "Jakarta", "Kudus", "Serang", "Tangerang"},
        {"Bakauheni", "Balikpapan", "Banda Aceh", "Bandar Lampung", "Banyuwangi", "Bitung",
            "Cilegon", "Gilimanuk", "Kendari", "Makassar", "Manado", "Mataram", "Medan", "Merak",
            "Padang", "Pare-Pare", "Parepare", "Semarang", "Surabaya"},
        {},
        {"Bandung", "Banjarmasin", "Bogor", "Bukittinggi", "Denpasar", "Gorontalo", "Malang",
            "Palu", "Pontianak", "Purwokerto", "Samarinda", "Solo", "Yogyakarta"},
        {"Bengkulu", "Jambi", "Mamuju", "Palangka Raya", "Palangkaraya", "Palembang",
            "Pangkalan Bun", "Pekanbaru", "Sampit"},
    }};
    const auto theme = std::ranges::find_if(
        Cities, [&](const auto& cities) { return std::ranges::count(cities, city) > 0; });
    return theme == Cities.end() ? Roadside : int(theme - Cities.begin());
}
