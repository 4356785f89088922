#pragma once

#include "bus_company/sim/records/BusState.h"
#include "engine/base/Colour.h"

#include <array>

// What drivers call their buses. One that nobody has named gets a name by its number.
constexpr std::array<const char*, 30> Nicknames{"RESTU IBU", "RAJA PANTURA", "SI JAGOAN",
    "DOA ORANG TUA", "PANTANG PULANG", "SETIA KAWAN", "MACAN JALANAN", "ELANG MALAM", "KUDA BESI",
    "BADAK JAWA", "SINGA PANTURA", "BINTANG TIMUR", "ANAK RANTAU", "HARAPAN KELUARGA",
    "PULANG BAWA BERKAH", "JANGAN LUPA PULANG", "LINTAS NUSANTARA", "SI BONGSOR", "KANCIL PERKASA",
    "RAJAWALI SAKTI", "PUTRA MANDIRI", "BERKAH ABADI", "SABAR MENANTI", "PEJUANG RUPIAH",
    "SI GESIT", "TERUS MELAJU", "SOPIR SANTUY", "SANG PETUALANG", "JALAN TERUS", "SI KUAT"};

std::string NicknameOf(const BusState& bus);
Colour NicknameColour(const BusState& bus, Colour ofLivery);  // one that shows on dark glass
