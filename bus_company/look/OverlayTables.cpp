/*
 * Turns a set of weekdays into words, and tells for a town at which zoom step of the map its name
 * appears and on which side of its dot. The lists below are the only data for the towns:
 * LabelledFrom reads the first three and LabelSide the other four, so a town may stand in one of
 * each kind. Bondowoso, for instance, appears from step 3 on and is written to the right. Nothing
 * here keeps state, so the calls may come in any order.
 */
#include "bus_company/look/OverlayTables.h"

#include "bus_company/sim/CorvaSim.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <span>

namespace {

constexpr std::string_view MajorCities[] = {"Jakarta", "Bandung", "Semarang", "Yogyakarta",
    "Surabaya", "Malang", "Denpasar", "Palembang", "Medan", "Padang", "Pekanbaru", "Jambi",
    "Bandar Lampung", "Bengkulu", "Solo", "Cirebon", "Banda Aceh"};
constexpr std::string_view SmallTowns[] = {"Pandaan", "Jombang", "Tegal", "Merak", "Bakauheni",
    "Gilimanuk", "Padangbai", "Lembar", "Nganjuk", "Sragen", "Bondowoso", "Rembang", "Wonogiri",
    "Pati", "Labuan", "Pandeglang", "Rangkasbitung", "Karawang", "Purwakarta", "Subang",
    "Indramayu", "Sumedang", "Kuningan", "Ciamis", "Pelabuhan Ratu", "Batang", "Purworejo",
    "Banjarnegara", "Blora", "Cepu", "Ngawi", "Liwa", "Krui", "Menggala", "Baturaja", "Kayu Agung",
    "Prabumulih", "Muara Enim", "Lahat", "Pagar Alam", "Sekayu", "Curup", "Manna", "Mukomuko",
    "Sarolangun", "Bangko", "Sungai Penuh", "Kuala Tungkal", "Solok", "Payakumbuh", "Pariaman",
    "Painan", "Lubuk Sikaping", "Rengat", "Bangkinang", "Duri", "Siak", "Pangkalan Kerinci",
    "Bagan Siapiapi", "Kisaran", "Tebing Tinggi", "Kabanjahe", "Sidikalang", "Balige", "Tarutung",
    "Kotapinang", "Panyabungan", "Langsa", "Bireuen", "Sigli", "Meulaboh", "Takengon", "Kutacane",
    "Tapaktuan", "Subulussalam", "Muara Bungo", "Kotabumi", "Rantau Prapat", "Padang Sidempuan",
    "Sambas", "Bengkayang", "Ngabang", "Sanggau", "Sekadau", "Nanga Pinoh", "Putussibau",
    "Sukadana", "Nanga Bulik", "Kuala Pembuang", "Kasongan", "Buntok", "Muara Teweh", "Pelaihari",
    "Rantau", "Kandangan", "Amuntai", "Tanjung", "Kuala Kapuas", "Tanah Grogot", "Sendawar",
    "Sangatta", "Malinau", "Jeneponto", "Bantaeng", "Sinjai", "Barru", "Sidrap", "Soppeng",
    "Enrekang", "Majene", "Pasangkayu", "Masamba", "Malili", "Sorowako", "Donggala", "Parigi",
    "Tentena", "Bungku", "Ampana", "Tolitoli", "Buol", "Marisa", "Kasipute", "Amurang", "Pinrang",
    "Selong", "Taliwang", "Dompu", "Ruteng", "Bajawa", "Larantuka", "Soe", "Kefamenanu", "Atambua",
    "Negara", "Tabanan", "Amlapura", "Anyer", "Malingping", "Cianjur", "Cikampek", "Pemalang",
    "Bumiayu", "Majenang", "Gombong", "Kutoarjo", "Wonosari", "Demak", "Purwodadi", "Lasem",
    "Caruban", "Kertosono", "Babat", "Kepanjen", "Kraksaan", "Genteng", "Kota Agung",
    "Blambangan Umpu", "Muaradua", "Kepahiang", "Arga Makmur", "Muara Bulian", "Muara Tebo",
    "Teluk Kuantan", "Tembilahan", "Pasir Pengaraian", "Lubuk Basung", "Simpang Empat",
    "Aek Kanopan", "Kuala Simpang", "Lhoksukon", "Calang", "Blangkejeren", "Sipirok", "Pangururan"};
// So close to a larger one that their names would cover each other.
constexpr std::string_view CrowdedTowns[] = {"Pasuruan", "Trenggalek", "Temanggung", "Batu",
    "Sampang", "Lamongan", "Bangkalan", "Depok", "Bekasi", "Tangerang", "Cilegon", "Gresik",
    "Binjai", "Gowa", "Martapura", "Tomohon", "Kendal", "Brebes", "Klaten", "Boyolali", "Salatiga",
    "Mojokerto", "Sidoarjo", "Purbalingga", "Pringsewu", "Metro", "Takalar", "Pangkep", "Maros",
    "Tenggarong", "Mempawah", "Praya", "Kalianda", "Tanjung Balai", "Sawahlunto", "Batusangkar",
    "Majalengka", "Banjar", "Magetan", "Kuta", "Nusa Dua", "Gianyar", "Ubud", "Bangli", "Klungkung",
    "Slawi", "Ungaran", "Ambarawa", "Sukoharjo", "Karanganyar", "Pare", "Lawang", "Bangil",
    "Lubuk Pakam", "Stabat"};

// These four only move a name and have no say in when it appears. LabelSide asks them from top to
// bottom, so a town written into two of them would follow the upper one.
constexpr std::string_view LeftOfDot[] = {"Trenggalek", "Batu", "Jepara", "Banjarmasin"};
constexpr std::string_view RightOfDot[] = {
    "Temanggung", "Pasuruan", "Sumenep", "Bondowoso", "Banjarbaru"};
constexpr std::string_view BelowDot[] = {"Negara", "Kraksaan", "Genteng", "Tulungagung",
    "Pamekasan", "Pacitan", "Wonogiri", "Lumajang", "Lembar", "Kayangan", "Sumbawa Besar"};
constexpr std::string_view AboveDot[] = {"Sampang", "Sragen", "Nganjuk", "Bojonegoro", "Pati",
    "Rembang", "Mataram", "Padangbai", "Bangkalan", "Lamongan"};

// Compares whole names, letter for letter. "Tanjung" does not match "Tanjung Balai", and a name
// spelt otherwise than in the city data matches nothing and gets the defaults.
bool Holds(std::span<const std::string_view> towns, std::string_view city) {
    return std::ranges::count(towns, city) > 0;
}

}  // namespace

