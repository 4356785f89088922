#include "content/town/houses/Signs.h"

#include "app/promotion/AdsManager.h"
#include "content/town/houses/Parts.h"
#include "engine/base/Resources.h"
#include "engine/canvas/text/Typeface.h"
#include "engine/drawing/Material.h"
#include "places/light/CarWashLighting.h"

#include <ft2build.h>
#include FT_FREETYPE_H

namespace {

constexpr int Side = 2048, Columns = 4;
constexpr int2 BoardSize{Side / Columns, 128}, PosterSize{Side / Columns, 256};

// How the ground is painted.
enum class Style { Plain, Emblem, Slant, Stripe };

struct Sign {
    SignKind kind;
    std::string_view words, below;
    uint32_t ground, ink, accent;
    Style style = Style::Plain;
    Trade trade = Trade::Meals;
};

using enum SignKind;
constexpr uint32_t White = palette::Cream, Yellow = 0xF2C230, Red = 0xC22A2E, Blue = 0x1F4F9A,
                   Green = 0x1E7A4C, Black = 0x1B1D22, Pink = 0xD65A8A, Sky = 0x4AA3C7,
                   Orange = palette::Orange, Brown = 0x6B3F24, Navy = palette::Navy,
                   Teal = palette::Teal;

// Boards come first, posters last: they are higher.
constexpr Sign Signs[] = {
    {Shop, "TOKO EMAS KENCANA", "jual · beli · tukar tambah", Red, Yellow, Yellow, Style::Emblem,
        Trade::Gold},
    {Shop, "OPTIK TERANG", "kacamata dan lensa", White, Blue, Blue, Style::Stripe, Trade::Glasses},
    {Shop, "FOTOKOPI LESTARI", "print · jilid · laminating", Yellow, Black, Red, Style::Slant,
        Trade::Paper},
    {Shop, "SALON CANTIKA", "potong · creambath · rias", Pink, White, White, Style::Emblem,
        Trade::Hair},
    {Shop, "TOKO CAT PELANGI", "semua warna ada", White, Red, Green, Style::Stripe, Trade::Paint},
    {Shop, "BATIK SEKAR ARUM", "tulis dan cap", Brown, 0xF0D9A8, 0xD9A441, Style::Emblem,
        Trade::Fabric},
    {Shop, "SERVIS HP KILAT", "pulsa · kuota · aksesori", Blue, Yellow, Red, Style::Slant,
        Trade::Phones},
    {Shop, "KONVEKSI RAPI JAYA", "seragam dan jaket", Green, White, Yellow, Style::Stripe,
        Trade::Clothes},
    {Shop, "TOKO KUE MANIS", "ulang tahun dan hajatan", 0xF3DDC6, 0xA03A54, Pink, Style::Emblem,
        Trade::Cakes},
    {Shop, "SEPATU LANGKAH BARU", "pria · wanita · anak", Black, White, Orange, Style::Stripe,
        Trade::Shoes},
    {Shop, "LAUNDRY WANGI", "kiloan, selesai sehari", Sky, White, Navy, Style::Emblem,
        Trade::Laundry},
    {Shop, "ALAT LISTRIK CAHAYA", "lampu · kabel · pompa air", Yellow, Red, Blue, Style::Stripe,
        Trade::Lamps},
    {Shop, "SEMBAKO MURAH", "beras · minyak · gula", Green, Yellow, White, Style::Plain,
        Trade::Groceries},
    {Shop, "PANGKAS RAMBUT RAPI", "dewasa dan anak", White, Black, Red, Style::Slant, Trade::Hair},
    {Shop, "TOKO KAIN INDAH", "meteran dan grosir", Teal, White, Yellow, Style::Emblem,
        Trade::Fabric},
    {Food, "SOTO PAK DARMO", "ayam · daging · babat", Yellow, Red, Green, Style::Stripe},
    {Food, "BAKSO URAT MAS JOKO", "mie ayam · es campur", Red, White, Yellow, Style::Slant},
    {Food, "SATE KAMBING MUDA", "tongseng · gulai", Green, Yellow, Red, Style::Emblem},
    {Food, "AYAM GEPREK PEDAS", "pilih sendiri cabainya", Black, Orange, Red, Style::Slant},
    {Food, "PECEL LELE LUMAYAN", "ayam · bebek · tahu tempe", White, Red, Green, Style::Stripe},
    {Food, "KOPI TUBRUK", "gorengan hangat", Brown, White, Orange, Style::Emblem},
    {Food, "ES DAWET AYU", "segar sejak pagi", 0x8CC152, White, Pink, Style::Emblem},
    {Place, "Pasar Melati", "buka setiap hari", Green, White, Yellow, Style::Stripe},
    {Place, "Toko Bangunan Sumber Jaya", "semen · besi · pasir · cat", Yellow, Red, Blue,
        Style::Stripe},
    {Place, "Minimarket Lancar", "buka 24 jam", White, Red, Blue, Style::Stripe},
    {Place, "Mebel Jati Luhur", "ukir dan pesanan", Brown, 0xF0D9A8, 0xD9A441, Style::Emblem},
    {Place, "Rumah Makan Selera Ibu", "masakan rumah, 24 jam", Red, Yellow, White, Style::Emblem},
    {Place, "Bengkel Maju Motor", "las · ban · oli", Blue, Yellow, Red, Style::Slant},
    {Place, "Sekolah Dasar Harapan", "berilmu dan berbudi", Navy, White, Red, Style::Emblem},
    {Place, "Rumah Sakit Cahaya Melati", "gawat darurat 24 jam", White, Green, Green,
        Style::Emblem},
    {Place, "Gudang Samudra", "simpan dan kirim", Navy, White, Orange, Style::Slant},
    {Place, "Tekstil Kencana", "benang · kain · warna", Teal, White, Yellow, Style::Emblem},
    {Place, "Depo Beras Lumbira", "giling dan timbang", White, Green, Yellow, Style::Emblem},
    {Place, "Roti Mentari", "hangat pagi dan sore", Orange, White, Brown, Style::Emblem},
    {Place, "Kantor Pos Taman Sari", "surat dan paket", Orange, White, Navy, Style::Stripe},
    {Place, "Terminal Bayu", "antarkota dan angkutan kota", Navy, Yellow, White, Style::Plain},
    {Place, "Toko Elektronik Sinar Baru", "televisi · kulkas · kipas", Red, White, Yellow,
        Style::Slant},
    {Place, "Kelontong Bu Ratih", "sembako dan keperluan rumah", Sky, White, Red, Style::Stripe},
    {Place, "Apotek Husada", "obat dan resep", White, Green, Red, Style::Emblem},
    {Place, "Kantor Niaga Talvik", "", Black, White, palette::Gold, Style::Plain},
    {Place, "Balai Desa Karang Asri", "melayani warga", Green, White, Yellow, Style::Plain},
    {Place, "Masjid Al Ikhsan", "", Green, palette::Gold, palette::Gold, Style::Plain},
    {Place, "SPBU Karang Asri", "pas dan jujur", Red, White, Yellow, Style::Stripe},
    {Place, "Kampung Karang Asri", "selamat datang", Red, White, Yellow, Style::Plain},
    {Place, "Perumahan Griya Melati", "tenang dan hijau", White, Green, Green, Style::Emblem},
    {Guide, "PUSAT KOTA", "", 0x0E6B45, White, White},
    {Guide, "TERMINAL", "", 0x0E6B45, White, White},
    {Guide, "RUMAH SAKIT", "", 0x1F4F9A, White, White},
    {Poster, "TEH MELATI SORE", "segar sepanjang jalan", Green, White, Yellow, Style::Emblem},
    {Poster, "KOPI LERENG", "dari kebun ke cangkir", Brown, 0xF0D9A8, Orange, Style::Slant},
    {Poster, "PELAN SAJA", "keluarga menunggu di rumah", Yellow, Black, Red, Style::Stripe},
    {Poster, "GRIYA MELATI", "rumah pertama, cicilan ringan", Sky, White, Red, Style::Slant},
    {Poster, "PASAR MALAM", "Sabtu dan Minggu di alun-alun", Navy, Yellow, Pink, Style::Emblem},
    {Poster, "SABUN BUNGA", "wangi seharian", Pink, White, Yellow, Style::Emblem},
    {Poster, "BIMBEL JUARA", "masuk sekolah impian", White, Blue, Red, Style::Slant},
    {Poster, "SELAMAT DATANG", "di kota kami", Red, White, Yellow, Style::Stripe},
};

bool Is(const Sign& sign, SignKind kind) {
    return sign.kind == kind;
}

// The part of the picture that a sign has: its lower left corner and its size, in pixels.
struct Cell {
    int2 low, size;
};
Cell CellOf(size_t sign) {
    constexpr size_t Boards = std::size(Signs) - 8;
    static_assert(Signs[Boards].kind == Poster && Signs[Boards - 1].kind == Guide);
    const bool poster = sign >= Boards;
    const auto at = int(poster ? sign - Boards : sign);
    const int2 place{at % Columns, at / Columns};
    return poster ? Cell{place * PosterSize, PosterSize}
                  : Cell{{place.x * BoardSize.x, Side - (place.y + 1) * BoardSize.y}, BoardSize};
}

// ---- Painting ----

// The canvas's own letters belong to the main thread.
class Letters {
public:
    Letters() : file(Resources::Text("Fonts/BarlowCondensed-Medium").value_or("")) {
        FT_Init_FreeType(&library);
        FT_New_Memory_Face(
            library, reinterpret_cast<const FT_Byte*>(file.data()), FT_Long(file.size()), 0, &face);
    }
    ~Letters() { FT_Done_FreeType(library); }
    Letters(const Letters&) = delete;

