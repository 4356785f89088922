#include "content/town/Plots.h"

#include <cmath>
#include <fstream>

// Writes where cargo is brought to and fetched from, for whoever doesn't know the town itself.
int main(int count, char** arguments) {
    if (count != 2) return 2;
    std::ofstream list(arguments[1]);
    for (const CargoPlace& place : CargoPlaces())
        list << place.name << ';' << std::lround(place.gate.x) << ';' << std::lround(place.gate.z)
             << '\n';
    return list ? 0 : 1;
}
