#pragma once

#include <string>
#include <string_view>

// The player's three volumes: of everything, of the music, and of the yard with its birds and
// engines.
class CorvaAudio {
public:
    static constexpr const char* KMaster = "corva_vol_master";
    static constexpr const char* KMusic = "corva_vol_music";
    static constexpr const char* KAmb = "corva_vol_amb";

    static float Get(std::string_view key);  // 0 to 1
    static float Master() { return Get(KMaster); }
    static float Music() { return Get(KMusic); }
    static float Ambience() { return Get(KAmb); }

    static void Step(std::string_view key, int direction);  // by a tenth
    static std::string Pct(std::string_view key);           // "90%"
    static void Apply();
    static void Init();  // once, after the first scene has loaded
};
