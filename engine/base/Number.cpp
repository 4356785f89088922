#include "engine/base/Number.h"

#include <algorithm>

namespace {

// A number as one writes it by hand: 2.15 is rounded to 2.2, though its float lies a little below.
struct Decimal {
    std::string whole, decimals;

    explicit Decimal(std::string_view digits) : whole(digits.substr(0, digits.find('.'))) {
        if (whole.size() < digits.size()) decimals = digits.substr(whole.size() + 1);
    }

    void TimesHundred() {
        decimals.resize(std::max<size_t>(decimals.size(), 2), '0');
        whole += decimals.substr(0, 2);
        decimals.erase(0, 2);
    }

    void Round(size_t places) {
        if (decimals.size() <= places) return;
        const bool up = decimals[places] >= '5';
        decimals.resize(places);
        if (!up) return;
        for (std::string* part : {&decimals, &whole}) {
            for (size_t i = part->size(); i-- > 0;) {
                if ((*part)[i]++ != '9') return;
                (*part)[i] = '0';
            }
        }
        whole.insert(0, 1, '1');
    }

    bool IsZero() const { return (whole + decimals).find_first_not_of('0') == std::string::npos; }
};

// How a number looks: "0.0# km", or one of the short forms.
struct Picture {
    std::string_view before, after;
    size_t wholeDigits = 1;  // at least
    size_t leastDecimals = 0, mostDecimals = 0;
    bool grouped = false;

    explicit Picture(std::string_view section) {
        size_t count = 0;
        const bool shortForm = section.size() > 1 && (section[0] == 'N' || section[0] == 'D') &&
                               std::from_chars(&section[1], section.end(), count).ptr ==
                                   section.end();
        if (section.empty()) {
            mostDecimals = std::string::npos;
        } else if (shortForm && section[0] == 'N') {
            leastDecimals = mostDecimals = count;
            grouped = true;
        } else if (shortForm) {
            wholeDigits = count;
        } else {
            const size_t first = std::min(section.find_first_of("0#."), section.size());
            const size_t last = std::min(section.find_first_not_of("0#.", first), section.size());
            const size_t point = std::min(section.find('.', first), last);
            before = section.substr(0, first);
            after = section.substr(last);
            wholeDigits = std::count(&section[first], &section[point], '0');
            leastDecimals = std::count(&section[point], &section[last], '0');
            mostDecimals = last - std::min(point + 1, last);
        }
    }

    std::string Draw(Decimal number, const CultureFacts& facts) const {
        std::string& whole = number.whole;
        std::string& decimals = number.decimals;

        whole.erase(0, whole.find_first_not_of('0'));
        if (whole.size() < wholeDigits) whole.insert(0, wholeDigits - whole.size(), '0');
        for (size_t at = whole.size(); grouped && at > 3;)
            whole.insert(at -= 3, facts.group);

        while (decimals.size() > leastDecimals && decimals.back() == '0')
            decimals.pop_back();
        if (decimals.size() < leastDecimals) decimals.resize(leastDecimals, '0');
        if (!decimals.empty()) decimals.insert(0, facts.point);
        return std::string(before) + whole + decimals + std::string(after);
    }
};

// The sections of "+0.00;-0.00;0" stand for numbers above, below and at zero.
std::string_view Section(std::string_view pattern, int index) {
    for (; index > 0; index--) {
        const size_t end = pattern.find(';');
        if (end == pattern.npos) return {};
        pattern.remove_prefix(end + 1);
    }
    return pattern.substr(0, pattern.find(';'));
}

}  // namespace

std::string DigitsText(std::string_view digits, std::string_view pattern, Culture culture) {
    const bool below = digits.starts_with('-');
    const std::string_view belowZero = below ? Section(pattern, 1) : "";
    const std::string_view atZero = Section(pattern, 2);
    const Picture picture(belowZero.empty() ? Section(pattern, 0) : belowZero);

    Decimal number(digits.substr(below));
    if (picture.after.starts_with('%')) number.TimesHundred();
    number.Round(picture.mostDecimals);

    const CultureFacts& facts = FactsOf(culture);
    if (number.IsZero()) return (atZero.empty() ? picture : Picture(atZero)).Draw(number, facts);
    return (below && belowZero.empty() ? "-" : "") + picture.Draw(number, facts);
}