    // In the middle of a box, as large as fits; the letters are higher than usual for their width.
    void Write(PictureData& picture, std::string_view words, int2 low, int2 size, uint32_t ink) {
        if (!face) return;
        const FontFace bold(face, true, false);
        float width = 0;
        for (const char32_t code : Codes(words))
            width += bold.Advance(bold.Glyph(code));
        const float letter = std::min(
            size.y / bold.CapitalHeight(), size.x / std::max(width, 0.1f));
        float pen = low.x + (size.x - width * letter) / 2;
        const int baseline = low.y + int((size.y - letter * bold.CapitalHeight()) / 2);
        for (const char32_t code : Codes(words)) {
            const uint32_t glyph = bold.Glyph(code);
            const FontFace::Ink drawn = bold.Draw(glyph, letter, 0);
            for (int row = 0; row < drawn.height; ++row) {
                for (int column = 0; column < drawn.width; ++column) {
                    const int x = int(pen) + drawn.left + column, y = baseline + drawn.top - row;
                    if (x < low.x || x >= low.x + size.x || y < 0 || y >= picture.height) continue;
                    uint32_t& pixel = picture.At(x, y);
                    pixel = 0xFF000000 | Mixed(pixel, ColourBytes(ink),
                                             drawn.rows[row * drawn.pitch + column] / 255.0f);
                }
            }
            pen += bold.Advance(glyph) * letter;
        }
    }

private:
    // The words above need no letter beyond Latin-1.
    static std::u32string Codes(std::string_view words) {
        std::u32string codes;
        for (size_t i = 0; i < words.size(); ++i) {
            const auto byte = uint8_t(words[i]);
            codes += byte < 0x80 ? byte : char32_t((byte & 0x1F) << 6 | (words[++i] & 0x3F));
        }
        return codes;
    }

