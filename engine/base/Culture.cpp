/*
 * Holds the writing habits of three cultures and hands them out by reference. Those of the device
 * and the game can be replaced through SetCulture, either by facts looked up in ICU for a locale
 * or by facts handed in; the fixed ones stay at the defaults of CultureFacts. A reference from
 * FactsOf shows whatever is set later.
 */
#include "engine/base/Culture.h"

#include <unicode/dcfmtsym.h>
#include <unicode/dtfmtsym.h>

#include <algorithm>

namespace {

std::string Utf8(const icu::UnicodeString& text) {
    std::string utf8;
    return text.toUTF8String(utf8);
}

CultureFacts Look(const icu::Locale& locale) {
    CultureFacts facts;
    UErrorCode status = U_ZERO_ERROR;
    const icu::DecimalFormatSymbols numbers(locale, status);
    // If ICU fails here, the default point and comma stay.
    if (U_SUCCESS(status)) {
        using enum icu::DecimalFormatSymbols::ENumberFormatSymbol;
        facts.point = Utf8(numbers.getConstSymbol(kDecimalSeparatorSymbol));
        facts.group = Utf8(numbers.getConstSymbol(kGroupingSeparatorSymbol));
    }

    const std::string_view language = locale.getLanguage();
    const bool german = language == "de";
    if (german) facts.afterDay = ".";

    // ICU calls do nothing when handed a status that already holds a failure, so the second lookup
    // starts with a clean one.
    status = U_ZERO_ERROR;
    const icu::DateFormatSymbols dates(locale, status);
    auto copy = [&dates](auto use, auto width, std::array<std::string, 12>& names) {
        int32_t count = 0;
        const auto* months = dates.getMonths(count, use, width);
        // The smaller count keeps the copy within the twelve names.
        std::transform(months, months + std::min<size_t>(count, names.size()), names.begin(), Utf8);
    };
    using enum icu::DateFormatSymbols::DtContextType;
    copy(STANDALONE, icu::DateFormatSymbols::WIDE, facts.months);
    // "Dez" stands alone, "Dez." in a date.
    copy(german ? FORMAT : STANDALONE, icu::DateFormatSymbols::ABBREVIATED, facts.shortMonths);

    facts.dottedCapital = language == "tr";
    return facts;
}

CultureFacts& DeviceFacts() {
    // The system's locale is looked up once, at the first use.
    static CultureFacts facts = Look(icu::Locale::getDefault());
    return facts;
}

CultureFacts& GameFacts() {
    static CultureFacts facts;
    return facts;
}

}  // namespace

void SetCulture(Culture which, std::string_view locale) {
    // ICU wants a terminated string, which a string_view need not be.
    SetCulture(which, Look(icu::Locale(std::string(locale).c_str())));
}

void SetCulture(Culture which, CultureFacts facts) {
    if (which == Culture::Device) DeviceFacts() = std::move(facts);
    if (which == Culture::Game) GameFacts() = std::move(facts);
}

const CultureFacts& FactsOf(Culture culture) {
    static const CultureFacts fixed;
    if (culture == Culture::Device) return DeviceFacts();
    return culture == Culture::Game ? GameFacts() : fixed;
}
