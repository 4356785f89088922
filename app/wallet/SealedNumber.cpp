/*
 * Keeps a number together with a digest of it, the package name and a packaged setting, and gives
 * it back only while the two agree.
 */
#include "app/wallet/SealedNumber.h"

#include "engine/base/Digest.h"
#include "engine/base/Platform.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/Text.h"

namespace {

std::string SealOf(int value, const char* salt) {
    return Upper(Md5(Digits(value) + Platform::Package + Resources::Setting(salt)));
}

}  // namespace

std::optional<int> SealedNumber::Read() const {
    const int value = Preferences::GetInt(key);
    // A missing digest does not match either, so a number never written reads as none.
    if (Preferences::GetText(sealKey) != SealOf(value, salt)) return {};
    return value;
}

void SealedNumber::Write(int value) const {
    // Saving is left to the caller.
    Preferences::SetInt(key, value);
    Preferences::SetText(sealKey, SealOf(value, salt));
}

void SealedNumber::Delete() const {
    Preferences::Delete(key);
    Preferences::Delete(sealKey);
}