    std::string file;
    FT_Library library = nullptr;
    FT_Face face = nullptr;
};

// How much of a pixel lies within an edge, `inside` pixels away.
float Covers(float inside) {
    return Clamp01(inside + 0.5f);
}

uint32_t GroundAt(const Sign& sign, float2 at, float2 size) {
    // Sun and rain bleach the upper edge.
    uint32_t colour = Varied(sign.ground, 0.10f * (at.y / size.y - 0.5f));
    const auto paint = [&](uint32_t over, float share) { colour = Mixed(colour, over, share); };
    const float2 emblem{size.y * 0.52f, size.y * 0.5f};
    switch (sign.style) {
    case Style::Plain: break;
    case Style::Emblem: {
        const float away = glm::distance(at, emblem), radius = size.y * 0.36f;
        paint(sign.accent, Covers(radius - away));
        paint(sign.ground, Covers(radius * 0.86f - away) * Covers(away - radius * 0.76f));
        break;
    }
    case Style::Slant: {
        const float edge = at.x - at.y * 0.5f - size.y * (sign.kind == Poster ? 0.3f : 0.62f);
        paint(sign.accent, Covers(-edge));
        paint(sign.ink, Covers(size.y * 0.08f - edge) * Covers(edge - size.y * 0.02f));
        break;
    }
    case Style::Stripe: paint(sign.accent, Covers(size.y * 0.30f - at.y)); break;
    }
    const float2 toEdge = glm::min(at, size - at);
    const float edge = std::min(toEdge.x, toEdge.y);
    paint(Varied(sign.ground, -0.35f), Covers(3 - edge));
    return colour;
}

void Paint(PictureData& picture, Letters& letters, const Sign& sign, const Cell& cell) {
    const float2 size(cell.size);
    for (int y = 0; y < cell.size.y; ++y) {
        for (int x = 0; x < cell.size.x; ++x)
            picture.At(cell.low.x + x, cell.low.y + y) = ColourBytes(
                GroundAt(sign, float2(x, y) + 0.5f, size));
    }
    const auto write = [&](std::string_view words, float4 box, uint32_t ink) {
        const float2 low(box.x, box.y), high(box.z, box.w);
        letters.Write(picture, words, cell.low + int2(low * size), int2((high - low) * size), ink);
    };
    const bool aside = sign.style == Style::Emblem || sign.style == Style::Slant;
    // Beside the emblem, or what the slant leaves free.
    const bool slant = sign.style == Style::Slant;
    const float left = !aside ? 0.04f : sign.kind == Poster ? 0.46f : slant ? 0.3f : 0.25f;
    const bool alone = sign.below.empty();
    write(sign.words, {left, alone ? 0.26f : 0.42f, 0.96f, alone ? 0.76f : 0.84f}, sign.ink);
    const bool onStripe = sign.style == Style::Stripe;
    write(sign.below, {left, onStripe ? 0.08f : 0.14f, 0.96f, onStripe ? 0.23f : 0.29f},
        onStripe ? sign.ground : sign.ink);
    if (sign.style == Style::Emblem) {
        const float wide = size.y / size.x;
        write(sign.words.substr(0, 1), {0.3f * wide, 0.32f, 0.74f * wide, 0.68f}, sign.ground);
    }
}

size_t IndexOf(SignKind kind, uint32_t which) {
    const auto first = std::ranges::find(Signs, kind, &Sign::kind) - std::begin(Signs);
    return size_t(first) + which % uint32_t(SignsOf(kind));
}

void AddCell(Block& block, size_t sign, float width) {
    const Cell cell = CellOf(sign);
    const float2 half = float2(1, float(cell.size.y) / cell.size.x) * width / 2.0f;
    const float2 low = (float2(cell.low) + 0.5f) / float(Side),
                 high = (float2(cell.low + cell.size) - 0.5f) / float(Side);
    const float3 out{0, 0, 1};
    // Who looks at it sees x run from right to left.
    Shape& shape = block.signs;
    const uint32_t first = shape.Vertex({{half.x, -half.y, 0}, out, low});
    shape.Vertex({{half.x, half.y, 0}, out, {low.x, high.y}});
    shape.Vertex({{-half.x, half.y, 0}, out, high});
    shape.Vertex({{-half.x, -half.y, 0}, out, {high.x, low.y}});
    shape.Face(first, first + 1, first + 2, first + 3);
}

}  // namespace

