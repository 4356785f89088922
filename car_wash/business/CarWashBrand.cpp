#include "car_wash/business/CarWashBrand.h"

#include "car_wash/business/ACWToast.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "engine/base/TX.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

bool CarWashBrand::Named() const {
    return !Get<CarWashSaveManager>()->Data->businessName.empty();
}

std::string CarWashBrand::Name() const {
    return Named() ? Get<CarWashSaveManager>()->Data->businessName : defaultName;
}

// Capitals, digits, single spaces, and a few marks.
std::string CarWashBrand::Clean(const std::string& typed) {
    constexpr std::string_view Marks = "&'-.";
    const std::string capitals = Upper(typed);
    std::string clean;
    for (size_t at = 0; at < capitals.size();) {
        const size_t from = at;
        UChar32 letter;
        U8_NEXT(capitals.data(), at, capitals.size(), letter);
        const bool mark = letter > 0 && letter < 128 && Marks.find(char(letter)) != Marks.npos;
        if (u_isalpha(letter) || u_isdigit(letter) || mark)
            clean += capitals.substr(from, at - from);
        else if (letter == ' ' && !clean.empty() && clean.back() != ' ')
            clean += ' ';
    }
    return Trim(clean);
}

bool CarWashBrand::Confirm(const std::string& typed) {
    const std::string name = Clean(typed);
    if (name.empty()) {
        ACWToast::Show(TX::T("Type your business name first"));
        return false;
    }
    auto& save = *Get<CarWashSaveManager>();
    save.Data->businessName = name;
    save.Save();
    ACWToast::Show(TX::F("Welcome to {0}!", name), ACWToast::Tone::Good);
    OnChanged(name);
    return true;
}
