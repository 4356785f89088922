/*
 * Keeps the provinces, towns and some itineraries of Indonesia as fixed tables and answers
 * questions about them. On first use BuildCities joins each town with its island and its place on
 * the map, and Cities keeps that list for the rest of the run. CityNamed indexes the same list by
 * name; IslandOf and RoadKm look their towns up through it. Nothing changes once it is built, so
 * the spans and pointers handed out stay valid. Names are compared letter by letter, so tables and
 * callers must spell a town or province alike.
 */
#include "bus_company/sim/tables/Geography.h"

#include "engine/base/Round.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <unordered_map>
#include <vector>

namespace {

using namespace Geography;

// ProvinceOrder hands out the rows in this order, which groups them by island in the same sequence
// as IslandRank. BuildCities finds the island of a town by the full name in the first column, so
// renaming a province here means renaming it in its entries of Towns as well. Kepulauan Riau and
// Kepulauan Bangka Belitung have no entry there, so no city belongs to them.
constexpr Province Provinces[] = {
    {"Aceh", "Aceh", "Sumatra"},
    {"Sumatera Utara", "Sumut", "Sumatra"},
    {"Sumatera Barat", "Sumbar", "Sumatra"},
    {"Riau", "Riau", "Sumatra"},
    {"Kepulauan Riau", "Kepri", "Sumatra"},
    {"Jambi", "Jambi", "Sumatra"},
    {"Sumatera Selatan", "Sumsel", "Sumatra"},
    {"Kepulauan Bangka Belitung", "Babel", "Sumatra"},
    {"Bengkulu", "Bengkulu", "Sumatra"},
    {"Lampung", "Lampung", "Sumatra"},
    {"Banten", "Banten", "Java"},
    {"DKI Jakarta", "DKI", "Java"},
    {"Jawa Barat", "Jabar", "Java"},
    {"Jawa Tengah", "Jateng", "Java"},
    {"DI Yogyakarta", "DIY", "Java"},
    {"Jawa Timur", "Jatim", "Java"},
    {"Bali", "Bali", "Bali"},
    {"Nusa Tenggara Barat", "NTB", "Nusa Tenggara"},
    {"Nusa Tenggara Timur", "NTT", "Nusa Tenggara"},
    {"Kalimantan Barat", "Kalbar", "Kalimantan"},
    {"Kalimantan Tengah", "Kalteng", "Kalimantan"},
    {"Kalimantan Selatan", "Kalsel", "Kalimantan"},
    {"Kalimantan Timur", "Kaltim", "Kalimantan"},
    {"Kalimantan Utara", "Kaltara", "Kalimantan"},
    {"Sulawesi Utara", "Sulut", "Sulawesi"},
    {"Gorontalo", "Gorontalo", "Sulawesi"},
    {"Sulawesi Tengah", "Sulteng", "Sulawesi"},
    {"Sulawesi Barat", "Sulbar", "Sulawesi"},
    {"Sulawesi Selatan", "Sulsel", "Sulawesi"},
    {"Sulawesi Tenggara", "Sultra", "Sulawesi"},
};

// A town as the table has it, before BuildCities adds the island and the position on the map.
struct Town {
    std::string_view name;
    // In degrees, longitude first; swapped numbers would compile just as well. East and north are
    // positive: Medan at 3.59 lies north of the equator, Denpasar at -8.65 south of it.
    float longitude, latitude;
};

// Large towns come first, so that the map writes their names before there is no room left.
const struct {
    // A province may have several entries, as Jawa Tengah does, because the order of the entries
    // and of the towns in them becomes the order of Cities. Merging the entries of a province or
    // sorting them would change which names the map gets first. A new town of little weight
    // belongs near the end.
    std::string_view province;
    std::initializer_list<Town> towns;
} Towns[] = {
    {"Banten", {{"Merak", 106, -5.93f}, {"Serang", 106.15f, -6.12f}}},
    {"DKI Jakarta", {{"Jakarta", 106.85f, -6.21f}}},
    {"Jawa Barat",
        {{"Bogor", 106.8f, -6.6f}, {"Sukabumi", 106.93f, -6.92f}, {"Bandung", 107.61f, -6.91f},
            {"Garut", 107.9f, -7.22f}, {"Cirebon", 108.55f, -6.73f},
            {"Tasikmalaya", 108.22f, -7.33f}, {"Pangandaran", 108.65f, -7.69f}}},
    {"Jawa Tengah",
        {{"Tegal", 109.14f, -6.87f}, {"Purwokerto", 109.24f, -7.43f}, {"Cilacap", 109, -7.72f},
            {"Pekalongan", 109.68f, -6.89f}, {"Kebumen", 109.65f, -7.67f},
            {"Wonosobo", 109.9f, -7.36f}, {"Magelang", 110.22f, -7.48f},
            {"Semarang", 110.42f, -6.99f}, {"Kudus", 110.84f, -6.8f}}},
    {"DI Yogyakarta", {{"Yogyakarta", 110.37f, -7.8f}}},
    {"Jawa Tengah",
        {{"Klaten", 110.61f, -7.7f}, {"Solo", 110.82f, -7.57f}, {"Rembang", 111.34f, -6.71f}}},
    {"Jawa Timur",
        {{"Tuban", 112.05f, -6.9f}, {"Ngawi", 111.45f, -7.4f}, {"Madiun", 111.52f, -7.63f},
            {"Ponorogo", 111.46f, -7.87f}, {"Kediri", 112.01f, -7.82f}, {"Blitar", 112.17f, -8.1f},
            {"Jombang", 112.23f, -7.55f}, {"Mojokerto", 112.43f, -7.47f},
            {"Surabaya", 112.75f, -7.25f}, {"Sidoarjo", 112.72f, -7.45f},
            {"Pandaan", 112.69f, -7.65f}, {"Malang", 112.63f, -7.98f},
            {"Probolinggo", 113.22f, -7.75f}, {"Situbondo", 114.01f, -7.71f},
            {"Jember", 113.7f, -8.17f}, {"Banyuwangi", 114.37f, -8.22f}}},
    {"Bali", {{"Gilimanuk", 114.43f, -8.17f}, {"Denpasar", 115.22f, -8.65f},
                 {"Singaraja", 115.09f, -8.11f}}},
    {"Lampung", {{"Bakauheni", 105.75f, -5.87f}, {"Bandar Lampung", 105.26f, -5.43f},
                    {"Kotabumi", 104.9f, -4.83f}}},
    {"Sumatera Selatan", {{"Palembang", 104.76f, -2.99f}, {"Lubuklinggau", 102.86f, -3.3f}}},
    {"Bengkulu", {{"Bengkulu", 102.26f, -3.8f}}},
    {"Jambi", {{"Jambi", 103.61f, -1.61f}, {"Muara Bungo", 102.11f, -1.47f}}},
    {"Sumatera Barat", {{"Padang", 100.35f, -0.95f}, {"Bukittinggi", 100.37f, -0.31f}}},
    {"Riau", {{"Pekanbaru", 101.45f, 0.51f}, {"Dumai", 101.45f, 1.67f}}},
    {"Sumatera Utara", {{"Rantau Prapat", 99.83f, 2.1f}, {"Padang Sidempuan", 99.27f, 1.38f},
                           {"Sibolga", 98.78f, 1.74f}, {"Parapat", 98.93f, 2.66f},
                           {"Pematangsiantar", 99.07f, 2.96f}, {"Medan", 98.67f, 3.59f}}},
    {"Aceh", {{"Lhokseumawe", 97.15f, 5.18f}, {"Banda Aceh", 95.32f, 5.55f}}},
    {"Jawa Timur",
        {{"Tulungagung", 111.9f, -8.07f}, {"Trenggalek", 111.71f, -8.05f},
            {"Pacitan", 111.1f, -8.2f}, {"Nganjuk", 111.9f, -7.6f}, {"Lamongan", 112.42f, -7.12f},
            {"Bojonegoro", 111.88f, -7.15f}, {"Lumajang", 113.22f, -8.13f},
            {"Bondowoso", 113.82f, -7.91f}, {"Pasuruan", 112.91f, -7.64f},
            {"Batu", 112.52f, -7.87f}, {"Bangkalan", 112.73f, -7.03f}, {"Sampang", 113.25f, -7.19f},
            {"Pamekasan", 113.48f, -7.16f}, {"Sumenep", 113.87f, -7.01f}}},
    {"Jawa Tengah",
        {{"Wonogiri", 110.92f, -7.82f}, {"Sragen", 111.02f, -7.43f}, {"Pati", 111.04f, -6.75f},
            {"Jepara", 110.67f, -6.59f}, {"Temanggung", 110.18f, -7.32f}}},
    {"Bali", {{"Padangbai", 115.51f, -8.53f}}},
    {"Nusa Tenggara Barat", {{"Lembar", 116.07f, -8.73f}, {"Mataram", 116.12f, -8.58f}}},
    {"Kalimantan Barat",
        {{"Pontianak", 109.33f, -0.03f}, {"Singkawang", 108.98f, 0.91f}, {"Sanggau", 110.6f, 0.12f},
            {"Sintang", 111.5f, 0.07f}, {"Ketapang", 109.97f, -1.85f}}},
    {"Kalimantan Tengah",
        {{"Pangkalan Bun", 111.62f, -2.68f}, {"Sampit", 112.95f, -2.53f},
            {"Palangka Raya", 113.92f, -2.21f}, {"Kuala Kapuas", 114.39f, -3.01f}}},
    {"Kalimantan Selatan", {{"Banjarmasin", 114.59f, -3.32f}, {"Banjarbaru", 114.83f, -3.44f},
                               {"Barabai", 115.38f, -2.59f}, {"Tanjung", 115.38f, -2.17f},
                               {"Batulicin", 115.98f, -3.45f}}},
    {"Kalimantan Timur", {{"Tanah Grogot", 116.2f, -1.91f}, {"Balikpapan", 116.83f, -1.24f},
                             {"Nusantara", 116.7f, -0.97f}, {"Samarinda", 117.15f, -0.5f},
                             {"Bontang", 117.5f, 0.13f}, {"Tanjung Redeb", 117.49f, 2.15f}}},
    {"Kalimantan Utara", {{"Tanjung Selor", 117.37f, 2.84f}}},
    {"Sulawesi Selatan", {{"Makassar", 119.43f, -5.14f}, {"Maros", 119.57f, -5},
                             {"Parepare", 119.62f, -4.01f}, {"Pinrang", 119.65f, -3.79f}}},
    {"Sulawesi Barat", {{"Polewali", 119.34f, -3.41f}, {"Mamuju", 118.89f, -2.68f}}},
    {"Sulawesi Selatan",
        {{"Bulukumba", 120.2f, -5.55f}, {"Bone", 120.33f, -4.54f}, {"Sengkang", 120.03f, -4.13f},
            {"Toraja", 119.89f, -2.97f}, {"Palopo", 120.2f, -3}}},
    {"Sulawesi Tenggara", {{"Kolaka", 121.6f, -4.05f}, {"Kendari", 122.51f, -3.97f}}},
    {"Sulawesi Tengah",
        {{"Poso", 120.75f, -1.39f}, {"Palu", 119.87f, -0.9f}, {"Luwuk", 122.79f, -0.95f}}},
    {"Gorontalo", {{"Gorontalo", 123.06f, 0.54f}}},
    {"Sulawesi Utara",
        {{"Kotamobagu", 124.32f, 0.73f}, {"Manado", 124.84f, 1.47f}, {"Bitung", 125.19f, 1.44f}}},
    {"Banten",
        {{"Cilegon", 106.02f, -6}, {"Pandeglang", 106.1f, -6.31f}, {"Labuan", 105.83f, -6.38f},
            {"Rangkasbitung", 106.25f, -6.36f}, {"Tangerang", 106.63f, -6.18f}}},
    {"Jawa Barat", {{"Depok", 106.82f, -6.4f}, {"Bekasi", 107, -6.24f},
                       {"Karawang", 107.3f, -6.31f}, {"Purwakarta", 107.44f, -6.56f},
                       {"Subang", 107.76f, -6.57f}, {"Indramayu", 108.32f, -6.33f},
                       {"Sumedang", 107.92f, -6.86f}, {"Majalengka", 108.23f, -6.84f},
                       {"Kuningan", 108.48f, -6.98f}, {"Ciamis", 108.35f, -7.33f},
                       {"Banjar", 108.54f, -7.37f}, {"Pelabuhan Ratu", 106.54f, -6.99f}}},
    {"Jawa Tengah", {{"Brebes", 109.04f, -6.87f}, {"Batang", 109.73f, -6.91f},
                        {"Kendal", 110.2f, -6.92f}, {"Salatiga", 110.5f, -7.33f},
                        {"Boyolali", 110.6f, -7.53f}, {"Purworejo", 110.01f, -7.71f},
                        {"Purbalingga", 109.36f, -7.39f}, {"Banjarnegara", 109.69f, -7.4f},
                        {"Blora", 111.42f, -6.97f}, {"Cepu", 111.59f, -7.15f}}},
    {"Jawa Timur", {{"Gresik", 112.65f, -7.16f}, {"Magetan", 111.33f, -7.65f}}},
    {"Lampung",
        {{"Kalianda", 105.59f, -5.73f}, {"Metro", 105.31f, -5.11f}, {"Pringsewu", 104.97f, -5.36f},
            {"Liwa", 104.08f, -5.03f}, {"Krui", 103.93f, -5.19f}, {"Menggala", 105.27f, -4.47f}}},
    {"Sumatera Selatan", {{"Baturaja", 104.17f, -4.13f}, {"Kayu Agung", 104.83f, -3.39f},
                             {"Prabumulih", 104.24f, -3.43f}, {"Muara Enim", 103.8f, -3.65f},
                             {"Lahat", 103.53f, -3.79f}, {"Pagar Alam", 103.25f, -4.03f},
                             {"Sekayu", 103.85f, -2.88f}}},
    {"Bengkulu",
        {{"Curup", 102.52f, -3.47f}, {"Manna", 102.89f, -4.46f}, {"Mukomuko", 101.11f, -2.58f}}},
    {"Jambi", {{"Sarolangun", 102.7f, -2.3f}, {"Bangko", 102.28f, -2.08f},
                  {"Sungai Penuh", 101.39f, -2.06f}, {"Kuala Tungkal", 103.46f, -0.82f}}},
    {"Sumatera Barat", {{"Solok", 100.65f, -0.79f}, {"Sawahlunto", 100.78f, -0.68f},
                           {"Payakumbuh", 100.63f, -0.22f}, {"Pariaman", 100.12f, -0.62f},
                           {"Painan", 100.57f, -1.35f}, {"Batusangkar", 100.6f, -0.46f},
                           {"Lubuk Sikaping", 100.17f, 0.14f}}},
    {"Riau", {{"Rengat", 102.55f, -0.38f}, {"Bangkinang", 101.03f, 0.34f}, {"Duri", 101.2f, 1.3f},
                 {"Siak", 102.05f, 0.8f}, {"Pangkalan Kerinci", 101.88f, 0.38f},
                 {"Bagan Siapiapi", 100.81f, 2.16f}}},
    {"Sumatera Utara",
        {{"Kisaran", 99.62f, 2.98f}, {"Tanjung Balai", 99.8f, 2.96f},
            {"Tebing Tinggi", 99.16f, 3.33f}, {"Binjai", 98.48f, 3.6f}, {"Kabanjahe", 98.5f, 3.1f},
            {"Sidikalang", 98.32f, 2.74f}, {"Balige", 99.06f, 2.33f}, {"Tarutung", 98.98f, 2.02f},
            {"Kotapinang", 100.09f, 1.88f}, {"Panyabungan", 99.58f, 0.84f}}},
    {"Aceh",
        {{"Langsa", 97.97f, 4.47f}, {"Bireuen", 96.7f, 5.2f}, {"Sigli", 95.96f, 5.38f},
            {"Meulaboh", 96.13f, 4.14f}, {"Takengon", 96.85f, 4.63f}, {"Kutacane", 97.8f, 3.49f},
            {"Tapaktuan", 97.18f, 3.26f}, {"Subulussalam", 97.99f, 2.65f}}},
    {"Kalimantan Barat",
        {{"Sambas", 109.3f, 1.36f}, {"Mempawah", 108.96f, 0.36f}, {"Bengkayang", 109.48f, 0.82f},
            {"Ngabang", 109.95f, 0.38f}, {"Sekadau", 110.95f, 0.03f},
            {"Nanga Pinoh", 111.74f, -0.34f}, {"Putussibau", 112.93f, 0.84f},
            {"Sukadana", 109.96f, -1.25f}, {"Nanga Bulik", 111, -2.37f}}},
    {"Kalimantan Tengah", {{"Kuala Pembuang", 112.55f, -3.38f}, {"Kasongan", 113.4f, -1.89f},
                              {"Buntok", 114.84f, -1.71f}, {"Muara Teweh", 114.89f, -0.95f}}},
    {"Kalimantan Selatan",
        {{"Martapura", 114.85f, -3.41f}, {"Pelaihari", 114.76f, -3.8f}, {"Rantau", 115.11f, -2.94f},
            {"Kandangan", 115.27f, -2.78f}, {"Amuntai", 115.25f, -2.42f}}},
    {"Kalimantan Timur", {{"Tenggarong", 116.99f, -0.42f}, {"Sendawar", 115.7f, -0.25f},
                             {"Sangatta", 117.53f, 0.5f}}},
    {"Kalimantan Utara", {{"Malinau", 116.63f, 3.59f}}},
    {"Sulawesi Selatan",
        {{"Gowa", 119.45f, -5.21f}, {"Takalar", 119.44f, -5.42f}, {"Jeneponto", 119.73f, -5.67f},
            {"Bantaeng", 119.95f, -5.54f}, {"Sinjai", 120.25f, -5.12f},
            {"Pangkep", 119.56f, -4.84f}, {"Barru", 119.62f, -4.41f}, {"Sidrap", 119.82f, -3.91f},
            {"Soppeng", 119.89f, -4.35f}, {"Enrekang", 119.78f, -3.56f}}},
    {"Sulawesi Barat", {{"Majene", 118.97f, -3.54f}, {"Pasangkayu", 119.36f, -1.18f}}},
    {"Sulawesi Selatan",
        {{"Masamba", 120.33f, -2.55f}, {"Malili", 121.1f, -2.64f}, {"Sorowako", 121.36f, -2.53f}}},
    {"Sulawesi Tengah",
        {{"Donggala", 119.74f, -0.68f}, {"Parigi", 120.18f, -0.8f}, {"Tentena", 120.65f, -1.76f},
            {"Bungku", 121.95f, -2.55f}, {"Ampana", 121.58f, -0.87f}, {"Tolitoli", 120.81f, 1.04f},
            {"Buol", 121.44f, 1.16f}}},
    {"Gorontalo", {{"Marisa", 121.94f, 0.48f}}},
    {"Sulawesi Tenggara", {{"Kasipute", 121.57f, -4.62f}}},
    {"Sulawesi Utara", {{"Tomohon", 124.84f, 1.32f}, {"Amurang", 124.58f, 1.19f}}},
    {"Nusa Tenggara Barat",
        {{"Praya", 116.28f, -8.71f}, {"Selong", 116.53f, -8.65f}, {"Kayangan", 116.67f, -8.49f},
            {"Poto Tano", 116.82f, -8.55f}, {"Taliwang", 116.85f, -8.74f},
            {"Sumbawa Besar", 117.42f, -8.49f}, {"Dompu", 118.46f, -8.54f},
            {"Bima", 118.72f, -8.46f}, {"Sape", 119.01f, -8.57f}}},
    {"Nusa Tenggara Timur",
        {{"Labuan Bajo", 119.89f, -8.49f}, {"Ruteng", 120.46f, -8.61f}, {"Bajawa", 120.97f, -8.79f},
            {"Ende", 121.66f, -8.84f}, {"Maumere", 122.21f, -8.62f}, {"Larantuka", 122.98f, -8.34f},
            {"Kupang", 123.6f, -10.17f}, {"Soe", 124.29f, -9.86f}, {"Kefamenanu", 124.48f, -9.45f},
            {"Atambua", 124.89f, -9.11f}}},
    {"Bali", {{"Negara", 114.62f, -8.36f}, {"Tabanan", 115.13f, -8.54f}, {"Kuta", 115.17f, -8.72f},
                 {"Nusa Dua", 115.23f, -8.8f}, {"Gianyar", 115.33f, -8.54f},
                 {"Ubud", 115.26f, -8.51f}, {"Bangli", 115.35f, -8.45f},
                 {"Klungkung", 115.4f, -8.54f}, {"Amlapura", 115.61f, -8.45f}}},
    {"Banten", {{"Anyer", 105.88f, -6.07f}, {"Malingping", 106.02f, -6.78f}}},
    {"Jawa Barat", {{"Cianjur", 107.14f, -6.82f}, {"Cikampek", 107.46f, -6.41f}}},
    {"Jawa Tengah", {{"Pemalang", 109.38f, -6.89f}, {"Slawi", 109.13f, -6.98f},
                        {"Bumiayu", 109, -7.25f}, {"Majenang", 108.76f, -7.3f},
                        {"Gombong", 109.51f, -7.61f}, {"Kutoarjo", 109.91f, -7.72f}}},
    {"DI Yogyakarta", {{"Wonosari", 110.6f, -7.96f}}},
    {"Jawa Tengah",
        {{"Demak", 110.64f, -6.89f}, {"Purwodadi", 110.92f, -7.09f}, {"Ungaran", 110.4f, -7.14f},
            {"Ambarawa", 110.4f, -7.26f}, {"Sukoharjo", 110.84f, -7.68f},
            {"Karanganyar", 110.95f, -7.6f}, {"Lasem", 111.43f, -6.69f}}},
    {"Jawa Timur",
        {{"Caruban", 111.66f, -7.55f}, {"Kertosono", 112.1f, -7.58f}, {"Pare", 112.19f, -7.77f},
            {"Babat", 112.38f, -7.11f}, {"Lawang", 112.69f, -7.83f}, {"Kepanjen", 112.57f, -8.13f},
            {"Bangil", 112.78f, -7.6f}, {"Kraksaan", 113.4f, -7.76f},
            {"Genteng", 114.15f, -8.37f}}},
    {"Lampung", {{"Kota Agung", 104.62f, -5.5f}, {"Blambangan Umpu", 104.55f, -4.46f}}},
    {"Sumatera Selatan", {{"Muaradua", 104.07f, -4.53f}}},
    {"Bengkulu", {{"Kepahiang", 102.58f, -3.65f}, {"Arga Makmur", 101.98f, -3.44f}}},
    {"Jambi", {{"Muara Bulian", 103.27f, -1.7f}, {"Muara Tebo", 102.48f, -1.48f}}},
    {"Riau", {{"Teluk Kuantan", 101.57f, -0.53f}, {"Tembilahan", 103.15f, -0.33f},
                 {"Pasir Pengaraian", 100.25f, 0.85f}}},
    {"Sumatera Barat", {{"Lubuk Basung", 100.07f, -0.32f}, {"Simpang Empat", 99.83f, 0.12f}}},
    {"Sumatera Utara",
        {{"Aek Kanopan", 99.7f, 2.57f}, {"Lubuk Pakam", 98.87f, 3.55f}, {"Stabat", 98.45f, 3.73f}}},
    {"Aceh", {{"Kuala Simpang", 98.06f, 4.28f}, {"Lhoksukon", 97.31f, 5.05f},
                 {"Calang", 95.58f, 4.62f}, {"Blangkejeren", 97.48f, 3.98f}}},
    {"Sumatera Utara", {{"Sipirok", 99.25f, 1.63f}, {"Pangururan", 98.7f, 2.61f}}},
};

// The towns that a route passes, in driving order and with both ends included. Routes over the
// same stretch may name different stops: sby-slo goes from Jombang to Ngawi by way of Madiun,
// sby-jkt without it. The towns are spelled as in Towns, so that CityNamed finds them.
const struct {
    std::string_view routeId;
    // An initializer_list only points to its elements. Here they live as long as the table, which
    // is what lets Via return a span of them.
    std::initializer_list<std::string_view> towns;
} Itineraries[] = {
    {"sby-mlg", {"Surabaya", "Sidoarjo", "Pandaan", "Malang"}},
    {"sby-slo", {"Surabaya", "Mojokerto", "Jombang", "Madiun", "Ngawi", "Solo"}},
    {"sby-ygy",
        {"Surabaya", "Mojokerto", "Jombang", "Madiun", "Ngawi", "Solo", "Klaten", "Yogyakarta"}},
    {"sby-jkt", {"Surabaya", "Mojokerto", "Jombang", "Ngawi", "Solo", "Semarang", "Pekalongan",
                    "Tegal", "Cirebon", "Jakarta"}},
    {"sby-bdg", {"Surabaya", "Mojokerto", "Jombang", "Ngawi", "Solo", "Yogyakarta", "Purwokerto",
                    "Tasikmalaya", "Bandung"}},
};

// Flattens Towns into one list without changing the order. Cities calls it once and keeps the
// result.
std::vector<City> BuildCities() {
    std::vector<City> cities;
    for (const auto& [province, towns] : Towns) {
        // All towns of an entry share the province, so one search does for them all. The result is
        // used without a check for the end: the province of every entry in Towns must also be a
        // row of Provinces.
        const std::string_view island = std::ranges::find(Provinces, province, &Province::name)
                                            ->island;
        for (const Town& town : towns) {
            // Stores the position twice: in degrees, from which RoadKm measures, and as a share of
            // the map's width and height. The share is 0 at MapLon0 or MapLat0 and 1 at MapLon1 or
            // MapLat1; a town halfway between the two longitudes gets 0.5. A town beyond these
            // bounds would get a share below 0 or above 1, as nothing is clamped.
            cities.push_back({town.name, island, province, {town.longitude, town.latitude},
                {(town.longitude - MapLon0) / (MapLon1 - MapLon0),
                    (town.latitude - MapLat0) / (MapLat1 - MapLat0)}});
        }
    }
    return cities;
}

}  // namespace