int SignsOf(SignKind kind) {
    return int(std::ranges::count_if(Signs, [kind](const Sign& sign) { return Is(sign, kind); }));
}

void AddSign(Block& block, SignKind kind, uint32_t which, float width) {
    AddCell(block, IndexOf(kind, which), width);
}

Trade TradeOf(SignKind kind, uint32_t which) {
    return Signs[IndexOf(kind, which)].trade;
}

void AddSign(Block& block, std::string_view words, float width) {
    const auto* const found = std::ranges::find(Signs, words, &Sign::words);
    if (found != std::end(Signs)) AddCell(block, size_t(found - std::begin(Signs)), width);
}

void AddBoard(
    Block& block, std::string_view words, float3 place, float width, uint32_t frameColour) {
    const auto board = block.Move(Shifted(place));
    AddSign(block, words, width);
    if (!block.near) return;
    const float3 half{width * 0.51f, width * 0.135f, 0};
    block.walls.look = {frameColour, 0.6f};
    AddSlab(block.walls, -half - float3(0, 0, 0.14f), half - float3(0, 0, 0.02f));
}

Asset SignsAsset() {
    return TextureAsset(SignsMaterial,
        [] {
            PictureData picture = PictureData::Filled(Side, Side, 0xFF000000);
            Letters letters;
            for (size_t i = 0; i < std::size(Signs); ++i)
                Paint(picture, letters, Signs[i], CellOf(i));
            return picture;
        },
        {.mipmaps = true});
}

void LightSigns(float lamp) {
    const Ref<Material> material = Material::Shared("sign", SignsMaterial);
    material->Set("_BaseMap", Texture::Named(SignsMaterial));
    material->Set("_Lamp", lamp);
    AdsManager::LightPosters(lamp);  // on the billboards
}

void LightSignsByNight(Object& scene) {
    class SignLamps : public Component {
    public:
        void OnCreate() override {
            changes = CarWashLighting::NightChanged.Listen(Switch);
            Switch(CarWashLighting::Night);
        }

    private:
        static void Switch(bool night) { LightSigns(night ? 0.8f : 0); }
        Subscription changes;
    };
    scene.Add<SignLamps>();
}
