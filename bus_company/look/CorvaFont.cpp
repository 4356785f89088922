#include "bus_company/look/CorvaFont.h"

#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <charconv>

namespace {

constexpr int Smallest = 8;
constexpr float MayShrinkTo = 0.72f;  // a wrapped text that no longer fits its box
constexpr float PassEvery = 0.3f;

int Scaled(int size, float scale) {
    return std::max(Smallest, HalfEven<int>(size * scale));
}

bool Same(float a, float b) {
    return std::abs(a - b) < 1e-6f;
}

CorvaFontBase& BaseOf(Text& text) {
    if (auto* base = text.Component::Get<CorvaFontBase>()) return *base;
    auto& base = text.Owner().Add<CorvaFontBase>();
    const TextFormat& format = text.Format();
    base.size = std::max(format.size, CorvaFont::MinFont);  // or larger text would leave it behind
    base.bestFit = format.bestFit;
    base.maxSize = std::max(format.largest, CorvaFont::MinFont);
    base.minSize = format.smallest;
    return base;
}

// "<size=12>" becomes "<size=16>"; a tag without a number stays as it is.
std::string RaiseSizeTags(std::string text) {
    constexpr std::string_view Tag = "<size=";
    for (size_t at = text.find(Tag); at != text.npos; at = text.find(Tag, at)) {
        at += Tag.size();
        const size_t end = text.find('>', at);
        if (end == text.npos) break;
        int size = 0;
        const auto read = std::from_chars(text.data() + at, text.data() + end, size);
        if (read.ec == std::errc() && read.ptr == text.data() + end && size < CorvaFont::MinFont) {
            text.replace(at, end - at, std::to_string(CorvaFont::MinFont));
        }
    }
    return text;
}

void Floor(Text& text) {
    TextFormat format = text.Format();
    format.size = std::max(format.size, CorvaFont::MinFont);
    if (format.bestFit) {
        format.largest = std::max(format.largest, CorvaFont::MinFont);
        format.smallest = std::max(format.smallest, CorvaFont::MinFont);
    }
    if (format != text.Format()) text.SetFormat(format);
    if (format.tags && text.Get().find("<size=") != std::string::npos) {
        std::string raised = RaiseSizeTags(text.Get());
        if (raised != text.Get()) text.Set(std::move(raised));
    }
}

void ApplyTo(Text& text, CorvaFontBase& base, float scale) {
    base.applied = scale;
    TextFormat format = text.Format();
    const bool runsOver = !format.wrap || !format.cut;
    if (Same(scale, 1)) {
        format.size = base.size;
        format.bestFit = base.bestFit;
        format.largest = base.maxSize;
        format.smallest = base.minSize;
    } else if (runsOver && !base.bestFit) {
        // It has no room to grow into.
        format.size = Scaled(base.size, std::min(scale, 1.0f));
    } else {
        format.size = Scaled(base.size, scale);
        format.largest = base.bestFit ? Scaled(base.maxSize, scale) : format.size;
        format.smallest = base.bestFit ? std::min(base.minSize, format.largest)
                                       : Scaled(base.size, MayShrinkTo);
        format.bestFit = true;
    }
    text.SetFormat(format);
    Floor(text);
}

}  // namespace

int CorvaFont::Index() {
    return std::clamp(Preferences::GetInt(PREF, 1), 0, static_cast<int>(Scales.size()) - 1);
}

std::string CorvaFont::Name() {
    return TX::T(Names[Index()]);
}

void CorvaFont::Set(int index) {
    Preferences::SetInt(PREF, std::clamp(index, 0, static_cast<int>(Scales.size()) - 1));
    Preferences::Save();
    Changed();
}

void CorvaFont::Next() {
    Set((Index() + 1) % static_cast<int>(Scales.size()));
}

void CorvaFont::Apply(Text& text) {
    ApplyTo(text, BaseOf(text), Scale());
}

void CorvaFont::Rebase(Text& text, int size, bool bestFit, int largest, int smallest) {
    CorvaFontBase& base = BaseOf(text);
    base.size = size;
    base.bestFit = bestFit;
    base.maxSize = largest;
    base.minSize = smallest;
    ApplyTo(text, base, Scale());
}

void CorvaFontScaler::OnEnable() {
    changes = CorvaFont::Changed.Listen([this] { Refit(); });
    Refit();
}

void CorvaFontScaler::OnLate(float) {
    if (Clock::RealTime() < next) return;
    next = Clock::RealTime() + PassEvery;
    Pass(false);
}

void CorvaFontScaler::Pass(bool forced) {
    const float scale = CorvaFont::Scale();
    for (Text* text : Owner().AllBelow<Text>(Find::All)) {
        auto* base = text->Component::Get<CorvaFontBase>();
        if (forced || !base || !Same(base->applied, scale)) {
            ApplyTo(*text, BaseOf(*text), scale);
        } else {
            Floor(*text);
        }
    }
}
