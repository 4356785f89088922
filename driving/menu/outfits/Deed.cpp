/*
 * Notes a purchase as a fixed number with a digest beside it, and takes it as held only while both
 * still agree.
 */
#include "driving/menu/outfits/Deed.h"

#include "engine/base/Digest.h"
#include "engine/base/Platform.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/Text.h"

std::string Deed::Seal() const {
    return Upper(Md5(key + Digits(Owned) + Platform::Package + Resources::Setting("OutfitSalt")));
}

bool Deed::Holds() const {
    return Preferences::GetInt(key) == Owned && Preferences::GetText(key + "_Check") == Seal();
}

void Deed::Write() const {
    // Both entries go in before the save, since Holds needs the pair.
    Preferences::SetInt(key, Owned);
    Preferences::SetText(key + "_Check", Seal());
    Preferences::Save();
}
