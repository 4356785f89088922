/*
 * Makes the device's name from a random number, drawn on first use and kept in the preferences, so
 * that later calls give the same MD5 digest.
 */
#include "app/adverts/TestAds.h"

#include "engine/base/Digest.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"

#include <climits>

std::string TestAds::GetDeviceID() {
    constexpr const char* Key = "device_id";
    if (!Preferences::Has(Key)) Preferences::SetInt(Key, Random::Int(1, INT_MAX));
    const std::string id = Md5(Digits(Preferences::GetInt(Key)));
    Log::Info(id);
    return id;
}