// Bit 0 of the mask is Sunday and bit 6 Saturday, so 62 (bits 1 to 5) becomes "Mon–Fri" and 65
// (bits 0 and 6) "Sat–Sun".
std::string OverlayTables::DaysText(int mask) {
    mask &= CorvaSim::EveryDay;
    // No day chosen counts as no limit, so 0 reads the same as a full week.
    if (mask == 0 || mask == CorvaSim::EveryDay) return TX::T("Every day");
    if (mask == CorvaSim::Weekdays) return TX::T("Mon") + "–" + TX::T("Fri");
    if (mask == CorvaSim::Weekends) return TX::T("Sat") + "–" + TX::T("Sun");

    std::string text;
    // Goes by DayOrder and not by the bits, which puts Sunday last: 3 gives "Mon, Sun".
    for (const int day : DayOrder) {
        if (CorvaSim::MaskHas(mask, day)) text += (text.empty() ? "" : ", ") + TX::T(DayShort[day]);
    }
    return text;
}

// The result is an index into MapZoomW. At step 5, for example, the picture is 10.74 times as wide
// as the view.
int OverlayTables::LabelledFrom(std::string_view city) {
    if (Holds(MajorCities, city)) return 0;
    if (Holds(CrowdedTowns, city)) return 5;
    // A town that is in none of the three lists gets step 2. A new town of the city data therefore
    // shows up early until it is written into a list.
    return Holds(SmallTowns, city) ? 3 : 2;
}

OverlayTables::Side OverlayTables::LabelSide(std::string_view city) {
    if (Holds(LeftOfDot, city)) return Side::Left;
    if (Holds(RightOfDot, city)) return Side::Right;
    if (Holds(BelowDot, city)) return Side::Below;
    return Holds(AboveDot, city) ? Side::Above : Side::Usual;
}
