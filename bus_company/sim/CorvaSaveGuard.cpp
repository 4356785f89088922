/*
 * Signs saves with a keyed hash and checks them when they are read back. Wrap puts the signature
 * behind the text, Unwrap takes it off and sets a State, and Accept weighs that State against the
 * flag that Arm leaves in the preferences. The cash is also kept there, under a shorter signature
 * of its own.
 */
#include "bus_company/sim/CorvaSaveGuard.h"

#include "engine/base/Digest.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/Text.h"

#include <charconv>

namespace {

constexpr std::string_view Marker = "\n#talvik:";
constexpr size_t CashSigLength = 20;

// The file name is signed too, so an amount copied from another file's entry does not match.
std::string CashSig(const std::string& file, std::string_view cash) {
    return CorvaSaveGuard::Sig("cash|" + file + "|" + std::string(cash)).substr(0, CashSigLength);
}

}  // namespace

std::string CorvaSaveGuard::Sig(std::string_view body) {
    return HmacSha256(Resources::Resources::Setting("SaveKey"), body);
}

std::string CorvaSaveGuard::Wrap(std::string json) {
    const std::string sig = Sig(json);
    // append returns a reference, which would be copied without the move.
    return std::move(json.append(Marker).append(sig));
}

std::string CorvaSaveGuard::Unwrap(std::string text, State& state) {
    state = State::Legacy;
    // The last marker counts, since the body may contain the same text.
    const size_t end = text.rfind(Marker);
    if (end == text.npos) return text;

    const std::string claimed = Trim(text.substr(end + Marker.size()));
    // Cut first, for Wrap signed only the body. It is returned even when Invalid, so callers must
    // look at state.
    text.resize(end);
    state = SameText(claimed, Sig(text)) ? State::Valid : State::Invalid;
    return text;
}

bool CorvaSaveGuard::SameText(std::string_view a, std::string_view b) {
    if (a.size() != b.size()) return false;
    int difference = 0;
    for (size_t i = 0; i < a.size(); i++)
        difference |= a[i] ^ b[i];
    return difference == 0;
}

bool CorvaSaveGuard::Armed(const std::string& file) {
    return Preferences::GetInt("corva_guard_" + file, 0) == 1;
}

void CorvaSaveGuard::Arm(const std::string& file) {
    if (Armed(file)) return;
    Preferences::SetInt("corva_guard_" + file, 1);
    Preferences::Save();
}

bool CorvaSaveGuard::Accept(State state, const std::string& file) {
    return state == State::Valid || (state == State::Legacy && !Armed(file));
}

void CorvaSaveGuard::StoreCash(const std::string& file, Rupiah cash) {
    // 1500 is stored as "1500:" and 20 characters of signature.
    const std::string text = std::to_string(cash);
    Preferences::SetText("corva_cg_" + file, text + ":" + CashSig(file, text));
}

bool CorvaSaveGuard::TryShadowCash(const std::string& file, Rupiah& cash) {
    const std::string stored = Preferences::GetText("corva_cg_" + file, "");
    const std::string_view text(stored);
    const size_t colon = text.find(':');
    if (colon == text.npos) return false;

    const std::string_view number = text.substr(0, colon);
    if (!SameText(text.substr(colon + 1), CashSig(file, number))) return false;
    // Digits must fill the whole part before the colon; cash stays untouched if the signature
    // differs.
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), cash);
    return error == std::errc() && end == number.data() + number.size();
}
