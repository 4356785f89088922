#pragma once

// What a screen sounds like when it is pressed, when something good has happened, and when money
// is short.
struct WashSounds {
    static void Click();
    static void Upgrade();
    static void Good();
    static void Poor();
    static void Spray();
    static void Add(class Scene& scene);  // the source that they come from
};
