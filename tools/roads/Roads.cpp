#include "tools/roads/Roads.h"

#include "bus_company/sim/tables/Geography.h"
#include "tools/roads/Names.h"

#include <algorithm>
#include <map>
#include <span>
#include <utility>

namespace {

// Speeds are those of a bus on a whole trip, with traffic and a meal on the way.
struct Kind {
    float bends;  // how much longer than a usual road
    float kmPerHour;
    float tollPerKm;
};
constexpr Kind Motorway{0.87f, 75, 950};
constexpr Kind Road{1, 48, 0};
constexpr Kind HillRoad{1.1f, 43, 0};  // and most of those outside Java and Bali

constexpr const char* Motorways[] = {
    "Merak, Cilegon, Serang, Tangerang, Jakarta",
    "Jakarta, Depok, Bogor",
    "Jakarta, Bekasi, Karawang, Cikampek, Subang, Majalengka, Cirebon",
    "Cirebon, Brebes, Tegal, Pemalang, Pekalongan, Batang, Kendal, Semarang",
    "Cikampek, Purwakarta, Bandung, Sumedang, Majalengka",
    "Semarang, Ungaran, Salatiga, Boyolali, Solo, Sragen, Ngawi",
    "Ngawi, Caruban, Nganjuk, Kertosono, Jombang, Mojokerto, Surabaya, Gresik",
    "Surabaya, Sidoarjo, Pandaan, Lawang, Malang",
    "Sidoarjo, Bangil, Pasuruan, Probolinggo",

    "Bakauheni, Kalianda, Bandar Lampung, Menggala, Kayu Agung, Palembang, Prabumulih",
    "Bangkinang, Pekanbaru, Duri, Dumai",
    "Stabat, Binjai, Medan, Lubuk Pakam, Tebing Tinggi, Kisaran",
    "Tebing Tinggi, Pematangsiantar",
    "Sigli, Banda Aceh",

    "Balikpapan, Samarinda",
    "Manado, Bitung",
};

constexpr const char* Roads[] = {
    "Cilegon, Anyer, Labuan, Malingping, Pelabuhan Ratu, Sukabumi",
    "Serang, Pandeglang, Labuan",
    "Serang, Rangkasbitung, Pandeglang",
    "Rangkasbitung, Malingping",
    "Rangkasbitung, Bogor, Sukabumi, Cianjur, Bandung",
    "Bogor, Cianjur",
    "Purwakarta, Subang, Bandung",
    "Cikampek, Indramayu, Cirebon",
    "Bandung, Garut, Tasikmalaya, Ciamis, Banjar, Majenang, Purwokerto",
    "Bandung, Tasikmalaya",
    "Banjar, Pangandaran",
    "Majenang, Cilacap",
    "Cirebon, Kuningan, Ciamis",
    "Majalengka, Kuningan",
    "Tegal, Slawi, Bumiayu, Purwokerto, Cilacap",
    "Brebes, Bumiayu",
    "Purwokerto, Purbalingga, Banjarnegara, Wonosobo, Temanggung, Magelang",
    "Pemalang, Purbalingga",
    "Purwokerto, Gombong, Kebumen, Kutoarjo, Purworejo, Yogyakarta",
    "Cilacap, Gombong",
    "Purworejo, Magelang, Yogyakarta, Klaten, Solo",
    "Wonosobo, Purworejo",
    "Magelang, Ambarawa, Ungaran",
    "Ambarawa, Salatiga",
    "Kendal, Temanggung, Ambarawa",
    "Yogyakarta, Wonosari, Wonogiri, Pacitan",
    "Wonosari, Pacitan",
    "Solo, Sukoharjo, Wonogiri, Ponorogo",
    "Solo, Karanganyar, Magetan, Madiun",
    "Semarang, Demak, Kudus, Pati, Rembang, Lasem, Tuban, Babat, Lamongan, Gresik",
    "Kudus, Jepara, Demak",
    "Demak, Purwodadi, Blora, Cepu, Bojonegoro, Babat",
    "Semarang, Purwodadi, Solo",
    "Blora, Rembang",
    "Cepu, Ngawi, Madiun, Ponorogo, Trenggalek, Tulungagung, Blitar, Kepanjen, Malang",
    "Ngawi, Magetan, Ponorogo, Pacitan, Trenggalek",
    "Madiun, Caruban",
    "Tuban, Bojonegoro, Nganjuk",
    "Nganjuk, Kediri, Blitar",
    "Kertosono, Kediri, Tulungagung",
    "Jombang, Pare, Kediri",
    "Jombang, Babat",
    "Mojokerto, Lamongan",
    "Mojokerto, Batu",
    "Malang, Batu, Pare, Blitar",
    "Kepanjen, Lumajang, Jember, Genteng, Banyuwangi",
    "Probolinggo, Lumajang",
    "Probolinggo, Kraksaan, Situbondo, Banyuwangi",
    "Situbondo, Bondowoso, Jember",
    "Surabaya, Bangkalan, Sampang, Pamekasan, Sumenep",

    "Gilimanuk, Negara, Tabanan, Denpasar, Kuta, Nusa Dua",
    "Gilimanuk, Singaraja, Amlapura",
    "Singaraja, Denpasar, Gianyar, Klungkung, Padangbai, Amlapura",
    "Denpasar, Ubud, Gianyar, Bangli, Singaraja",
};

constexpr const char* HillRoads[] = {
    // Nusa Tenggara
    "Lembar, Mataram, Praya, Selong, Kayangan",
    "Lembar, Praya",
    "Taliwang, Poto Tano, Sumbawa Besar, Dompu, Bima, Sape",
    "Labuan Bajo, Ruteng, Bajawa, Ende, Maumere, Larantuka",
    "Kupang, Soe, Kefamenanu, Atambua",

    // Sumatra
    "Kalianda, Metro, Kotabumi, Blambangan Umpu, Baturaja, Muara Enim, Lahat, Lubuklinggau",
    "Lubuklinggau, Sarolangun, Bangko, Muara Bungo, Sawahlunto, Solok, Padang",
    "Bandar Lampung, Metro, Menggala",
    "Bandar Lampung, Pringsewu, Kota Agung, Krui, Manna, Bengkulu, Arga Makmur, Mukomuko, Painan",
    "Krui, Liwa, Kotabumi",
    "Liwa, Muaradua, Baturaja, Prabumulih, Muara Enim",
    "Manna, Pagar Alam, Lahat",
    "Lubuklinggau, Curup, Kepahiang, Bengkulu",
    "Palembang, Sekayu, Lubuklinggau",
    "Palembang, Jambi, Rengat, Pangkalan Kerinci, Pekanbaru",
    "Jambi, Muara Bulian, Muara Tebo, Muara Bungo",
    "Muara Bulian, Sarolangun",
    "Jambi, Kuala Tungkal, Tembilahan, Rengat, Teluk Kuantan, Bangkinang",
    "Teluk Kuantan, Sawahlunto",
    "Mukomuko, Sungai Penuh, Bangko",
    "Sungai Penuh, Solok, Batusangkar, Payakumbuh",
    "Painan, Padang, Pariaman, Lubuk Basung, Simpang Empat, Panyabungan",
    "Padang, Bukittinggi, Payakumbuh, Bangkinang, Pasir Pengaraian",
    "Lubuk Basung, Bukittinggi, Lubuk Sikaping, Panyabungan, Padang Sidempuan, Sipirok, Tarutung",
    "Bukittinggi, Batusangkar",
    "Pangkalan Kerinci, Siak, Pekanbaru",
    "Siak, Dumai",
    "Bagan Siapiapi, Duri, Kotapinang, Rantau Prapat, Aek Kanopan, Kisaran, Tanjung Balai",
    "Padang Sidempuan, Kotapinang",
    "Padang Sidempuan, Sibolga, Tarutung, Balige, Parapat, Pematangsiantar",
    "Balige, Pangururan, Sidikalang",
    "Medan, Kabanjahe, Sidikalang, Subulussalam, Tapaktuan, Meulaboh, Calang, Banda Aceh",
    "Kabanjahe, Pematangsiantar",
    "Kabanjahe, Kutacane, Blangkejeren, Takengon, Bireuen",
    "Stabat, Kuala Simpang, Langsa, Lhoksukon, Lhokseumawe, Bireuen, Sigli",

    // Kalimantan
    "Pontianak, Mempawah, Singkawang, Sambas",
    "Singkawang, Bengkayang, Ngabang",
    "Mempawah, Ngabang, Sanggau, Sekadau, Sintang, Putussibau",
    "Pontianak, Sanggau",
    "Sintang, Nanga Pinoh, Nanga Bulik",
    "Sanggau, Sukadana, Ketapang, Nanga Bulik, Pangkalan Bun, Sampit, Kasongan, Palangka Raya",
    "Sampit, Kuala Pembuang",
    "Palangka Raya, Kuala Kapuas, Banjarmasin, Banjarbaru, Martapura, Rantau, Kandangan, Barabai",
    "Palangka Raya, Buntok, Muara Teweh, Sendawar, Tenggarong, Samarinda",
    "Kandangan, Amuntai, Tanjung, Buntok",
    "Barabai, Tanjung, Tanah Grogot, Balikpapan",
    "Banjarbaru, Pelaihari, Batulicin, Tanah Grogot, Nusantara, Balikpapan",
    "Nusantara, Samarinda, Bontang, Sangatta, Tanjung Redeb, Tanjung Selor, Malinau",

    // Sulawesi
    "Makassar, Maros, Pangkep, Barru, Parepare, Pinrang, Polewali, Majene, Mamuju, Pasangkayu",
    "Pasangkayu, Donggala, Palu, Parigi, Poso, Ampana, Luwuk",
    "Makassar, Gowa, Takalar, Jeneponto, Bantaeng, Bulukumba, Sinjai, Bone, Sengkang, Palopo",
    "Maros, Bone",
    "Barru, Soppeng, Sengkang, Sidrap, Parepare",
    "Sidrap, Enrekang, Toraja, Palopo, Masamba, Malili, Sorowako",
    "Pinrang, Enrekang",
    "Malili, Tentena, Poso",
    "Malili, Bungku, Kendari",
    "Malili, Kolaka, Kendari",
    "Kolaka, Kasipute, Kendari",
    "Bungku, Luwuk",
    "Parigi, Tolitoli, Buol, Marisa",
    "Parigi, Marisa, Gorontalo, Kotamobagu, Amurang, Tomohon, Manado",
    "Gorontalo, Amurang, Manado",
};

struct Ferry {
    const char* from;
    const char* to;
    float hours;  // with the queue
    Rupiah fare;  // for the bus and all in it
};
constexpr Ferry Ferries[] = {
    {"Merak", "Bakauheni", 2.5f, 1'100'000},
    {"Banyuwangi", "Gilimanuk", 1.3f, 400'000},
    {"Padangbai", "Lembar", 5.5f, 1'700'000},
    {"Kayangan", "Poto Tano", 2, 800'000},
    {"Sape", "Labuan Bajo", 7, 2'400'000},
    {"Bone", "Kolaka", 9, 2'600'000},
};

struct Onward {
    const Geography::City* to;
    float km;
    float hours;
    float toll;
};
using Network = std::map<const Geography::City*, std::vector<Onward>>;

Network BuildNetwork() {
    Network network;
    auto join = [&network](
                    std::string_view a, std::string_view b, float km, float hours, float toll) {
        const Geography::City* from = Geography::CityNamed(a);
        const Geography::City* to = Geography::CityNamed(b);
        network[from].push_back({to, km, hours, toll});
        network[to].push_back({from, km, hours, toll});
    };
    auto joinAll = [&join](std::span<const char* const> roads, const Kind& kind) {
        for (const char* road : roads) {
            const std::vector<std::string> towns = Names(road);
            for (size_t i = 1; i < towns.size(); i++) {
                const float km = Geography::RoadKm(towns[i - 1], towns[i]) * kind.bends;
                join(towns[i - 1], towns[i], km, km / kind.kmPerHour, km * kind.tollPerKm);
            }
        }
    };
    joinAll(Motorways, Motorway);
    joinAll(Roads, Road);
    joinAll(HillRoads, HillRoad);
    for (const Ferry& ferry : Ferries)
        join(
            ferry.from, ferry.to, Geography::RoadKm(ferry.from, ferry.to), ferry.hours, ferry.fare);
    return network;
}

}  // namespace

std::vector<Stretch> AllStretches() {
    std::vector<Stretch> stretches;
    for (std::span<const char* const> roads :
        {std::span<const char* const>(Motorways), {Roads}, {HillRoads}}) {
        for (const char* road : roads) {
            const std::vector<std::string> towns = Names(road);
            for (size_t i = 1; i < towns.size(); i++)
                stretches.push_back({towns[i - 1], towns[i]});
        }
    }
    for (const Ferry& ferry : Ferries)
        stretches.push_back({ferry.from, ferry.to, true});
    return stretches;
}

std::vector<Way> WaysFrom(std::string_view city) {
    static const Network network = BuildNetwork();

    std::vector<Way> ways;
    std::map<const Geography::City*, bool> done;
    std::vector<Way> open{{.towns = {std::string(city)}}};
    while (!open.empty()) {
        const auto nearest = std::ranges::min_element(open, {}, &Way::hours);
        const Way way = *nearest;
        open.erase(nearest);
        const Geography::City* at = Geography::CityNamed(way.towns.back());
        if (std::exchange(done[at], true)) continue;
        if (way.towns.size() > 1) ways.push_back(way);
        for (const Onward& stretch : network.at(at)) {
            if (done[stretch.to]) continue;
            Way& longer = open.emplace_back(way);
            longer.km += stretch.km;
            longer.hours += stretch.hours;
            longer.toll += stretch.toll;
            longer.towns.emplace_back(stretch.to->name);
        }
    }
    return ways;
}
