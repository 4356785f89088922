#include "content/town/houses/Places.h"

namespace {

// A bay beside the street is for loading by hand; at a dock the truck's rear stands before the
// door.
constexpr Premises All[] = {
    {"market", "Pasar Melati", {46, 42}, {0, 0, -5}, 90, AddMarket},
    {"building supplier", "Toko Bangunan Sumber Jaya", {34, 36}, {2, 0, -5}, 90,
        AddBuildingSupplier},
    {"minimarket", "Minimarket Lancar", {22, 28}, {0, 0, -5}, 90, AddMinimarket},
    {"furniture", "Mebel Jati Luhur", {28, 34}, {0, 0, -5}, 90, AddFurniture},
    {"restaurant", "Rumah Makan Selera Ibu", {28, 32}, {0, 0, -5}, 90, AddRestaurant},
    {"workshop", "Bengkel Maju Motor", {26, 32}, {0, 0, -5}, 90, AddWorkshop},
    {"school", "Sekolah Dasar Harapan", {46, 46}, {0, 0, -7}, 90, AddSchool},
    {"hospital", "Rumah Sakit Cahaya Melati", {50, 44}, {0, 0, -6}, 90, AddHospital},
    {"warehouse", "Gudang Samudra", {42, 48}, {0, 0, -14}, 0, AddWarehouse},
    {"textile works", "Tekstil Kencana", {52, 54}, {8, 0, -14}, 0, AddTextileWorks},
    {"rice depot", "Depo Beras Lumbira", {34, 40}, {6, 0, -12}, 0, AddRiceDepot},
    {"bakery", "Roti Mentari", {20, 28}, {0, 0, -5}, 90, AddBakery},
    {"post office", "Kantor Pos Taman Sari", {26, 30}, {0, 0, -5}, 90, AddPostOffice},
    {"terminal", "Terminal Bayu", {62, 50}, {0, 0, -7}, 90, AddTerminal},
    {"electronics", "Toko Elektronik Sinar Baru", {20, 28}, {0, 0, -5}, 90, AddElectronics},
    {"grocery", "Kelontong Bu Ratih", {20, 26}, {0, 0, -5}, 90, AddGrocery},
    {"pharmacy", "Apotek Husada", {20, 26}, {0, 0, -5}, 90, AddPharmacy},
    {"office", "Kantor Niaga Talvik", {28, 34}, {0, 0, -5}, 90, AddOffice},
    {"village hall", "Balai Desa Karang Asri", {32, 36}, {0, 0, -6}, 90, AddVillageHall},
    {"housing estate", "Perumahan Griya Melati", {37, 33}, {0, 0, -6}, 90, AddEstate},
    {"village", "Kampung Karang Asri", {36, 34}, {0, 0, -7}, 90, AddVillage},
    {"mosque", "Masjid Al Ikhsan", {36, 40}, {0, 0, -5}, 90, AddMosque},
    {"filling station", "SPBU Karang Asri", {40, 34}, {0, 0, -6}, 90, AddFillingStation},
};

}  // namespace

std::span<const Premises> AllPremises() {
    return All;
}

const Premises& PremisesOf(std::string_view kind) {
    for (const Premises& each : All) {
        if (each.kind == kind) return each;
    }
    return All[0];
}
