#include "content/train_line/Line.h"

#include <fstream>

// Writes where trains stop, for whoever doesn't know the line itself.
int main(int count, char** arguments) {
    if (count != 2) return 2;
    std::ofstream list(arguments[1]);
    for (const line::Station& station : line::Stations)
        list << station.name << '\n';
    return list ? 0 : 1;
}
