#pragma once

#include "engine/base/Text.h"

// "Merak, Cilegon, Serang" as a list: tables of towns are easier to read that way.
inline std::vector<std::string> Names(std::string_view list) {
    std::vector<std::string> names = Split(list, ',');
    for (std::string& name : names)
        name = Trim(name);
    return names;
}