// The cities come in the order of Towns, not by name or province.
std::span<const City> Geography::Cities() {
    // Built by the first call, which C++ lets only one thread do while others wait. The vector is
    // never touched again, so its elements keep their addresses; the pointers that CityNamed
    // stores and returns rely on that.
    static const std::vector<City> cities = BuildCities();
    return cities;
}

// Gives null for a name that is not in the table. Upper and lower case count, so "surabaya" is not
// found.
const City* Geography::CityNamed(std::string_view name) {
    // The index is made once, by the first lookup, and that also builds the list of cities if
    // nobody has asked for it yet. Later lookups cost one hash search instead of a walk through
    // all towns.
    static const auto byName = [] {
        std::unordered_map<std::string_view, const City*> found;
        // The loop variable must stay a reference: the address of a copy would be worthless after
        // the loop. emplace keeps the first of two equal names, so a second town called the same
        // would be in Cities but never be found by name.
        for (const City& city : Cities())
            found.emplace(city.name, &city);
        return found;
    }();
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

// An unknown town counts as one on Java, so the caller always gets an island and can't tell from
// the answer that the name was wrong. Use CityNamed where that matters.
std::string_view Geography::IslandOf(std::string_view city) {
    const City* known = CityNamed(city);
    return known ? known->island : "Java";
}

// A number for sorting by island: the place in the list below, from 0 for Sumatra to 5 for
// Sulawesi. An unknown island gets 6 and so comes after all others, because find then returns the
// end of the array.
int Geography::IslandRank(std::string_view island) {
    // The same sequence as in Provinces. Whoever moves or adds an island has to change both, or
    // ranks and provinces no longer run alike.
    constexpr std::string_view islands[] = {
        "Sumatra", "Java", "Bali", "Nusa Tenggara", "Kalimantan", "Sulawesi"};
    return int(std::ranges::find(islands, island) - islands);
}

// This is the table itself, not a copy. It also holds the provinces without towns, so a caller
// that gathers cities by province must expect empty groups.
std::span<const Province> Geography::ProvinceOrder() {
    return Provinces;
}

// The stops of a route, or an empty span if none are listed for it, which callers must expect, as
// only a few routes have an entry. The id has to match as a whole: "sby-mlg" gives four towns from
// Surabaya to Malang, while "mlg-sby" gives nothing, for the way back is not derived.
std::span<const std::string_view> Geography::Via(std::string_view routeId) {
    for (const auto& [id, towns] : Itineraries) {
        if (id == routeId) return towns;
    }
    return {};
}

// Estimates the road between two towns from the great circle between them, made longer by a fixed
// factor. Neither the itinerary of a route nor the sea in between plays a part. From Surabaya to
// Malang it is about 82.2 km in a straight line, times 1.25 about 102.8 km, and in steps of 5 the
// result is 105. Both directions give the same number.
float Geography::RoadKm(std::string_view from, std::string_view to) {
    // The diameter rather than the radius, as the haversine formula needs twice the radius. This
    // saves the factor 2 further down.
    constexpr double EarthKm = 12742;    // across
    constexpr double RoadFactor = 1.25;  // no road runs straight
    // Results are multiples of this many kilometres.
    constexpr double Step = 5;

    const City* a = CityNamed(from);
    const City* b = CityNamed(to);
    // 0 stands for an unknown town, but a town's distance to itself is 0 too. A caller that
    // divides by the distance must rule out both.
    if (!a || !b) return 0;

    // The sine of half the angle between two coordinates. Its sign depends on the direction, but
    // it is squared below. The work is done in double because the squares get tiny for
    // neighbouring towns: for Surabaya and Malang h is only about 0.00004.
    auto half = [](float x, float y) { return std::sin(glm::radians(double(y) - x) / 2); };
    auto cosine = [](float latitude) { return std::cos(glm::radians(double(latitude))); };
    const double dLon = half(a->lonLat.x, b->lonLat.x), dLat = half(a->lonLat.y, b->lonLat.y);
    // The haversine formula. Meridians draw closer together away from the equator, so the
    // difference in longitude is scaled by the cosines of both latitudes; the difference in
    // latitude needs no such correction.
    const double h = dLat * dLat + cosine(a->lonLat.y) * cosine(b->lonLat.y) * dLon * dLon;
    // atan2 gives half the angle between the towns as seen from the centre of the Earth, in
    // radians; times the diameter that is the length of the arc. For equal towns h is 0, and so is
    // the result.
    const double km = std::atan2(std::sqrt(h), std::sqrt(1 - h)) * EarthKm * RoadFactor;
    // Rounds the number of steps, not the kilometres: 102.8 / 5 = 20.56 becomes 21, and 21 * 5 =
    // 105.
    return float(HalfEven(km / Step) * Step);
}
