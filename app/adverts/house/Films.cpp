#include "app/adverts/house/FilmView.h"

const Film& Film::Next() {
    static const Film films[] = {
        {"The best seat has a window", "Travel by bus and see the islands go by.",
            {
                {"Adverts/Window/Sky", {0, 0}, true},
                {"Adverts/Window/Volcano", {0, 300}, true, 6},
                {"Adverts/Window/Fields", {0, 220}, true, 60},
                {"Adverts/Window/Palms", {0, 200}, true, 420},
                {"Adverts/Window/Cabin", {0, 0}, true},
                {.picture = "Adverts/Window/Tea", .at = {180, 236}, .shake = 1.5f},
            }},
    };
    static size_t next = 0;
    return films[next++ % std::size(films)];
}
