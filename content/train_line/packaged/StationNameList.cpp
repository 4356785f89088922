#include "content/train_line/Line.h"

#include <fstream>

// Writes where trains stop and how far it is from there to the next station, for whoever doesn't
// know the line itself.
int main(int count, char** arguments) {
    if (count != 2) return 2;
    std::ofstream list(arguments[1]);
    for (size_t i = 0; i < std::size(line::Stations); ++i) {
        const auto& [name, stop, large, metresUp] = line::Stations[i];
        const float3 place = line::At(stop);
        list << name << ';' << place.x << ';' << place.z << ';' << line::ToNext(i) << '\n';
    }
    return list ? 0 : 1;
}
