#include "content/liveries/Liveries.h"

#include "content/liveries/Schemes.h"

#include <algorithm>

namespace {

using namespace palette;

constexpr bool Slanted = true;

struct Livery {
    std::string name;
    Ink ground;
    Lettering lettering;
    Scheme* paint;
    uint32_t spine = 0;  // a band along a pale roof, by which a bus is known from above; 0: none
};

void PaintSpine(Flank& flank, uint32_t colour) {
    const Line edge{{1.5f, 5.0f}, {2.6f, 4.66f}, {7, 4.50f}, {12, 4.34f}, {14.4f, 4.1f}};
    flank.Fill(Between(edge.Raised(-0.14f), edge.Raised(-0.08f)), colour);
    flank.Fill(Between(edge, FlankTop + 1), colour);
}

const std::vector<Livery>& Liveries() {
    static const std::vector<Livery> liveries{
        {"01_khatulistiwa", Cream, {Cream, Navy, "Anton-Regular", Slanted}, Khatulistiwa, Navy},
        {"02_sawah", Cream, {Cream, 0x2C5A2A, "Righteous-Regular"}, Sawah, 0x4F9144},
        {"03_senja", {0x4B1A3E, 0xF0913A, {0, 3.5f}, {0, 1.2f}},
            {0xFFD79A, 0x4B1A3E, "Righteous-Regular"}, Senja},
        {"04_samudra", Cream, {Cream, 0x0F4A5E, "RacingSansOne-Regular"}, Samudra, 0x2388A0},
        {"05_kenari", {0xF7CE46, 0xF2A52E, {2, 0}, {14, 0}},
            {0x5A2410, 0x5A2410, "BebasNeue-Regular"}, Kenari},
        {"06_malam", {0x0D1730, 0x1F4A73, {0, 3.8f}, {0, 0.6f}},
            {0xF2D58A, 0xF2D58A, "Righteous-Regular"}, Malam},
        {"07_melati", 0xF5F2E4, {0xF5F2E4, 0x1F6548, "BebasNeue-Regular"}, Melati, 0x2A7A58},
        {"08_delima", 0xF4EDE3, {0xF9E3D8, 0x8C1730, "Anton-Regular"}, Delima, 0x8C1730},
        {"09_baja", {0xDDE0E1, 0xB4BABF, {0, 3.5f}, {0, 1.2f}},
            {0xF08A2C, 0x1F262D, "BlackOpsOne-Regular"}, Baja, 0x3A4149},
        {"10_jatayu", 0xF6F1E4, {0xF6F1E4, 0xA81C28, "RussoOne-Regular", Slanted}, Jatayu,
            0xA81C28},
        {"11_kaldera", {0x3C4A7C, 0xF2A48C, {0, 3.6f}, {0, 1.7f}},
            {0xFBDDB8, 0x3C2A5C, "RussoOne-Regular"}, Kaldera},
        {"12_merak", {0x0C4A57, 0x0F6B5C, {3, 0}, {14, 0}},
            {0xF2D37C, 0xF2D37C, "Righteous-Regular"}, Merak},
        {"13_mendung", 0xF3EBDD, {0xF3EBDD, 0x275A94, "BebasNeue-Regular", Slanted}, Mendung,
            0x275A94},
        {"14_kota", {0x18264D, 0xF0A27E, {0, 3.7f}, {0, 1.5f}},
            {0xFFD9A0, 0x18264D, "BebasNeue-Regular"}, Kota},
        {"15_kilat", 0xF4F3EE, {0xF4F3EE, 0x14468E, "RacingSansOne-Regular"}, Kilat, 0x14468E},
        {"16_turangga", 0xF1E6D2, {0x5A2A1A, 0x5A2A1A, "Anton-Regular"}, Turangga, 0xB5682F},
        {"17_dalang", {0x4A0E1B, 0x7A1A22, {2, 0}, {13, 0}},
            {0xF0C56A, 0xF0C56A, "Righteous-Regular"}, Dalang},
        {"18_sogan", 0xF2E6CF, {0xF2E6CF, 0x5E3018, "BebasNeue-Regular"}, Sogan, 0x5E3018},
        {"19_cendrawasih", {0x0E3B2E, 0x14543C, {2, 0}, {13, 0}},
            {0xF7D77E, 0xF7D77E, "Righteous-Regular"}, Cendrawasih},
        {"20_kopi", 0xF1E7D3, {0xF1E7D3, 0x1E0F08, "Righteous-Regular"}, Kopi, 0xD9772E},
        {"21_loreng", {0xF0A23A, 0xE07A24, {3, 0}, {14, 0}},
            {0x2A1710, 0x2A1710, "BlackOpsOne-Regular"}, Loreng},
        {"22_setia", 0xF5F4EF, {0xF5F4EF, 0x1B5FA6, "Anton-Regular", Slanted}, Setia, 0x1B5FA6},
        {"23_kembang", {0xFBEDE6, 0xF8D3CF, {4, 0}, {13, 0}},
            {0xFBEDE6, 0xB02C66, "Righteous-Regular"}, Kembang, 0xB02C66},
        {"24_bara", {0x26282C, 0x17181B, {0, 3}, {0, 0.6f}},
            {0xF7B33C, Cream, "RacingSansOne-Regular"}, Bara},
        {"25_riak", 0xF3F6F2, {0xF3F6F2, 0x14606E, "Righteous-Regular"}, Riak, 0x1C7F92},
        {"26_pinisi", {0xF7EFDC, 0xF3DDB8, {4, 0}, {13, 0}}, {0xF7EFDC, 0xB23E26, "Anton-Regular"},
            Pinisi, 0xC24A30},
        {"27_candi", {0xF6E6C4, 0xEFA765, {0, 3.6f}, {0, 1.3f}},
            {0xF9DFA8, 0x7A3418, "BebasNeue-Regular"}, Candi},
        {"28_pelangi", 0xF5EEDD, {0xF5EEDD, 0xA8321F, "Righteous-Regular"}, Pelangi, 0xE6B549},
        {"29_tembaga", {0x2E3136, 0x1E2024, {0, 3.4f}, {0, 0.5f}},
            {0xE0A070, 0xE0A070, "RussoOne-Regular"}, Tembaga},
        {"30_kelana", Cream, {Cream, Navy, "Anton-Regular", Slanted}, Kelana, 0xE4A93E},
    };
    return liveries;
}

}  // namespace

const std::vector<std::string>& LiveryNames() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all;
        for (const Livery& livery : Liveries())
            all.push_back(livery.name);
        return all;
    }();
    return names;
}

const Lettering& LetteringOn(std::string_view name) {
    static const Lettering plain{Cream, Cream, ""};
    const auto livery = std::ranges::find(Liveries(), name, &Livery::name);
    return livery == Liveries().end() ? plain : livery->lettering;
}

PictureData DrawLivery(std::string_view name, int width) {
    const auto livery = std::ranges::find(Liveries(), name, &Livery::name);
    if (livery == Liveries().end()) return {};

    Flank flank(width, livery->ground);
    if (livery->spine) PaintSpine(flank, livery->spine);
    livery->paint(flank);
    return std::move(flank).BothSides();
}
