#pragma once

#include "bus_company/sim/CorvaSim.h"

// Roadside restaurants where long-distance buses stop for a meal.
struct RestStop {
    const char *id, *name, *city, *corridor;
};
constexpr RestStop RestStops[] = {
    {"ngw", "RM Kalvoro", "Ngawi", "Surabaya - Solo - Jakarta"},
    {"pkl", "RM Ombrasi", "Pekalongan", "Pantura Semarang - Jakarta"},
    {"crb", "RM Tirvesa", "Cirebon", "Pantura Cirebon"},
    {"pbl", "RM Luwenta", "Probolinggo", "Surabaya - Banyuwangi - Bali"},
    {"ktb", "RM Gandrosi", "Kotabumi", "Lintas Sumatera"},
};

// The company's buses on the road whose route passes that town.
std::vector<const BusState*> BusesVia(const CorvaSim& sim, std::string_view city);
