#include "engine/base/Culture.h"

#include <unicode/dcfmtsym.h>
#include <unicode/dtfmtsym.h>

namespace {

CultureFacts Look(const icu::Locale& locale) {
    CultureFacts facts;
    UErrorCode status = U_ZERO_ERROR;
    const icu::DecimalFormatSymbols numbers(locale, status);
    if (U_SUCCESS(status)) {
        using enum icu::DecimalFormatSymbols::ENumberFormatSymbol;
        facts.point.clear();
        facts.group.clear();
        numbers.getConstSymbol(kDecimalSeparatorSymbol).toUTF8String(facts.point);
        numbers.getConstSymbol(kGroupingSeparatorSymbol).toUTF8String(facts.group);
    }

    status = U_ZERO_ERROR;
    const icu::DateFormatSymbols dates(locale, status);
    auto copy = [&](icu::DateFormatSymbols::DtWidthType width, std::array<std::string, 12>& names) {
        int32_t count = 0;
        const icu::UnicodeString* months = dates.getMonths(
            count, icu::DateFormatSymbols::STANDALONE, width);
        for (int i = 0; i < count && i < int(names.size()); i++)
            months[i].toUTF8String(names[i]);
    };
    copy(icu::DateFormatSymbols::WIDE, facts.months);
    copy(icu::DateFormatSymbols::ABBREVIATED, facts.shortMonths);

    facts.dottedCapital = std::string_view(locale.getLanguage()) == "tr";
    return facts;
}

CultureFacts& Known(Culture culture) {
    static CultureFacts fixed = Look(icu::Locale::getEnglish());
    static CultureFacts device = Look(icu::Locale::getDefault());
    static CultureFacts game = fixed;
    return culture == Culture::Fixed ? fixed : culture == Culture::Device ? device : game;
}

}  // namespace

void SetCulture(Culture which, std::string_view locale) {
    if (which != Culture::Fixed) Known(which) = Look(icu::Locale(std::string(locale).c_str()));
}

const CultureFacts& FactsOf(Culture culture) {
    return Known(culture);
}
