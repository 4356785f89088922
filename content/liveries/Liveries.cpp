#include "content/liveries/Liveries.h"

#include "content/liveries/Schemes.h"

#include <algorithm>

namespace {

using namespace palette;

struct Livery {
    std::string name;
    Ink ground;
    uint32_t lettering;
    std::string font;  // of the company's name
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
        {"01_khatulistiwa", Cream, Cream, "Anton", Khatulistiwa, Navy},
        {"02_sawah", Cream, Cream, "Righteous", Sawah, 0x4F9144},
        {"03_senja", {0x4B1A3E, 0xF0913A, {0, 3.5f}, {0, 1.2f}}, 0xFFD79A, "Righteous", Senja},
        {"04_samudra", Cream, Cream, "RacingSansOne", Samudra, 0x2388A0},
        {"05_kenari", {0xF7CE46, 0xF2A52E, {2, 0}, {14, 0}}, 0x5A2410, "BebasNeue", Kenari},
        {"06_malam", {0x0D1730, 0x1F4A73, {0, 3.8f}, {0, 0.6f}}, 0xF2D58A, "Righteous", Malam},
        {"07_melati", 0xF5F2E4, 0xF5F2E4, "BebasNeue", Melati, 0x2A7A58},
        {"08_delima", 0xF4EDE3, 0xF9E3D8, "Anton", Delima, 0x8C1730},
        {"09_baja", {0xDDE0E1, 0xB4BABF, {0, 3.5f}, {0, 1.2f}}, 0xF08A2C, "BlackOpsOne", Baja,
            0x3A4149},
        {"10_jatayu", 0xF6F1E4, 0xF6F1E4, "RussoOne", Jatayu, 0xA81C28},
        {"11_kaldera", {0x3C4A7C, 0xF2A48C, {0, 3.6f}, {0, 1.7f}}, 0xFBDDB8, "RussoOne", Kaldera},
        {"12_merak", {0x0C4A57, 0x0F6B5C, {3, 0}, {14, 0}}, 0xF2D37C, "Righteous", Merak},
        {"13_mendung", 0xF3EBDD, 0xF3EBDD, "BebasNeue", Mendung, 0x275A94},
        {"14_kota", {0x18264D, 0xF0A27E, {0, 3.7f}, {0, 1.5f}}, 0xFFD9A0, "BebasNeue", Kota},
        {"15_kilat", 0xF4F3EE, 0xF4F3EE, "RacingSansOne", Kilat, 0x14468E},
        {"16_turangga", 0xF1E6D2, 0x5A2A1A, "Anton", Turangga, 0xB5682F},
        {"17_dalang", {0x4A0E1B, 0x7A1A22, {2, 0}, {13, 0}}, 0xF0C56A, "Righteous", Dalang},
        {"18_sogan", 0xF2E6CF, 0xF2E6CF, "BebasNeue", Sogan, 0x5E3018},
        {"19_cendrawasih", {0x0E3B2E, 0x14543C, {2, 0}, {13, 0}}, 0xF7D77E, "Righteous",
            Cendrawasih},
        {"20_kopi", 0xF1E7D3, 0xF1E7D3, "Righteous", Kopi, 0xD9772E},
        {"21_loreng", {0xF0A23A, 0xE07A24, {3, 0}, {14, 0}}, 0x2A1710, "BlackOpsOne", Loreng},
        {"22_setia", 0xF5F4EF, 0xF5F4EF, "Anton", Setia, 0x1B5FA6},
        {"23_kembang", {0xFBEDE6, 0xF8D3CF, {4, 0}, {13, 0}}, 0xFBEDE6, "Righteous", Kembang,
            0xB02C66},
        {"24_bara", {0x26282C, 0x17181B, {0, 3}, {0, 0.6f}}, 0xF7B33C, "RacingSansOne", Bara},
        {"25_riak", 0xF3F6F2, 0xF3F6F2, "Righteous", Riak, 0x1C7F92},
        {"26_pinisi", {0xF7EFDC, 0xF3DDB8, {4, 0}, {13, 0}}, 0xF7EFDC, "Anton", Pinisi, 0xC24A30},
        {"27_candi", {0xF6E6C4, 0xEFA765, {0, 3.6f}, {0, 1.3f}}, 0xF9DFA8, "BebasNeue", Candi},
        {"28_pelangi", 0xF5EEDD, 0xF5EEDD, "Righteous", Pelangi, 0xE6B549},
        {"29_tembaga", {0x2E3136, 0x1E2024, {0, 3.4f}, {0, 0.5f}}, 0xE0A070, "RussoOne", Tembaga},
        {"30_kelana", Cream, Cream, "Anton", Kelana, 0xE4A93E},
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

uint32_t LetteringColour(std::string_view name) {
    const auto livery = std::ranges::find(Liveries(), name, &Livery::name);
    return livery == Liveries().end() ? Cream : livery->lettering;
}

std::string LetteringFont(std::string_view name) {
    const auto livery = std::ranges::find(Liveries(), name, &Livery::name);
    return livery == Liveries().end() ? "" : livery->font + "-Regular";
}

PictureData DrawLivery(std::string_view name, int width) {
    const auto livery = std::ranges::find(Liveries(), name, &Livery::name);
    if (livery == Liveries().end()) return {};

    Flank flank(width, livery->ground);
    if (livery->spine) PaintSpine(flank, livery->spine);
    livery->paint(flank);
    return std::move(flank).BothSides();
}
